using Zorvane.Instructions;

namespace Zorvane.Core;

// Filling the palette and setting up the slots for a section.
public sealed partial class GameEngine
{
    /// <summary>The number of loop-end tiles that the palette has room for.</summary>
    const int MaxLoopCounts = 3;

    /// <summary>Fills the palette: ordinary tiles by descending weight, then loop ends by ascending count.</summary>
    void AssignAvailableInstructions()
    {
        _instructionSelectorBar.ClearInstructions();
        var solution = GetInstructionCountsFor(InstructionManifest.LoopEndInstruction);
        foreach (var name in SortInstructions(_gridManager!.GetAvailableInstructions()))
            if (name != InstructionManifest.LoopEndInstruction || solution.Count == 0)
                _instructionSelectorBar.AddInstruction(name);
        // The solution's counts come first, so that the limit only ever drops wrong counts.
        var counts = solution.Concat(solution.SelectMany(CreateLoopVariantsForDifficulty)).Distinct();
        foreach (var count in counts.Take(MaxLoopCounts).Order())
            _instructionSelectorBar.AddInstructionWithMetaData(InstructionManifest.LoopEndInstruction, count);
    }

    /// <summary>Returns the distinct counts with which the solution uses an instruction in open slots.</summary>
    List<int> GetInstructionCountsFor(string name) =>
        [
            .. _gridManager!
                .GetInstructions()
                .Where(slot => slot.Enabled && slot.Instruction == name)
                .Select(static slot => slot.Count)
                .Distinct(),
        ];

    /// <summary>
    /// Orders instruction names by descending weight, or randomly in a bonus level. Drops unknown names.
    /// </summary>
    List<string> SortInstructions(List<string> names)
    {
        var holder = new SceneObject();
        var known = names
            .Select(name => InstructionManifest.Attach(name, holder))
            .OfType<IInstruction>()
            .OrderByDescending(static instruction => instruction.Weight())
            .Select(static instruction => instruction.Name())
            .ToList();
        if (Progress.IsEasterEggLevel)
            known.Shuffle();
        return known;
    }

    /// <summary>
    /// Returns a loop's correct count plus wrong ones: none on Easy, one on Medium, two on Hard and in bonus levels.
    /// </summary>
    int[] CreateLoopVariantsForDifficulty(int count)
    {
        var length = Progress.IsEasterEggLevel ? 3 : Math.Clamp(_gridManager!.CurrentDifficulty + 1, 1, 3);
        if (count <= 1)
            return [.. Enumerable.Range(1, length)];
        if (length == 1)
            return [count];
        var less = World.Random.Next(1, count);
        if (length == 2)
            return [less, count];
        if (count < 3 || World.Random.Next(10) >= 5)
            return [less, count, World.Random.Next(count + 1, count + 3)];
        // A second count below the correct one, different from the first.
        var other = World.Random.Next(1, count - 1);
        return [less, count, other < less ? other : other + 1];
    }

    void SetInstructionSlotsActive()
    {
        var records = _gridManager!.GetInstructions().Count;
        if (records < _instructionBar.Collumns)
            World.Log.Warning($"Section {CurrentSection}: {records} slot records for {_instructionBar.Collumns} slots");
        _instructionBar.SetActiveStates(
            _gridManager.GetSlotsActiveStates(),
            _gridManager.GetSlotsHelpInstructions(),
            _gridManager.GetSlotsHelpInstructionsCount()
        );
        // On Easy the placing state enables the palette when the ghost reaches an empty slot.
        if (CurrentDifficulty == Difficulty.Easy)
            _instructionSelectorBar.DisableInteraction(visuallyActive: false);
    }
}
