using Zorvane.Core;

namespace Zorvane;

/// <summary>Shows one of several pictures: neighbours differ, and a level looks the same each time.</summary>
public sealed class PictureByPlace : Component
{
    public Sprite?[] Pictures = [];

    protected override void OnCreated()
    {
        if (Object.GetAbove<GridCell>() is { } cell)
            Object.Get<SpriteRenderer>()!.Sprite = Pictures[
                (cell.X + cell.X / Pictures.Length + cell.Y) % Pictures.Length
            ];
    }
}
