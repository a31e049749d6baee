using Zorvane.Core;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// Chooses each tile's background shape and icon. On Easy every instruction has its own shape, and an empty slot shows
/// the shape of the tile that it expects, like a shape sorter.
/// </summary>
public sealed class InstructionBGManager : Component
{
    public const string DEFAULT_SPRITE_SHAPE = "square";
    public const string LOOP_END = "loop_end";
    public const string LOOP_START = "loop_start";

    /// <summary>The shapes that instructions get on Easy. A shape repeats only after all have been used.</summary>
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

    /// <summary>Returns the name of an instruction's background shape.</summary>
    public string GetInstructionBG(string instruction)
    {
        if (InstructionBar.IsLoop(instruction))
            return instruction == InstructionManifest.LoopEndInstruction ? LOOP_END : LOOP_START;
        if (
            instruction == InstructionManifest.DefaultInstruction
            || GameService.Data.ZVData.PlayedDifficulty != Difficulty.Easy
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

    /// <summary>
    /// Returns the name of an instruction's icon. Outside the editor, a loop start shows the Forward icon.
    /// </summary>
    public string GetInstructionIcon(string instruction) =>
        instruction == InstructionManifest.LoopStartInstruction && !GridManager.IsInEditor
            ? InstructionManifest.ForwardInstruction
            : _instructionMap.Override(instruction, _gridManager.CurrentCharacter ?? "");

    /// <summary>Returns the vertical offset from a slot's centre to the centre of its column highlight.</summary>
    public float GetPositionOfGridHighlight() => _gridManager.IsSideOn() ? 145.2f : 134.3f;
}
