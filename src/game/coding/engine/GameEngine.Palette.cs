using Zorvane.Instructions;

namespace Zorvane.Core;

// What the child gets to choose from, and what belongs into the slots.
public sealed partial class GameEngine
{
    /// <summary>As many ends of loops as the palette has room for.</summary>
    const int MaxLoopCounts = 3;

    /// <summary>Fills the palette: plain tiles by weight, then an end of a loop for each count, small ones first.</summary>
    void AssignAvailableInstructions()
    {
        _instructionSelectorBar.ClearInstructions();
        var solution = GetInstructionCountsFor(InstructionManifest.LoopEndInstruction);
        foreach (var name in SortInstructions(_gridManager!.GetAvailableInstructions()))
            if (name != InstructionManifest.LoopEndInstruction || solution.Count == 0)
                _instructionSelectorBar.AddInstruction(name);
        // Those that the solution needs come first, so that they are never the ones too many.
        var counts = solution.Concat(solution.SelectMany(CreateLoopVariantsForDifficulty)).Distinct();
        foreach (var count in counts.Take(MaxLoopCounts).Order())
            _instructionSelectorBar.AddInstructionWithMetaData(InstructionManifest.LoopEndInstruction, count);
    }

    /// <summary>Different ones only, of the slots that the child fills.</summary>
    List<int> GetInstructionCountsFor(string name) =>
        [
            .. _gridManager!
                .GetInstructions()
                .Where(slot => slot.Enabled && slot.Instruction == name)
                .Select(static slot => slot.Count)
                .Distinct(),
        ];

    /// <summary>Heavy ones first; in the level of an egg by chance. Names that nobody knows are left out.</summary>
    List<string> SortInstructions(List<string> names)
    {
        var shelf = new SceneObject();
        var known = names
            .Select(name => InstructionManifest.Attach(name, shelf))
            .OfType<IInstruction>()
            .OrderByDescending(static instruction => instruction.Weight())
            .Select(static instruction => instruction.Name())
            .ToList();
        if (Progress.IsEasterEggLevel)
            known.Shuffle();
        return known;
    }

    /// <summary>The right count of a loop among wrong ones; on Easy alone.</summary>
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
        // Another one below it.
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
        // The way is shown slot by slot, and opens it then.
        if (CurrentDifficulty == Difficulty.Easy)
            _instructionSelectorBar.DisableInteraction(visuallyActive: false);
    }
}
