using Zorvane.Core;

namespace Zorvane;

/// <summary>
/// Picks one of several sprites by the cell's coordinates, so that neighbours differ and a level always looks the same.
/// </summary>
public sealed class SpriteByCell : Component
{
    public Sprite?[] Sprites = [];

    protected override void OnCreated()
    {
        if (Object.GetInParents<GridCell>() is { } cell)
            Object.Require<SpriteRenderer>().Sprite = Sprites[
                (cell.X + cell.X / Sprites.Length + cell.Y) % Sprites.Length
            ];
    }
}
