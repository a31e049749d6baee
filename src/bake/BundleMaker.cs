using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Newtonsoft.Json.Linq;

namespace Bake;

/// <summary>
/// Makes one bundle from its folder. Each file in a bundle carries a mark of what it was made of, so that the next time
/// only what has changed is made anew and the rest comes from the old bundle.
/// </summary>
public sealed class BundleMaker(string folder, string bundle, string version, BakeCache cache, Problems problems)
{
    /// <summary>By folder: what the game is told that it is, and the files that may lie there (none named: any).</summary>
    static readonly Dictionary<string, (string Kind, string[] Extensions)> Folders = new()
    {
        ["atlases"] = ("atlas", [".svg"]),
        ["bytes"] = ("bytes", []),
        ["characters"] = ("character", [".svg"]),
        ["clips"] = ("clip", [".json"]),
        ["data"] = ("data", [".json"]),
        ["shaders"] = ("shader", [".glsl"]),
        ["sounds"] = ("sound", [".ogg"]),
        ["texts"] = ("text", [".txt"]),
        ["textures"] = ("texture", [".svg", ".png", ".jpg"]),
    };

    public void Make(IReadOnlyList<string> files)
    {
        var sources = Sources(files);
        var mark = Mark(sources.Select(source => source.Mark));
        if (ReadOld(mark) is not { } old)
            return;
        var made = new Made?[sources.Count];
        Parallel.For(0, made.Length, i => made[i] = old.GetValueOrDefault(sources[i].Mark) ?? Make(sources[i]));
        var assets = made.SelectMany(source => source?.Assets ?? []).ToList();
        var twice = assets.GroupBy(asset => (asset.Kind, asset.Name)).Where(same => same.Count() > 1).ToList();
        foreach (var same in twice)
            problems.Add(folder, $"there are two of {same.Key.Kind} \"{same.Key.Name}\"");
        var isWhole = twice.Count == 0 && !made.Contains(null);
        Write(isWhole ? mark : "", assets, sources.Zip(made));
    }

    /// <summary>What the bundle is made of, in the order in which the game is to find it.</summary>
    List<Source> Sources(IReadOnlyList<string> files)
    {
        var sources = new SortedDictionary<string, Source>(StringComparer.Ordinal);
        foreach (var file in files)
        {
            var path = Path.GetRelativePath(folder, file).Replace(Path.DirectorySeparatorChar, '/').Split('/', 2);
            if (path.Length < 2 || !Folders.TryGetValue(path[0], out var kind))
            {
                problems.Add(file, $"a bundle has only the folders {string.Join(", ", Folders.Keys)}");
                continue;
            }
            if (kind.Extensions.Length > 0 && !kind.Extensions.Contains(Path.GetExtension(file)))
            {
                problems.Add(file, $"{path[0]} are made of {string.Join(", ", kind.Extensions)}");
                continue;
            }
            // An atlas is a folder of drawings, everything else is one file.
            var isAtlas = path[0] == "atlases";
            var name = isAtlas ? Path.GetDirectoryName(path[1])! : Path.ChangeExtension(path[1], null);
            var key = isAtlas ? $"{path[0]}/{name}" : $"{path[0]}/{path[1]}";
            if (name == "")
            {
                problems.Add(file, "it needs a folder, which gives the atlas its name");
                continue;
            }
            if (!sources.TryGetValue(key, out var source))
                sources[key] = source = new Source(kind.Kind, name, []);
            source.Files.Add(file);
        }
        foreach (var source in sources.Values)
        {
            var content = source.Files.Select(file => Path.GetFileName(file) + cache.Hash(file));
            source.Mark = Mark([version, source.Kind, source.Name, .. content]);
        }
        return [.. sources.Values];
    }

    Made? Make(Source source) =>
        problems.Try(
            source.Kind == "atlas" ? Path.GetDirectoryName(source.Files[0])! : source.Files[0],
            () =>
                source.Kind switch
                {
                    "atlas" => MakeAtlas(source),
                    "character" => CharacterMaker.Make(
                        source.Name,
                        new SvgFile(source.Files[0], CharacterMaker.UsualScale)
                    ),
                    "texture" when source.Files[0].EndsWith(".svg") => MakeTextures(source),
                    "data" => MakeData(source),
                    _ => Made.File(
                        source.Kind,
                        source.Name,
                        Path.GetExtension(source.Files[0]),
                        File.ReadAllBytes(source.Files[0])
                    ),
                }
        );

