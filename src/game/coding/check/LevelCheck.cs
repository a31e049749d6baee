using System.Diagnostics;
using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>Checks that every shipped coding level follows the rules and can be solved in all difficulties.</summary>
public sealed class LevelCheck
{
    readonly World _world;
    readonly string? _only;
    readonly Action<string>? _report;
    readonly List<string> _faults = [];

    /// <summary>True once at least one level has been checked.</summary>
    bool _isFound;

    LevelCheck(World world, string? only, Action<string>? report) => (_world, _only, _report) = (world, only, report);

    /// <summary>Checks the levels in a new world without a window.</summary>
    /// <param name="shipped">The folder of the shipped files.</param>
    /// <param name="only">A single level to check, such as "TutorialPack/Level1"; null for all.</param>
    /// <param name="report">Receives lines that list the programs which reach the exit.</param>
    /// <returns>One line for each fault, and the seconds of game time simulated per real second.</returns>
    public static (List<string> Faults, double Speed) Run(
        string shipped,
        string? only = null,
        Action<string>? report = null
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
            var check = new LevelCheck(world, only, report);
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
        // Nothing is rendered, so load the smallest textures.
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
            Download(bundle);
        var listed = pack.Pack.Concat(pack.EasterEggLevels).ToList();
        foreach (var level in FilesOf(pack).Except(listed))
            _faults.Add($"{pack.PackName}/{level}: {pack.PackName}.json doesn't list it, so it can't be played");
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
            AddFaults(pack.PackName, PackRules.CheckKeys(pack, levels));
    }

    IEnumerable<string> FilesOf(PackData pack)
    {
        var folder = Path.Combine(_world.Files.ShippedFolder, "Packs", pack.PackName, pack.PackName);
        return Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.json").Select(Path.GetFileName).Order(StringComparer.Ordinal)!
            : [];
    }

    void Check(PackData pack, string level, GridData data)
    {
        _isFound = true;
        var name = $"{pack.PackName}/{level}";
        AddFaults(name, PackRules.CheckCollectables(data));
        var broken = LevelRules.Check(data, _world.Templates);
        AddFaults(name, broken);
        if (broken.Count > 0)
            return;
        foreach (var difficulty in Enum.GetValues<Difficulty>())
            LevelTrial.Play(_world, pack, level, difficulty, problem => AddFaults(name, [problem]), _report);
    }

    void AddFaults(string name, IEnumerable<LevelProblem> problems) =>
        _faults.AddRange(problems.Select(problem => $"{name}, {problem}"));

    void Download(string bundle)
    {
        if (GameService.Resources.AssetBundleExists(bundle))
            return;
        var request = _world.Singleton<AssetPacks>().Retrieve(bundle);
        while (!request.IsDone)
            _world.Step();
    }
}
