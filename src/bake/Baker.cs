using Bake.Levels;
using Engine;
using Zorvane.Core.Data;

namespace Bake;

/// <summary>One run over all assets. Makes what has changed, takes away what has no source any more.</summary>
public sealed class Baker(string assets, string output, TextWriter report)
{
    static readonly EnumerationOptions Everywhere = new() { RecurseSubdirectories = true };

    readonly string _assets = Path.GetFullPath(assets);
    readonly string _output = Path.TrimEndingDirectorySeparator(Path.GetFullPath(output));
    readonly Problems _problems = new(Path.GetFullPath(assets));

    /// <summary>False when an asset failed; all others are baked even then.</summary>
    public bool Run()
    {
        // Another version of the baker may paint or pack in another way.
        var version = typeof(Baker).Module.ModuleVersionId.ToString();
        var cache = new BakeCache(_assets, _output, version);
        var files = Directory.GetFiles(_assets, "*", Everywhere);
        // Levels are made with the game's own records and rules.
        var game = typeof(GridData).Assembly.Location;
        if (cache.IsUpToDate([.. files, game]))
            return true;

        Directory.CreateDirectory(_output);
        Array.Sort(files, StringComparer.Ordinal);
        var copies = files
            .Where(file => Below("files", file) is not null)
            .SelectMany(file => _problems.Try(file, () => Copies(file, Below("files", file)!)) ?? [])
            .Concat(Fonts())
            .ToList();
        var bundles = Bundles("bundles", files, "").Concat(Bundles("store", files, "AssetPacks/")).ToList();
        // Before anything is made, so that a file saved meanwhile is noticed by the next bake.
        var read = files.Concat(copies.Select(copy => copy.From)).Append(game).Distinct().ToList();
        Parallel.ForEach(read, file => cache.Hash(file));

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

        var written = copies
            .Select(copy => copy.To)
            .Concat(levels)
            .Concat(bundles.Select(bundle => bundle.To))
            .Select(name => Path.Combine(_output, name))
            .Where(File.Exists)
            .ToList();
        foreach (var old in cache.Outputs.Except(written).Where(File.Exists))
            Remove(old);
        foreach (var problem in _problems.All)
            report.WriteLine(problem);
        cache.Save(read, written, _problems.None);
        return _problems.None;
    }

    /// <summary>The rest of a file's path below one of the assets' folders, or null when it lies elsewhere.</summary>
    string? Below(string folder, string file)
    {
        folder = Path.Combine(_assets, folder) + Path.DirectorySeparatorChar;
        return file.StartsWith(folder, StringComparison.Ordinal)
            ? file[folder.Length..].Replace(Path.DirectorySeparatorChar, '/')
            : null;
    }

    /// <summary>A bundle for each folder in one of the assets' folders.</summary>
    IEnumerable<(string From, string To, string[] Files)> Bundles(string folder, string[] files, string output) =>
        files
            .Where(file => Below(folder, file) is not null)
            .GroupBy(file => Below(folder, file)!.Split('/')[0])
            .Select(bundle => (Path.Combine(_assets, folder, bundle.Key), output + bundle.Key, bundle.ToArray()));

    /// <summary>The files taken from each Debian package.</summary>
    List<Copied> Fonts()
    {
        var fonts = new List<Copied>();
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
                            _problems.Add(list, $"{file} is missing; Debian's package {package} brings it");
                    }
                }
            }
        );
        return fonts;
    }

    /// <summary>A file stays as it is; a drawing becomes the pictures that it asks for.</summary>
    static List<Copied> Copies(string file, string to)
    {
        if (Path.GetExtension(file) != ".svg")
            return [new(file, to)];
        var asked = new SvgFile(file).Root.Attribute("data-pictures")?.Value.Split(' ') ?? [];
        if (asked.Length < 2 || asked.Length % 2 > 0)
            throw new InvalidDataException("a drawing among the files needs \"data-pictures\": names and widths");
        var folder = Path.GetDirectoryName(to)!;
        return
        [
            .. asked
                .Chunk(2)
                .Select(picture => new Copied(file, Path.Combine(folder, picture[0]), int.Parse(picture[1]))),
        ];
    }

    void Make(Copied copied, bool isSameBaker)
    {
        var to = Path.Combine(_output, copied.To);
        var (source, copy) = (new FileInfo(copied.From), new FileInfo(to));
        var isRight = copied.Width > 0 ? isSameBaker : copy.Exists && copy.Length == source.Length;
        if (copy.Exists && isRight && copy.LastWriteTimeUtc == source.LastWriteTimeUtc)
            return;
        Directory.CreateDirectory(copy.DirectoryName!);
        if (copied.Width > 0)
            File.WriteAllBytes(to + ".new", Paint(copied));
        else
            File.Copy(copied.From, to + ".new", overwrite: true);
        File.SetLastWriteTimeUtc(to + ".new", source.LastWriteTimeUtc);
        File.Move(to + ".new", to, overwrite: true);
    }

    static byte[] Paint(Copied copied)
    {
        var drawing = new SvgFile(copied.From);
        var height = (int)MathF.Round(copied.Width * drawing.Box.Height / drawing.Box.Width);
        var content = drawing.Cut(drawing.Root.Elements(), drawing.Box);
        return PictureCodec.EncodePng(Painter.Paint(content, (copied.Width, height))[0]);
    }

    void Remove(string file)
    {
        File.Delete(file);
        for (var folder = Path.GetDirectoryName(file)!; folder != _output; folder = Path.GetDirectoryName(folder)!)
        {
            if (!Directory.Exists(folder) || Directory.EnumerateFileSystemEntries(folder).Any())
                return;
            Directory.Delete(folder);
        }
    }

    /// <param name="Width">Of the picture that a drawing becomes; 0 for a file that stays as it is.</param>
    sealed record Copied(string From, string To, int Width = 0);
}
