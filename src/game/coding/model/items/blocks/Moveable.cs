namespace Zorvane.Core.Items;

/// <summary>Does nothing; older levels hold it, with these values.</summary>
public sealed class Moveable : PlayStateItem
{
    [LevelEditorVariable]
    public float Speed;

    [LevelEditorVariable]
    public int IntExample;

    [LevelEditorVariable]
    public int Int2Example;

    [LevelEditorVariable]
    public bool BoolExample;
}
