using Zorvane.Core;

namespace Zorvane;

/// <summary>
/// Picks one of several sprites by the cell's coordinates, so that neighbours differ and a level always looks the same.
/// </summary>
public sealed class PictureByPlace : Component
{
    public Sprite?[] Pictures = [];

    protected override void OnCreated()
    {
        if (Object.GetAbove<GridCell>() is { } cell)
            Object.Require<SpriteRenderer>().Sprite = Pictures[
                (cell.X + cell.X / Pictures.Length + cell.Y) % Pictures.Length
            ];
    }
}
