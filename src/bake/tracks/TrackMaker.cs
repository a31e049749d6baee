using Bake.Levels;

namespace Bake.Tracks;

/// <summary>
/// Converts the text maps in the tracks folder, which has a subfolder per racing pack, to track documents.
/// </summary>
sealed class TrackMaker(string assets, string output, Problems problems)
{
    /// <summary>Writes every valid track, and returns the files' paths relative to the output folder.</summary>
    public List<string> Make()
    {
        var written = new List<string>();
        var folder = Path.Combine(assets, "tracks");
        foreach (var pack in Directory.Exists(folder) ? Directory.GetDirectories(folder) : [])
        foreach (var map in Directory.GetFiles(pack))
        {
            var name = Path.GetFileName(pack);
            if (problems.Try(map, () => TrackMap.Read(File.ReadAllText(map), assets)) is not { } track)
                continue;
            var to = $"Packs/{name}/{name}/{Path.GetFileNameWithoutExtension(map)}.json";
            LevelMaker.WriteIfChanged(Path.Combine(output, to), track.ToJson());
            written.Add(to);
        }
        return written;
    }
}
