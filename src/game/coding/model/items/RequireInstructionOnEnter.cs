namespace Zorvane.Core.Items;

/// <summary>Whoever enters its cell must do a certain thing next.</summary>
public sealed class RequireInstructionOnEnter : PlayStateItem
{
    /// <summary>Name of an instruction; "" for none.</summary>
    [LevelEditorVariable]
    public string InstructionRequired = "";
}
