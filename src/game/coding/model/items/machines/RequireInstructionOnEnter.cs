namespace Zorvane.Core.Items;

/// <summary>Whoever enters its cell must do a certain thing next. Only who makes the level sees it.</summary>
public sealed partial class RequireInstructionOnEnter : PlayStateItem
{
    /// <summary>Name of an instruction; "" for none.</summary>
    [LevelEditorVariable]
    public string InstructionRequired = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Object.Find("Object") is { } icon)
            icon.Active = GridManager.IsInEditor;
    }
}
