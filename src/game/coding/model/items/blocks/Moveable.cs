namespace Zorvane.Core.Items;

/// <summary>Has no behaviour. It exists because older levels contain it, with these fields.</summary>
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
