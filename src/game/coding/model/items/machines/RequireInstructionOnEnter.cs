namespace Zorvane.Core.Items;

/// <summary>
/// A marker that requires a specific next instruction from the actor that enters its cell. It is visible only in the
/// editor.
/// </summary>
public sealed partial class RequireInstructionOnEnter : PlayStateItem
{
    /// <summary>Name of the required instruction; "" for none.</summary>
    [LevelEditorVariable]
    public string InstructionRequired = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Object.Find("Object") is { } icon)
            icon.Active = GridManager.IsInEditor;
    }
}
