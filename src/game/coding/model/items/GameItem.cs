namespace Zorvane.Core.Items;

/// <summary>On what a level places: turns it by chance or towards the camera, and lets it cover several cells.</summary>
public sealed class GameItem : Component
{
    [LevelEditorVariable]
    public bool RandomlyRotate;

    [LevelEditorVariable]
    public bool SnapRotationsTo90Degrees;

    [LevelEditorVariable]
    public bool RotateTopDown;

    [LevelEditorVariable]
    public bool Billboard;
}
