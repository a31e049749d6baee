using System.Globalization;
using System.Security.Cryptography;

namespace Bake;

/// <summary>
/// Records the inputs and outputs of the last bake in the file ".baked" of the output folder, so that a bake without
/// changes only compares sizes and timestamps. Inputs are stored relative to the assets folder and outputs relative to
/// the output folder, so a copied checkout never refers to the original's files.
/// </summary>
public sealed class BakeCache
{
    const string FileName = ".baked";

    readonly string _assets;
    readonly string _output;
    readonly string _version;
    readonly Dictionary<string, FileStamp> _inputs = [];
    readonly Dictionary<string, FileStamp> _outputs = [];

    /// <param name="assets">Full path of the assets folder.</param>
    /// <param name="output">Full path of the output folder, without a trailing separator.</param>
    /// <param name="version">Identifies the baker's build. The output of another build is baked again.</param>
    public BakeCache(string assets, string output, string version)
    {
        (_assets, _output, _version) = (assets, output, version);
        var path = Path.Combine(output, FileName);
        if (!File.Exists(path))
            return;
        var lines = File.ReadAllLines(path);
        IsComplete = lines.FirstOrDefault() == version;
        foreach (var line in lines.Skip(1))
            IsComplete &= TryAddEntry(line);
    }

    /// <summary>True if this build of the baker did the last bake, no asset failed, and the cache is intact.</summary>
    public bool IsComplete { get; }

    /// <summary>Full paths of the files that the last bake wrote. All are inside the output folder.</summary>
    public IEnumerable<string> Outputs => _outputs.Keys;

    /// <summary>
    /// Returns true if the last bake was complete and read all of <paramref name="inputs"/>, and none of its inputs and
    /// outputs has been changed or deleted since.
    /// </summary>
    public bool IsUpToDate(IReadOnlyCollection<string> inputs) =>
        IsComplete
        && inputs.All(_inputs.ContainsKey)
        && _inputs.Concat(_outputs).All(file => IsUnchanged(file.Key, file.Value));

    /// <summary>Returns a hash of a file's content, recomputed only if its size or timestamp has changed.</summary>
    public string Hash(string path)
    {
        FileStamp stamp;
        lock (_inputs)
        {
            if (_inputs.TryGetValue(path, out stamp) && IsUnchanged(path, stamp))
                return stamp.Hash;
        }
        stamp = FileStamp.Of(path);
        using (var file = File.OpenRead(path))
            stamp = stamp with { Hash = Convert.ToHexString(SHA256.HashData(file)) };
        lock (_inputs)
            _inputs[path] = stamp;
        return stamp.Hash;
    }

    /// <summary>Writes the cache file. Every input must have gone through <see cref="Hash"/>.</summary>
    /// <param name="complete">False makes the next bake check every asset again.</param>
    public void Save(IEnumerable<string> inputs, IEnumerable<string> outputs, bool complete)
    {
        var lines = new List<string> { complete ? _version : "incomplete" };
        lines.AddRange(inputs.Select(path => Line("read", Path.GetRelativePath(_assets, path), _inputs[path])));
        lines.AddRange(
            outputs.Select(path => Line("written", Path.GetRelativePath(_output, path), FileStamp.Of(path)))
        );
        File.WriteAllLines(Path.Combine(_output, FileName), lines);
    }

    static string Line(string kind, string path, FileStamp stamp) =>
        string.Create(CultureInfo.InvariantCulture, $"{kind}\t{stamp.Size}\t{stamp.Time}\t{stamp.Hash}\t{path}");

    /// <summary>
    /// Parses a line of the cache file. Returns false if it is damaged or names an output outside the output folder:
    /// the baker deletes stale outputs, so their paths are never trusted.
    /// </summary>
    bool TryAddEntry(string line)
    {
        if (
            line.Split('\t', 5) is not [var kind, var sizeText, var timeText, var hash, var path]
            || !long.TryParse(sizeText, CultureInfo.InvariantCulture, out var size)
            || !long.TryParse(timeText, CultureInfo.InvariantCulture, out var time)
            || path.AsSpan().ContainsAny(Path.GetInvalidPathChars())
        )
            return false;
        var isInput = kind == "read";
        path = Path.GetFullPath(path, isInput ? _assets : _output);
        if (!isInput && !IsInsideOutput(path))
            return false;
        (isInput ? _inputs : _outputs)[path] = new FileStamp(size, time, hash);
        return true;
    }

    /// <summary>Returns true if the path is in the output folder and not reached through a symbolic link.</summary>
    bool IsInsideOutput(string path)
    {
        for (var folder = Directory.GetParent(path); folder is not null; folder = folder.Parent)
        {
            if (folder.FullName == _output)
                return true;
            if (folder.LinkTarget is not null)
                return false;
        }
        return false;
    }

    static bool IsUnchanged(string path, FileStamp stamp) =>
        File.Exists(path) && FileStamp.Of(path) == stamp with { Hash = "" };

    readonly record struct FileStamp(long Size, long Time, string Hash)
    {
        /// <summary>Returns the file's current size and timestamp, with an empty hash.</summary>
        public static FileStamp Of(string path)
        {
            // A link changes when its target does.
            var file = File.ResolveLinkTarget(path, returnFinalTarget: true) as FileInfo ?? new FileInfo(path);
            return new FileStamp(file.Length, file.LastWriteTimeUtc.Ticks, "");
        }
    }
}
