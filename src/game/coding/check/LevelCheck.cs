using System.Diagnostics;
using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>Whether every level that the game ships holds to the rules and can be played, in all difficulties.</summary>
public sealed class LevelCheck
{
    readonly World _world;
    readonly string? _only;
    readonly Action<string>? _tell;
    readonly List<string> _faults = [];

    /// <summary>There is a level to check.</summary>
    bool _isFound;

    LevelCheck(World world, string? only, Action<string>? tell) => (_world, _only, _tell) = (world, only, tell);

    /// <summary>Goes through all of them, in a world of its own.</summary>
    /// <param name="shipped">The game's files.</param>
    /// <param name="only">A single level, as "TutorialPack/Level1".</param>
    /// <param name="tell">Hears which programs lead to the exit.</param>
    /// <returns>A line for each fault, and how many seconds of play a second of work was worth.</returns>
    public static (List<string> Faults, double Speed) Run(
        string shipped,
        string? only = null,
        Action<string>? tell = null
    )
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
            var clock = Stopwatch.StartNew();
            var check = new LevelCheck(world, only, tell);
            check.Run();
            return (check._faults, world.Time.Now / clock.Elapsed.TotalSeconds);
        }
        finally
        {
            written.Delete(recursive: true);
        }
    }

    void Run()
    {
        _world.Log.Verbose = false;
        _world.Log.Written += (_, text) => _faults.Add(text);
        Game.Register(_world);
        _world.Scenes.Add("LevelCheck", GameScenes.Start);
        _world.Scenes.Load("LevelCheck");
        _world.Step();
        // Nobody sees the pictures.
        RenderingPlatform.Current = RenderingPlatform.Low;

        foreach (var id in GameService.FileManager.InstalledPacks)
            if (GameService.FileManager.GetPackDataManifest(id) is { IsRacingPack: false } pack)
                Check(pack);
        if (_only is not null && !_isFound)
            _faults.Add($"there is no level {_only}");
    }

    void Check(PackData pack)
    {
        foreach (var bundle in pack.AssetBundles)
            Fetch(bundle);
        var listed = pack.Pack.Concat(pack.EasterEggLevels).ToList();
        foreach (var level in FilesOf(pack).Except(listed))
            _faults.Add($"{pack.PackName}/{level}: {pack.PackName}.json doesn't list it, so nobody can play it");
        var levels = new List<GridData>();
        foreach (var level in listed)
            if (GameService.FileManager.GetLevelData(pack.PackName, level) is not { } data)
                _faults.Add($"{pack.PackName}/{level}: there is no such level");
            else
            {
                levels.Add(data);
                if (_only is null || _only == $"{pack.PackName}/{Path.GetFileNameWithoutExtension(level)}")
                    Check(pack, level, data);
            }
        if (_only is null)
            Complain(pack.PackName, PackRules.CheckKeys(pack, levels));
    }

    IEnumerable<string> FilesOf(PackData pack)
    {
        var folder = Path.Combine(_world.Files.Shipped, "Packs", pack.PackName, pack.PackName);
        return Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json").Select(Path.GetFileName).Order()! : [];
    }

    void Check(PackData pack, string level, GridData data)
    {
        _isFound = true;
        var name = $"{pack.PackName}/{level}";
        Complain(name, PackRules.CheckTreasures(data));
        var broken = LevelRules.Check(data, _world.Templates);
        Complain(name, broken);
        if (broken.Count > 0)
            return;
        foreach (var difficulty in Enum.GetValues<Difficulty>())
            LevelTrial.Play(_world, pack, level, difficulty, problem => Complain(name, [problem]), _tell);
    }

    void Complain(string name, IEnumerable<LevelProblem> problems) =>
        _faults.AddRange(problems.Select(problem => $"{name}, {problem}"));

    void Fetch(string bundle)
    {
        if (GameService.Resources.AssetBundleExists(bundle))
            return;
        var request = _world.Of<AssetPacks>().Retrieve(bundle);
        while (!request.IsDone)
            _world.Step();
    }
}
