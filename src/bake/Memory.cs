using System.Globalization;
using System.Security.Cryptography;

namespace Bake;

/// <summary>
/// Knows from the last time what each file looked like, so that a bake without changes only looks at sizes and times.
/// Lies in the output folder as a text of one line a file.
/// </summary>
public sealed class Memory
{
    const string FileName = ".baked";

    readonly string _path;
    readonly string _version;
    readonly Dictionary<string, Seen> _read = [];
    readonly Dictionary<string, Seen> _written = [];

    /// <param name="version">What another version has baked is made anew.</param>
    public Memory(string output, string version)
    {
        _path = Path.Combine(output, FileName);
        _version = version;
        if (!File.Exists(_path))
            return;
        var lines = File.ReadAllLines(_path);
        IsComplete = lines.FirstOrDefault() == version;
        foreach (var line in lines.Skip(1))
        {
            if (line.Split('\t', 5) is not [var what, var size, var time, var hash, var path])
                continue;
            var seen = new Seen(
                long.Parse(size, CultureInfo.InvariantCulture),
                long.Parse(time, CultureInfo.InvariantCulture),
                hash
            );
            (what == "read" ? _read : _written)[path] = seen;
        }
    }

    /// <summary>The last bake was by this version, and nothing failed in it.</summary>
    public bool IsComplete { get; }

    /// <summary>What the last bake wrote.</summary>
    public IEnumerable<string> Written => _written.Keys;

    /// <summary>True when the last bake was whole, read these files and no others, and nobody has touched any since.</summary>
    public bool Covers(IReadOnlyCollection<string> files) =>
        IsComplete
        && files.All(_read.ContainsKey)
        && _read.Concat(_written).All(file => IsUnchanged(file.Key, file.Value));

    /// <summary>A hash of the file's content, taken again only when its size or time has changed.</summary>
    public string Hash(string path)
    {
        Seen seen;
        lock (_read)
        {
            if (_read.TryGetValue(path, out seen) && IsUnchanged(path, seen))
                return seen.Hash;
        }
        seen = Seen.Now(path);
        using (var file = File.OpenRead(path))
            seen = seen with { Hash = Convert.ToHexString(SHA256.HashData(file)) };
        lock (_read)
            _read[path] = seen;
        return seen.Hash;
    }

    /// <param name="complete">False lets the next bake look at everything again.</param>
    public void Save(IEnumerable<string> read, IEnumerable<string> written, bool complete)
    {
        var lines = new List<string> { complete ? _version : "incomplete" };
        lines.AddRange(read.Select(path => Line("read", path, _read[path])));
        lines.AddRange(written.Select(path => Line("written", path, Seen.Now(path))));
        File.WriteAllLines(_path, lines);
    }

    static string Line(string what, string path, Seen seen) =>
        string.Create(CultureInfo.InvariantCulture, $"{what}\t{seen.Size}\t{seen.Time}\t{seen.Hash}\t{path}");

    static bool IsUnchanged(string path, Seen seen) => File.Exists(path) && Seen.Now(path) == seen with { Hash = "" };

    readonly record struct Seen(long Size, long Time, string Hash)
    {
        public static Seen Now(string path)
        {
            var file = new FileInfo(path);
            return new Seen(file.Length, file.LastWriteTimeUtc.Ticks, "");
        }
    }
}
