using System.Text;
using Engine;
using Zorvane;
using Zorvane.Core.Data;

namespace Bake.Levels;

/// <summary>Makes the level files of all packs from the maps in a folder, which has a folder for each pack.</summary>
sealed class LevelMaker(string folder, string output, Problems problems)
{
    /// <summary>Beside the packs: what letters stand for in all of them.</summary>
    const string CommonLetters = "letters.txt";

    /// <summary>The files that are right, by their names in the output.</summary>
    public List<string> Make()
    {
        var made = new List<string>();
        if (!Directory.Exists(folder))
            return made;
        using var world = new World();
        LevelTemplates.Register(world);
        var common = new Letters();
        var letters = Path.Combine(folder, CommonLetters);
        if (File.Exists(letters))
            common.Read(File.ReadAllText(letters), Complain(letters));
        foreach (var pack in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
        foreach (var map in Directory.GetFiles(pack).Order(StringComparer.Ordinal))
        {
            if (new LevelReader(common, world.Templates, Complain(map)).Read(File.ReadAllText(map)) is not { } level)
                continue;
            var name = Path.GetFileName(pack);
            var to = $"Packs/{name}/{name}/{Path.GetFileNameWithoutExtension(map)}.json";
            Write(Path.Combine(output, to), LevelFile.Write(level));
            made.Add(to);
        }
        return made;
    }

    Action<int, string> Complain(string file) => (line, text) => problems.Add($"{file}:{line}", text);

    /// <summary>Leaves a file alone that is right already.</summary>
    static void Write(string path, string text)
    {
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path + ".new", text, new UTF8Encoding(false));
        File.Move(path + ".new", path, overwrite: true);
    }
}
