using Zorvane.UI;

namespace Zorvane.Core;

// Trying every program that the player could build.
sealed partial class LevelTrial
{
    /// <summary>After this many runs the search turns to a sample, as more would take too long.</summary>
    const int MaxRuns = 600;

    /// <summary>The number of random programs in a sample.</summary>
    const int SampleSize = 200;

    /// <summary>The number of successful programs that are listed in the report.</summary>
    const int MaxReported = 12;

    /// <param name="Count">The loop count for a loop end; 0 for all other tiles.</param>
    readonly record struct Tile(string Instruction, int Count);

    /// <summary>
    /// Plays every program that can be built from the palette, or a sample if there are too many. At least one must
    /// collect everything, and only a few may, or the section is too easy.
    /// </summary>
    void CheckPrograms(List<int> open, Collectables all, Run solution)
    {
        var tiles = open.ConvertAll(TilesFor);
        var count = tiles.Aggregate(1L, static (count, choice) => count * choice.Count);
        var good = new List<(string Program, Collectables Collected)>();
        void Keep(Run run) => good.Add((Program, run.Collected));
        int CountBest() => good.Count(program => program.Collected == all);

        var (tried, programs) = (count, $"{count} programs");
        var isComplete = TryAll(open, tiles, Keep);
        var isSolvable = CountBest() > 0 || solution.End == End.Exit && solution.Collected == all;
        if (!isComplete)
        {
            (tried, programs) = (SampleSize, $"{SampleSize} programs (a sample of {count})");
            good.Clear();
            TrySample(open, tiles, Keep);
        }
        var best = CountBest();
        _report?.Invoke($"{Location}: {good.Count} of {programs} reach the exit, {best} of them collect everything");
        foreach (
            var (program, collected) in good.OrderByDescending(program => program.Collected == all).Take(MaxReported)
        )
            _report?.Invoke($"    {program}  {collected}");
        if (best == 0 && !isSolvable)
            AddProblem($"no program {(isComplete ? "" : "that was tried ")}collects everything: {all}");
        else if (best * Odds > tried)
            AddProblem($"too easy: {best} of {programs} collect everything, which is more than one in {Odds}");
    }

    /// <summary>Runs random programs, the same ones every time, calling back for each that reaches the exit.</summary>
    void TrySample(List<int> open, List<List<Tile>> tiles, Action<Run> reachedExit)
    {
        var random = new Random(1);
        for (var runs = 0; runs < SampleSize; runs++)
        {
            for (var i = 0; i < open.Count; i++)
                Put(open[i], tiles[i][random.Next(tiles[i].Count)]);
            if (PlayProgram() is { End: End.Exit } run)
                reachedExit(run);
        }
    }

    void Put(int slot, Tile tile) => Slot(slot).SetInstruction(tile.Instruction, Math.Max(1, tile.Count), noisy: true);

    /// <summary>
    /// Runs all tile combinations, calling back for each that reaches the exit. False if there are too many.
    /// </summary>
    bool TryAll(List<int> open, List<List<Tile>> tiles, Action<Run> reachedExit)
    {
        var choice = new int[open.Count];
        var changed = 0;
        for (var runs = 0; runs < MaxRuns; runs++)
        {
            for (var i = changed; i < open.Count; i++)
                Put(open[i], tiles[i][choice[i]]);
            var run = PlayProgram();
            if (run.End == End.Exit)
                reachedExit(run);
            // Slots after the one that failed make no difference, so skip their combinations.
            changed = run.End is End.Exit or End.AwayFromExit ? open.Count - 1 : open.FindLastIndex(x => x <= run.Slot);
            while (changed >= 0 && ++choice[changed] == tiles[changed].Count)
                choice[changed--] = 0;
            if (changed < 0)
                return true;
            Array.Clear(choice, changed + 1, open.Count - changed - 1);
        }
        return false;
    }

    /// <summary>Returns the palette tiles that the bar would accept in a column's slot.</summary>
    List<Tile> TilesFor(int x)
    {
        var solution = _bar.GetHelpInstructionForSlot(x);
        return
        [
            .. _palette
                .Object.GetAllInChildren<InstructionBarItem>()
                .Select(static item => new Tile(item.GetInstruction(), item.RepetitionNumber))
                .Where(tile =>
                    tile.Instruction == solution
                    || !InstructionBar.IsLoop(tile.Instruction) && !InstructionBar.IsLoop(solution)
                ),
        ];
    }

    string Location => $"{_difficulty}, section {_engine.CurrentSection + 1}";

    /// <summary>The current program, written as in a level's map file.</summary>
    string Program =>
        string.Concat(
            Enumerable
                .Range(0, _bar.Collumns)
                .Select(x =>
                    (Slot: Slot(x), Word: LevelWords.Format(Slot(x).GetInstructionName(), Slot(x).Repetitions))
                )
                .Select(static tile =>
                    (tile.Slot.SlotActive ? tile.Word.ToUpperInvariant() : tile.Word).PadRight(4) + " "
                )
        );
}
