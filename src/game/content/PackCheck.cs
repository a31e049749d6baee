using System.Diagnostics;

namespace Zorvane;

/// <summary>
/// Checks the shipped levels of one game mode in a new world without a window. Every warning or error that is logged
/// meanwhile counts as a fault.
/// </summary>
/// <param name="only">A single level to check, such as "TutorialPack/Level1"; null for all.</param>
public abstract class PackCheck(bool isRacing, string? only)
{
    /// <summary>True once at least one level has been checked.</summary>
    bool _isFound;

    protected World World { get; private set; } = null!;

    protected List<string> Faults { get; } = [];

    protected bool ChecksAllLevels => only is null;

    /// <param name="listed">The file names of the pack's levels, including the hidden ones.</param>
    protected abstract void Check(PackData pack, List<string> listed);

    /// <summary>Returns true if this level is to be checked.</summary>
    protected bool Select(PackData pack, string level)
    {
        var isSelected = only is null || only == $"{pack.PackName}/{Path.GetFileNameWithoutExtension(level)}";
        _isFound |= isSelected;
        return isSelected;
    }

    /// <param name="shipped">The folder of the shipped files.</param>
    /// <returns>One line for each fault, and the seconds of game time simulated per real second.</returns>
    protected (List<string> Faults, double Speed) RunIn(string shipped)
    {
        var written = Directory.CreateTempSubdirectory("zorvane-check-");
        try
        {
            using var world = new World
            {
                Device = new Device { KilobytesASecond = int.MaxValue },
                Files = new GameFiles(shipped, written.FullName),
                Random = new Random(1),
            };
            World = world;
            var clock = Stopwatch.StartNew();
            CheckPacks();
            return (Faults, world.Time.Now / clock.Elapsed.TotalSeconds);
        }
        finally
        {
            written.Delete(recursive: true);
        }
    }

    void CheckPacks()
    {
        World.Log.Verbose = false;
        World.Log.Written += (_, text) => Faults.Add(text);
        Game.Register(World);
        World.Scenes.Add("LevelCheck", GameScenes.Start);
        World.Scenes.Load("LevelCheck");
        World.Step();
        // Nothing is rendered, so load the smallest textures.
        RenderingPlatform.Current = RenderingPlatform.Low;

        var files = GameService.FileManager;
        foreach (var id in files.InstalledPacks)
        {
            if (files.GetPackDataManifest(id) is not { } pack || pack.IsRacingPack != isRacing)
                continue;
            foreach (var bundle in pack.AssetBundles)
                Download(bundle);
            var listed = pack.Pack.Concat(pack.EasterEggLevels).ToList();
            foreach (var level in FilesOf(pack).Except(listed))
                Faults.Add($"{pack.PackName}/{level}: {pack.PackName}.json doesn't list it, so it can't be played");
            Check(pack, listed);
        }
        // A level of the other mode is left to that mode's check.
        if (
            only is not null
            && !_isFound
            && files.GetPackDataManifest(only.Split('/')[0]) is { IsRacingPack: true } == isRacing
        )
            Faults.Add($"there is no level {only}");
    }

    IEnumerable<string> FilesOf(PackData pack)
    {
        var folder = Path.Combine(World.Files.ShippedFolder, "Packs", pack.PackName, pack.PackName);
        return Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.json").Select(Path.GetFileName).Order(StringComparer.Ordinal)!
            : [];
    }

    void Download(string bundle)
    {
        if (GameService.Resources.AssetBundleExists(bundle))
            return;
        var request = World.Singleton<AssetPacks>().Retrieve(bundle);
        while (!request.IsDone)
            World.Step();
    }
}
