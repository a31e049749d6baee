using System.Collections.Concurrent;
using System.Diagnostics;

namespace Zorvane;

/// <summary>
/// Checks a shipped level in a new world without a window, or what the packs of a game mode have in common. Every
/// warning or error that is logged meanwhile counts as a fault.
/// </summary>
/// <param name="only">The level, such as "TutorialPack/Level1"; null to check the packs.</param>
public abstract class PackCheck(bool isRacing, string? only)
{
    readonly List<string> _levels = [];
    double _gameSeconds;

    protected World World { get; private set; } = null!;

    protected List<string> Faults { get; } = [];

    /// <summary>Checks what concerns a pack as a whole.</summary>
    /// <param name="levels">The file names of the pack's levels, including the hidden ones.</param>
    protected virtual void CheckPack(PackData pack, List<string> levels) { }

    protected abstract void CheckLevel(PackData pack, string level);

    /// <summary>
    /// Checks one level, or all packs and then their levels, as many at once as there are processors.
    /// </summary>
    /// <param name="shipped">The folder of the shipped files.</param>
    /// <param name="only">The level, or null for all.</param>
    /// <param name="create">Creates the check of a level, or of the packs if it is null.</param>
    /// <returns>One line for each fault, and the seconds of game time simulated per real second.</returns>
    protected static (List<string> Faults, double Speed) RunAll(
        string shipped,
        string? only,
        Func<string?, PackCheck> create
    )
    {
        var clock = Stopwatch.StartNew();
        var first = create(only);
        first.RunIn(shipped);
        var levels = first._levels.ConvertAll(level => create(level));
        Parallel.ForEach(
            Partitioner.Create(levels, EnumerablePartitionerOptions.NoBuffering),
            level => level.RunIn(shipped)
        );
        levels.Insert(0, first);
        return (
            [.. levels.SelectMany(static check => check.Faults.Distinct())],
            levels.Sum(static check => check._gameSeconds) / clock.Elapsed.TotalSeconds
        );
    }

    void RunIn(string shipped)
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
            Start();
            if (only is null)
                CheckPacks();
            else
                CheckNamed(only);
            _gameSeconds = world.Time.Now;
        }
        finally
        {
            written.Delete(recursive: true);
        }
    }

    void Start()
    {
        World.Log.Verbose = false;
        World.Log.Written += (_, text) => Faults.Add(text);
        Game.Register(World);
        World.Scenes.Add("LevelCheck", GameScenes.Start);
        World.Scenes.Load("LevelCheck");
        World.Step();
        // Nothing is rendered, so load the smallest textures.
        RenderingPlatform.Current = RenderingPlatform.Low;
    }

    void CheckPacks()
    {
        var files = GameService.FileManager;
        foreach (var id in files.InstalledPacks)
        {
            if (files.GetPackDataManifest(id) is not { } pack || pack.IsRacingPack != isRacing)
                continue;
            var levels = LevelsOf(pack);
            foreach (var level in FilesOf(pack).Except(levels))
                Faults.Add($"{pack.PackName}/{level}: {pack.PackName}.json doesn't list it, so it can't be played");
            CheckPack(pack, levels);
            _levels.AddRange(levels.Select(level => $"{pack.PackName}/{Path.GetFileNameWithoutExtension(level)}"));
        }
    }

    void CheckNamed(string name)
    {
        var pack = GameService.FileManager.GetPackDataManifest(name.Split('/')[0]);
        // A level of the other mode is left to that mode's check.
        if (pack is { IsRacingPack: true } != isRacing)
            return;
        var file = Path.GetFileName(Path.ChangeExtension(name, ".json"));
        if (pack is null || !LevelsOf(pack).Contains(file))
        {
            Faults.Add($"there is no level {name}");
            return;
        }
        foreach (var bundle in pack.AssetBundles)
            Download(bundle);
        CheckLevel(pack, file);
    }

    static List<string> LevelsOf(PackData pack) => [.. pack.Pack, .. pack.EasterEggLevels];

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
