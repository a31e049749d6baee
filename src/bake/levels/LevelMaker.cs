using System.Text;
using Engine;
using Zorvane;
using Zorvane.Core.Data;

namespace Bake.Levels;

/// <summary>Converts the text maps in the packs folder, which has a subfolder per pack, to JSON level files.</summary>
sealed class LevelMaker(string folder, string output, Problems problems)
{
    /// <summary>Name of the legend file that all packs share, and of a pack's own.</summary>
    const string LegendFile = "letters.txt";

    /// <summary>Writes every valid level, and returns the files' paths relative to the output folder.</summary>
    public List<string> Make()
    {
        var written = new List<string>();
        if (!Directory.Exists(folder))
            return written;
        using var world = new World();
        LevelTemplates.Register(world);
        var common = ReadLegend(folder, null);
        foreach (var pack in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
        {
            var (name, legend) = (Path.GetFileName(pack), ReadLegend(pack, common));
            foreach (var map in Directory.GetFiles(pack).Order(StringComparer.Ordinal))
            {
                if (
                    Path.GetFileName(map) == LegendFile
                    || new LevelReader(legend, world.Templates, ReporterFor(map)).Read(File.ReadAllText(map))
                        is not { } level
                )
                    continue;
                var to = $"Packs/{name}/{name}/{Path.GetFileNameWithoutExtension(map)}.json";
                WriteIfChanged(Path.Combine(output, to), LevelFile.Write(level));
                written.Add(to);
            }
        }
        return written;
    }

    /// <summary>Returns the inherited legend, extended by the legend file in a folder if there is one.</summary>
    Legend ReadLegend(string from, Legend? inherited)
    {
        var legend = new Legend(inherited);
        var file = Path.Combine(from, LegendFile);
        if (File.Exists(file))
            legend.Read(File.ReadAllText(file), ReporterFor(file));
        return legend;
    }

    Action<int, string> ReporterFor(string file) => (line, text) => problems.Add($"{file}:{line}", text);

    /// <summary>Replaces the file atomically, unless it already has this text.</summary>
    internal static void WriteIfChanged(string path, string text)
    {
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path + ".new", text, new UTF8Encoding(false));
        File.Move(path + ".new", path, overwrite: true);
    }
}
