using Zorvane.UI;

namespace Zorvane.Core;

// All that a child could try.
sealed partial class LevelTrial
{
    /// <summary>More than these would take too long.</summary>
    const int MostRuns = 5000;

    /// <summary>So many of those that lead to the exit are told.</summary>
    const int MostTold = 12;

    /// <param name="Count">0 for all but the ends of loops.</param>
    readonly record struct Tile(string Instruction, int Count);

    /// <summary>
    /// Plays every program that can be laid with the tiles of the palette. One has to take all that there is, and on Hard
    /// most must not, or there would be nothing to think about.
    /// </summary>
    void CheckPrograms(List<int> open, Treasures all)
    {
        var tiles = open.ConvertAll(TilesFor);
        var count = tiles.Aggregate(1L, static (count, choice) => count * choice.Count);
        var good = new List<(string Program, Treasures Collected)>();
        if (!TryAll(open, tiles, (run) => good.Add((Program, run.Collected))))
        {
            _tell?.Invoke($"{Place}: {count} programs are too many to try");
            return;
        }
        var best = good.Count(program => program.Collected == all);
        _tell?.Invoke($"{Place}: {good.Count} of {count} programs lead to the exit, {best} of them with everything");
        foreach (var (program, collected) in good.OrderByDescending(program => program.Collected == all).Take(MostTold))
            _tell?.Invoke($"    {program}  {collected}");
        if (best == 0)
            Complain($"no program takes all that there is: {all}");
        else if (_difficulty == Difficulty.Hard && best * 2 > count)
            Complain($"there is little to think about: {best} of {count} programs take everything");
    }

    /// <summary>False when there are too many.</summary>
    bool TryAll(List<int> open, List<List<Tile>> tiles, Action<Run> reachedExit)
    {
        var choice = new int[open.Count];
        var changed = 0;
        for (var runs = 0; runs < MostRuns; runs++)
        {
            for (var i = changed; i < open.Count; i++)
                Slot(open[i])
                    .SetInstruction(
                        tiles[i][choice[i]].Instruction,
                        Math.Max(1, tiles[i][choice[i]].Count),
                        noisy: true
                    );
            var run = PlayProgram();
            if (run.End == End.Exit)
                reachedExit(run);
            // Whatever lies behind the slot in which it failed would make no difference.
            changed = run.End is End.Exit or End.AwayFromExit ? open.Count - 1 : open.FindLastIndex(x => x <= run.Slot);
            while (changed >= 0 && ++choice[changed] == tiles[changed].Count)
                choice[changed--] = 0;
            if (changed < 0)
                return true;
            Array.Clear(choice, changed + 1, open.Count - changed - 1);
        }
        return false;
    }

    /// <summary>What the bar would let the child lay there.</summary>
    List<Tile> TilesFor(int x)
    {
        var solution = _bar.GetHelpInstructionForSlot(x);
        return
        [
            .. _palette
                .Object.GetAllBelow<InstructionBarItem>()
                .Select(static item => new Tile(item.GetInstruction(), item.RepetitionNumber))
                .Where(tile =>
                    tile.Instruction == solution
                    || !InstructionBar.IsLoop(tile.Instruction) && !InstructionBar.IsLoop(solution)
                ),
        ];
    }

    string Place => $"{_difficulty}, section {_engine.CurrentSection + 1}";

    /// <summary>As it would stand below the map.</summary>
    string Program =>
        string.Concat(
            Enumerable
                .Range(0, _bar.Collumns)
                .Select(x => (Slot: Slot(x), Word: LevelWords.Write(Slot(x).GetInstructionName(), Slot(x).Repetitions)))
                .Select(static tile => (tile.Slot.SlotActive ? tile.Word.ToUpperInvariant() : tile.Word).PadRight(5))
        );
}
