using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>Checks that every shipped coding level follows the rules and can be solved in all difficulties.</summary>
public sealed class LevelCheck : PackCheck
{
    readonly Action<string>? _report;

    LevelCheck(string? only, Action<string>? report)
        : base(isRacing: false, only) => _report = report;

    /// <summary>Checks the levels in a new world without a window.</summary>
    /// <param name="shipped">The folder of the shipped files.</param>
    /// <param name="only">A single level to check, such as "TutorialPack/Level1"; null for all.</param>
    /// <param name="report">Receives lines that list the programs which reach the exit.</param>
    /// <returns>One line for each fault, and the seconds of game time simulated per real second.</returns>
    public static (List<string> Faults, double Speed) Run(
        string shipped,
        string? only = null,
        Action<string>? report = null
    ) => RunAll(shipped, only, level => new LevelCheck(level, report));

    protected override void CheckPack(PackData pack, List<string> levels)
    {
        var documents = levels.Select(level => GameService.FileManager.GetLevelData(pack.PackName, level));
        AddFaults(pack.PackName, PackRules.CheckKeys(pack, [.. documents.OfType<GridData>()]));
    }

    protected override void CheckLevel(PackData pack, string level)
    {
        var name = $"{pack.PackName}/{level}";
        if (GameService.FileManager.GetLevelData(pack.PackName, level) is not { } data)
        {
            Faults.Add($"{name}: there is no such level");
            return;
        }
        AddFaults(name, PackRules.CheckCollectables(data));
        var broken = LevelRules.Check(data, World.Templates);
        AddFaults(name, broken);
        if (broken.Exists(static problem => !problem.IsCosmetic))
            return;
        AddFaults(name, DesignRules.Check(pack, level, data));
        foreach (var difficulty in Enum.GetValues<Difficulty>())
            LevelTrial.Play(World, pack, level, difficulty, problem => AddFaults(name, [problem]), _report);
    }

    void AddFaults(string name, IEnumerable<LevelProblem> problems) =>
        Faults.AddRange(problems.Select(problem => $"{name}, {problem}"));
}