    Made MakeAtlas(Source source)
    {
        var pieces = source
            .Files.AsParallel()
            .AsOrdered()
            .Select(file => problems.Try(file, () => AtlasMaker.Pieces(new SvgFile(file)).ToList()))
            .ToList();
        if (pieces.Any(ofFile => ofFile is null))
            throw new InvalidDataException("left out, because not all of its drawings can be read");
        return AtlasMaker.Make(source.Name, [.. pieces.SelectMany(ofFile => ofFile!)]);
    }

    static Made MakeTextures(Source source)
    {
        var file = new SvgFile(source.Files[0]);
        var drawing = file.Cut(file.Root.Elements(), file.Box);
        var pictures = Painter.Paint(drawing, AtlasMaker.PixelSizes(file.Box.Size * file.Scale));
        return Made.Join(
            AtlasMaker.Sizes.Zip(
                pictures,
                (size, picture) =>
                    Made.File("texture", source.Name + size.Suffix, ".png", PictureCodec.EncodePng(picture))
            )
        );
    }

    static Made MakeData(Source source)
    {
        var bytes = File.ReadAllBytes(source.Files[0]);
        var type = JObject.Parse(Encoding.UTF8.GetString(bytes))["$class"]?.ToString();
        return type is null
            ? throw new InvalidDataException("it has to say what it is: \"$class\": \"NAME OF THE CLASS\"")
            : Made.File("data", source.Name, ".json", bytes, type);
    }

    /// <summary>What the last bake made, by its mark; null when the bundle is still right as it is.</summary>
    Dictionary<string, Made>? ReadOld(string mark)
    {
        try
        {
            using var archive = ZipFile.OpenRead(bundle);
            if (archive.Comment == mark)
                return null;
            var index = Json.Read<BundleIndex>(Encoding.UTF8.GetString(Read(archive.GetEntry(BundleIndex.File)!)))!;
            var assets = index.Assets.ToLookup(asset => asset.File);
            return archive
                .Entries.Where(entry => entry.Comment != "")
                .GroupBy(entry => entry.Comment)
                .ToDictionary(
                    made => made.Key,
                    made => new Made(
                        [.. made.SelectMany(entry => assets[entry.FullName])],
                        [.. made.Select(entry => (entry.FullName, Read(entry)))]
                    )
                );
        }
        catch (Exception)
        {
            // There is none, or it is damaged: all is made anew.
            return [];
        }
    }

    static byte[] Read(ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        var bytes = new byte[entry.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    void Write(string mark, IEnumerable<BundleAsset> assets, IEnumerable<(Source Source, Made? Made)> all)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(bundle)!);
        using (var archive = new ZipArchive(File.Create(bundle + ".new"), ZipArchiveMode.Create))
        {
            archive.Comment = mark;
            var index = new BundleIndex([.. assets]);
            Add(archive, BundleIndex.File, Encoding.UTF8.GetBytes(Json.Write(index, indented: true)), "");
            foreach (var (source, made) in all)
            {
                foreach (var (name, bytes) in made?.Files ?? [])
                    Add(archive, name, bytes, source.Mark);
            }
        }
        File.Move(bundle + ".new", bundle, overwrite: true);
    }

    static void Add(ZipArchive archive, string name, byte[] bytes, string mark)
    {
        var isSmallAlready = Path.GetExtension(name) is ".png" or ".jpg" or ".ogg";
        var entry = archive.CreateEntry(
            name,
            isSmallAlready ? CompressionLevel.NoCompression : CompressionLevel.Optimal
        );
        // No date, so that the same assets make the same bundle.
        entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
        entry.Comment = mark;
        using var stream = entry.Open();
        stream.Write(bytes);
    }

    static string Mark(IEnumerable<string> parts) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))))[..32];

    /// <summary>The files that one thing in the bundle is made of.</summary>
    sealed record Source(string Kind, string Name, List<string> Files)
    {
        public string Mark { get; set; } = "";
    }
}
