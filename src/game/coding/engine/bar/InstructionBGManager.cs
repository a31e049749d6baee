using Zorvane.Core;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// Decides on the shape and the sign of each tile. On Easy each instruction has a shape of its own, and the slot that
/// wants it has the same, as in a sorting box.
/// </summary>
public sealed class InstructionBGManager : Component
{
    public const string DEFAULT_SPRITE_SHAPE = "square";
    public const string LOOP_END = "loop_end";
    public const string LOOP_START = "loop_start";

    /// <summary>The shapes to hand out. One comes again only when all have been used.</summary>
    public List<string> IconBGs = ["circle", "flower", "hexagon", "shield", "leaf"];

    readonly List<string> _unusedBGs = [];
    readonly Dictionary<string, string> _iconBGForInstruction = [];
    GridManager _gridManager = null!;
    InstructionOverrideMap _instructionMap = new();

    public void Setup(GridManager gridManager)
    {
        _gridManager = gridManager;
        _instructionMap =
            GameService.Resources.Load<InstructionOverrideMap>(InstructionArt.Bundle, "InstructionMap") ?? new();
    }

    /// <summary>The name of its shape.</summary>
    public string GetInstructionBG(string instruction)
    {
        if (InstructionBar.IsLoop(instruction))
            return instruction == InstructionManifest.LoopEndInstruction ? LOOP_END : LOOP_START;
        if (
            instruction == InstructionManifest.DefaultInstruction
            || GameService.Data.ZVData.SelectedDifficulty != Difficulty.Easy
            || GridManager.IsInEditor
        )
            return DEFAULT_SPRITE_SHAPE;
        if (_iconBGForInstruction.TryGetValue(instruction, out var shape))
            return shape;
        if (_unusedBGs.Count == 0)
            _unusedBGs.AddRange(IconBGs);
        shape = _iconBGForInstruction[instruction] = _unusedBGs.Random();
        _unusedBGs.Remove(shape);
        return shape;
    }

    /// <summary>The name of its sign. To the child the start of a loop is a step forward.</summary>
    public string GetInstructionIcon(string instruction) =>
        instruction == InstructionManifest.LoopStartInstruction && !GridManager.IsInEditor
            ? InstructionManifest.ForwardInstruction
            : _instructionMap.Override(instruction, _gridManager.CurrentCharacter ?? "");

    /// <summary>From a slot's middle up to that of its column.</summary>
    public float GetPositionOfGridHighlight() => _gridManager.IsSideOn() ? 145.2f : 134.3f;
}
