/*
 * Turns the files of a bundle folder into a zip archive with a JSON index, and repeats only the
 * work whose inputs have changed. Files are first grouped into sources, each with a fingerprint,
 * and the fingerprints of all sources together form that of the bundle, which is kept as the
 * archive's comment. If it matches, the old archive stays. Otherwise each source takes its content
 * from the old archive or is baked in parallel, and a new archive replaces the old one. Failures
 * are collected as problems, so one bad asset doesn't stop the others.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Bake.Tracks;
using Engine;
using Newtonsoft.Json.Linq;

namespace Bake;

/// <summary>
/// Builds one bundle from its folder. Each zip entry's comment holds a fingerprint of its sources, so the next bake
/// rebuilds only the changed assets and takes the rest from the old bundle.
/// </summary>
public sealed class BundleMaker(string folder, string bundle, string version, BakeCache cache, Problems problems)
{
    /// <summary>
    /// The asset kind and the allowed file extensions of each subfolder. No extensions means any file.
    /// </summary>
    static readonly Dictionary<string, (string Kind, string[] Extensions)> _folders = new()
    {
        ["atlases"] = ("atlas", [".svg"]),
        ["bytes"] = ("bytes", []),
        ["characters"] = ("character", [".svg"]),
        ["clips"] = ("clip", [".json"]),
        ["data"] = ("data", [".json"]),
        ["pieces"] = ("pieces", [".json", ".svg"]),
        ["shaders"] = ("shader", [".glsl"]),
        ["sounds"] = ("sound", [".ogg"]),
        ["texts"] = ("text", [".txt"]),
        ["textures"] = ("texture", [".svg", ".png", ".jpg"]),
        ["tracks"] = ("track", [".txt"]),
    };

    public void Make(IReadOnlyList<string> files)
    {
        // Grouping comes before the check for an up-to-date bundle, so misplaced files are
        // reported on every call.
        var sources = Sources(files);
        var fingerprint = Fingerprint(sources.Select(source => source.Fingerprint));
        // Null means that nothing has to be done; an empty dictionary means that everything must
        // be baked.
        if (ReadOld(fingerprint) is not { } old)
            return;
        var baked = new BakedContent?[sources.Count];
        // Each iteration writes only its own slot, so the result keeps the order of the sources
        // however the threads run. A slot stays null if its source failed.
        Parallel.For(
            0,
            baked.Length,
            i => baked[i] = old.GetValueOrDefault(sources[i].Fingerprint) ?? Make(sources[i])
        );
        var assets = baked.SelectMany(source => source?.Assets ?? []).ToList();
        // Names must be unique within a kind only. For example, textures/a.png and textures/a.jpg
        // collide, and so do texts/x.txt and tracks/x.txt, because a baked track is stored as a
        // text.
        var duplicates = assets.GroupBy(asset => (asset.Kind, asset.Name)).Where(same => same.Count() > 1).ToList();
        foreach (var same in duplicates)
            problems.Add(folder, $"duplicate {same.Key.Kind} \"{same.Key.Name}\"");
        // An empty archive comment can't equal a fingerprint, so an incomplete bundle is tried
        // again by the next bake. The sources that succeeded keep their entry comments and are
        // reused then.
        var isComplete = duplicates.Count == 0 && !baked.Contains(null);
        Write(isComplete ? fingerprint : "", assets, sources.Zip(baked));
    }

    /// <summary>Groups the bundle's files into sources, in the order of the bundle's index.</summary>
    List<Source> Sources(IReadOnlyList<string> files)
    {
        var sources = new SortedDictionary<string, Source>(StringComparer.Ordinal);
        foreach (var file in files)
        {
            // Splitting into two parts at most keeps subfolders in the asset's name:
            // "textures/ui/button.svg" becomes "textures" and "ui/button.svg", which gives the
            // name "ui/button". A file directly in the bundle folder has one part and is rejected.
            var path = Path.GetRelativePath(folder, file).Replace(Path.DirectorySeparatorChar, '/').Split('/', 2);
            if (path.Length < 2 || !_folders.TryGetValue(path[0], out var kind))
            {
                problems.Add(file, $"a bundle may only contain the folders {string.Join(", ", _folders.Keys)}");
                continue;
            }
            if (kind.Extensions.Length > 0 && !kind.Extensions.Contains(Path.GetExtension(file)))
            {
                problems.Add(file, $"{path[0]} may only contain {string.Join(", ", kind.Extensions)}");
                continue;
            }
            // An atlas or a set of track pieces is built from a folder, every other asset from one file.
            var isAtlas = path[0] is "atlases" or "pieces";
            var name = isAtlas ? Path.GetDirectoryName(path[1])! : Path.ChangeExtension(path[1], null);
            // All files in atlases/menu share the key "atlases/menu" and form one source. Other
            // keys keep the extension, so that a.png and a.jpg stay two sources and reach the
            // duplicate check instead of merging.
            var key = isAtlas ? $"{path[0]}/{name}" : $"{path[0]}/{path[1]}";
            if (name == "")
            {
                problems.Add(file, "the file must be in a subfolder, which names the atlas");
                continue;
            }
            if (!sources.TryGetValue(key, out var source))
                sources[key] = source = new Source(kind.Kind, name, []);
            source.Files.Add(file);
        }
        foreach (var source in sources.Values)
        {
            // File names count as well as contents, but full paths don't, so moving the checkout
            // rebuilds nothing. The files are hashed in the order they were passed in, so callers
            // must keep that order stable.
            var content = source.Files.Select(file => Path.GetFileName(file) + cache.Hash(file));
            source.Fingerprint = Fingerprint([version, source.Kind, source.Name, .. content]);
        }
        return [.. sources.Values];
    }

    /// <summary>
    /// Returns null if baking throws. Problems of an atlas or piece set are reported for its
    /// folder, since no single file stands for it. PNG and JPG textures fail the SVG condition and
    /// reach the default case, which stores the file's bytes unchanged.
    /// </summary>
    BakedContent? Make(Source source) =>
        problems.Try(
            source.Kind is "atlas" or "pieces" ? Path.GetDirectoryName(source.Files[0])! : source.Files[0],
            () =>
                source.Kind switch
                {
                    "atlas" => MakeAtlas(source),
                    "character" => CharacterMaker.Make(
                        source.Name,
                        new SvgFile(source.Files[0], CharacterMaker.DefaultScale)
                    ),
                    "texture" when source.Files[0].EndsWith(".svg", StringComparison.Ordinal) => MakeTextures(source),
                    "pieces" => PieceSet.Read(Path.GetDirectoryName(source.Files[0])!).Bake(),
                    "track" => MakeTrack(source),
                    "data" => MakeData(source),
                    _ => BakedContent.File(
                        source.Kind,
                        source.Name,
                        Path.GetExtension(source.Files[0]),
                        File.ReadAllBytes(source.Files[0])
                    ),
                }
        );

    BakedContent MakeAtlas(Source source)
    {
        var sprites = source
            .Files.AsParallel()
            .AsOrdered()
            .Select(file => problems.Try(file, () => AtlasMaker.Sprites(new SvgFile(file)).ToList()))
            .ToList();
        // The Try around the whole source catches this, so the atlas is left out and the bundle
        // counts as incomplete.
        if (sprites.Any(ofFile => ofFile is null))
            throw new InvalidDataException("the atlas was skipped because some of its SVG files can't be read");
        return AtlasMaker.Make(source.Name, [.. sprites.SelectMany(ofFile => ofFile!)]);
    }

    static BakedContent MakeTextures(Source source)
    {
        var file = new SvgFile(source.Files[0]);
        var drawing = file.Extract(file.Root.Elements(), file.Box);
        // The images come in the order of the resolutions, which the Zip below relies on. A
        // drawing of 100 by 40 units becomes 150 by 60 pixels for "_1x" and 300 by 120 for "_2x".
        var images = Rasterizer.Rasterize(drawing, AtlasMaker.PixelSizes(file.Box.Size * file.Scale));
        return BakedContent.Join(
            AtlasMaker.Resolutions.Zip(
                images,
                (size, image) =>
                    BakedContent.File("texture", source.Name + size.Suffix, ".png", ImageCodec.EncodePng(image))
            )
        );
    }

    BakedContent MakeTrack(Source source)
    {
        // The bundle folder lies two levels below the assets folder, for example in bundles/NAME.
        var track = TrackMap.Read(File.ReadAllText(source.Files[0]), assets: Path.Combine(folder, "..", ".."));
        return BakedContent.File("text", source.Name, ".json", Encoding.UTF8.GetBytes(track.ToJson()));
    }

    static BakedContent MakeData(Source source)
    {
        var bytes = File.ReadAllBytes(source.Files[0]);
        // The JSON is parsed only to find the class, which goes into the index as the asset's
        // type. The bytes are stored as they were read.
        var type = JObject.Parse(Encoding.UTF8.GetString(bytes))["$class"]?.ToString();
        return type is null
            ? throw new InvalidDataException("a data file must name its class: \"$class\": \"NAME OF THE CLASS\"")
            : BakedContent.File("data", source.Name, ".json", bytes, type);
    }

    /// <summary>
    /// Returns the existing bundle's content by source fingerprint, or null if the bundle is up to date.
    /// </summary>
    Dictionary<string, BakedContent>? ReadOld(string fingerprint)
    {
        try
        {
            using var archive = ZipFile.OpenRead(bundle);
            if (archive.Comment == fingerprint)
                return null;
            // A missing index entry throws here and ends in the catch below, like any other
            // damage.
            var index = Json.Read<BundleIndex>(Encoding.UTF8.GetString(Read(archive.GetEntry(BundleIndex.File)!)))!;
            var assets = index.Assets.ToLookup(asset => asset.File);
            // The index has an empty comment and is skipped. An atlas has several entries with the
            // same comment, and grouping brings its JSON and its pages together again. The pages
            // have no asset of their own in the index, so their lookup yields nothing. All bytes
            // are read now because the archive is closed on return.
            return archive
                .Entries.Where(entry => entry.Comment != "")
                .GroupBy(entry => entry.Comment)
                .ToDictionary(
                    baked => baked.Key,
                    baked => new BakedContent(
                        [.. baked.SelectMany(entry => assets[entry.FullName])],
                        [.. baked.Select(entry => (entry.FullName, Read(entry)))]
                    )
                );
        }
        catch (Exception)
        {
            // The old bundle is missing or damaged: rebuild everything.
            return [];
        }
    }

    static byte[] Read(ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        var bytes = new byte[entry.Length];
        // A single Read may return fewer bytes than asked for. ReadExactly continues until the
        // array is full and throws if the entry ends early.
        stream.ReadExactly(bytes);
        return bytes;
    }

    void Write(
        string fingerprint,
        IEnumerable<BundleAsset> assets,
        IEnumerable<(Source Source, BakedContent? BakedContent)> all
    )
    {
        Directory.CreateDirectory(Path.GetDirectoryName(bundle)!);
        // The block closes the archive before the move, because the zip's directory is written
        // only on disposal. Writing to a ".new" file first means that an interrupted bake leaves
        // the old bundle intact.
        using (var archive = new ZipArchive(File.Create(bundle + ".new"), ZipArchiveMode.Create))
        {
            archive.Comment = fingerprint;
            var index = new BundleIndex([.. assets]);
            Add(archive, BundleIndex.File, Encoding.UTF8.GetBytes(Json.Write(index, indented: true)), "");
            foreach (var (source, baked) in all)
            {
                // A failed source adds no entries, just as it added no assets to the index.
                foreach (var (name, bytes) in baked?.Files ?? [])
                    Add(archive, name, bytes, source.Fingerprint);
            }
        }
        File.Move(bundle + ".new", bundle, overwrite: true);
    }

    static void Add(ZipArchive archive, string name, byte[] bytes, string fingerprint)
    {
        // These formats are already compressed, so deflating them again would cost time and save
        // next to nothing.
        var isCompressed = Path.GetExtension(name) is ".png" or ".jpg" or ".ogg";
        var entry = archive.CreateEntry(name, isCompressed ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
        // A fixed date, so that the same assets give the same bytes.
        entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
        entry.Comment = fingerprint;
        // The date must be set before this call, since an archive in create mode refuses to change
        // it afterwards. The stream is closed on return, as such an archive allows one open entry
        // at a time.
        using var stream = entry.Open();
        stream.Write(bytes);
    }

    /// <summary>
    /// Joins the parts with line breaks, so that "ab", "c" and "a", "bc" give different results,
    /// and keeps the first 32 of the hash's 64 hex digits.
    /// </summary>
    static string Fingerprint(IEnumerable<string> parts) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))))[..32];

    /// <summary>The input files of one asset.</summary>
    sealed record Source(string Kind, string Name, List<string> Files)
    {
        /// <summary>
        /// Stays empty until all files have been grouped, because it covers the complete list.
        /// </summary>
        public string Fingerprint { get; set; } = "";
    }
}
