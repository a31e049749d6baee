using System.Globalization;
using Bake.Levels;
using Bake.Tracks;
using Engine;
using Zorvane.Core.Data;

namespace Bake;

/// <summary>
/// Turns the assets folder into the files that the game loads. Rebuilds outputs whose sources have changed and deletes
/// those whose sources are gone. Deletes nothing outside the output folder.
/// </summary>
public sealed class Baker(string assets, string output, TextWriter report)
{
    static readonly EnumerationOptions _recursive = new() { RecurseSubdirectories = true };

    readonly string _assets = Path.GetFullPath(assets);
    readonly string _output = Path.TrimEndingDirectorySeparator(Path.GetFullPath(output));
    readonly Problems _problems = new(Path.GetFullPath(assets));

    /// <summary>
    /// Bakes all assets and reports the problems. Returns false if an asset failed; the others are still baked.
    /// </summary>
    public bool Run()
    {
        // Another build of the baker may rasterize or pack differently.
        var version = typeof(Baker).Module.ModuleVersionId.ToString();
        var cache = new BakeCache(_assets, _output, version);
        var files = Directory.GetFiles(_assets, "*", _recursive);
        // Levels are built with the game's own data classes and rules, so its assembly is an input too.
        var game = typeof(GridData).Assembly.Location;
        if (cache.IsUpToDate([.. files, game]))
            return true;

        Directory.CreateDirectory(_output);
        Array.Sort(files, StringComparer.Ordinal);
        var copies = files
            .Where(file => RelativeTo("files", file) is not null)
            .SelectMany(file => _problems.Try(file, () => Copies(file, RelativeTo("files", file)!)) ?? [])
            .Concat(Fonts())
            .ToList();
        var bundles = Bundles("bundles", files, "").Concat(Bundles("store", files, "AssetPacks/")).ToList();
        // Hash before baking, so that a file saved during this bake is noticed by the next one.
        var inputs = files.Concat(copies.Select(copy => copy.From)).Append(game).Distinct().ToList();
        Parallel.ForEach(inputs, file => cache.Hash(file));

        Parallel.ForEach(copies, copy => _problems.Try(copy.From, () => Make(copy, isSameBaker: cache.IsComplete)));
        Parallel.ForEach(
            bundles,
            bundle =>
            {
                var maker = new BundleMaker(bundle.From, Path.Combine(_output, bundle.To), version, cache, _problems);
                _problems.Try(bundle.From, () => maker.Make(bundle.Files));
            }
        );

        var levels = new LevelMaker(Path.Combine(_assets, "packs"), _output, _problems).Make();
        levels.AddRange(new TrackMaker(_assets, _output, _problems).Make());

        var outputs = copies
            .Select(copy => copy.To)
            .Concat(levels)
            .Concat(new ShopMaker(_assets, _output, _problems).Make())
            .Concat(bundles.Select(bundle => bundle.To))
            .Select(name => Path.Combine(_output, name))
            .Where(File.Exists)
            .ToList();
        foreach (var old in cache.Outputs.Except(outputs).Where(File.Exists))
            DeleteWithEmptyFolders(old);
        foreach (var problem in _problems.All)
            report.WriteLine(problem);
        cache.Save(inputs, outputs, _problems.IsEmpty);
        return _problems.IsEmpty;
    }

    /// <summary>
    /// Returns a file's path relative to a subfolder of the assets, or null if the file is not in it.
    /// </summary>
    string? RelativeTo(string folder, string file)
    {
        folder = Path.Combine(_assets, folder) + Path.DirectorySeparatorChar;
        return file.StartsWith(folder, StringComparison.Ordinal)
            ? file[folder.Length..].Replace(Path.DirectorySeparatorChar, '/')
            : null;
    }

    /// <summary>Returns a bundle for each folder directly inside the given subfolder of the assets.</summary>
    IEnumerable<(string From, string To, string[] Files)> Bundles(string folder, string[] files, string output) =>
        files
            .Where(file => RelativeTo(folder, file) is not null)
            .GroupBy(file => RelativeTo(folder, file)!.Split('/')[0])
            .Select(bundle => (Path.Combine(_assets, folder, bundle.Key), output + bundle.Key, bundle.ToArray()));

    /// <summary>Returns a copy job for each font in fonts.json, and reports fonts that are not installed.</summary>
    List<CopyJob> Fonts()
    {
        var fonts = new List<CopyJob>();
        var list = Path.Combine(_assets, "fonts.json");
        if (!File.Exists(list))
            return fonts;
        _problems.Try(
            list,
            () =>
            {
                foreach (var (package, files) in Json.Read<Dictionary<string, string[]>>(File.ReadAllText(list))!)
                {
                    foreach (var file in files)
                    {
                        if (File.Exists(file))
                            fonts.Add(new(file, "fonts/" + Path.GetFileName(file)));
                        else
                            _problems.Add(list, $"{file} is missing; install Debian's package {package}");
                    }
                }
            }
        );
        return fonts;
    }

    /// <summary>
    /// Returns the outputs of a loose file: a plain copy, or for an SVG the PNG files in its data-pictures.
    /// </summary>
    static List<CopyJob> Copies(string file, string to)
    {
        if (Path.GetExtension(file) != ".svg")
            return [new(file, to)];
        var requested = new SvgFile(file).Root.Attribute("data-pictures")?.Value.Split(' ') ?? [];
        if (requested.Length < 2 || requested.Length % 2 > 0)
            throw new InvalidDataException("an SVG in files/ needs \"data-pictures\": pairs of name and width");
        var folder = Path.GetDirectoryName(to)!;
        return
        [
            .. requested
                .Chunk(2)
                .Select(image => new CopyJob(
                    file,
                    Path.Combine(folder, image[0]),
                    int.Parse(image[1], CultureInfo.InvariantCulture)
                )),
        ];
    }

    void Make(CopyJob job, bool isSameBaker)
    {
        var to = Path.Combine(_output, job.To);
        var (source, copy) = (new FileInfo(job.From), new FileInfo(to));
        var isCurrent = job.Width > 0 ? isSameBaker : copy.Exists && copy.Length == source.Length;
        if (copy.Exists && isCurrent && copy.LastWriteTimeUtc == source.LastWriteTimeUtc)
            return;
        Directory.CreateDirectory(copy.DirectoryName!);
        if (job.Width > 0)
            File.WriteAllBytes(to + ".new", RasterizePng(job.From, job.Width));
        else
            File.Copy(job.From, to + ".new", overwrite: true);
        File.SetLastWriteTimeUtc(to + ".new", source.LastWriteTimeUtc);
        File.Move(to + ".new", to, overwrite: true);
    }

    internal static byte[] RasterizePng(string svgFile, int width)
    {
        var drawing = new SvgFile(svgFile);
        var height = (int)MathF.Round(width * drawing.Box.Height / drawing.Box.Width);
        var content = drawing.Extract(drawing.Root.Elements(), drawing.Box);
        return ImageCodec.EncodePng(Rasterizer.Rasterize(content, (width, height))[0]);
    }

    void DeleteWithEmptyFolders(string file)
    {
        File.Delete(file);
        for (var folder = Path.GetDirectoryName(file)!; folder != _output; folder = Path.GetDirectoryName(folder)!)
        {
            if (!Directory.Exists(folder) || Directory.EnumerateFileSystemEntries(folder).Any())
                return;
            Directory.Delete(folder);
        }
    }

    /// <param name="Width">Width in pixels of the PNG that an SVG is rasterized to; 0 for a plain copy.</param>
    sealed record CopyJob(string From, string To, int Width = 0);
}
