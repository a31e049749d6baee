using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>Draws ropes up from a block, unless it stands on a stack of blocks that can't break or move.</summary>
public sealed class HangingRopes : Drawable
{
    public Sprite? Rope;

    /// <summary>The X of each rope, in cells from the block's origin.</summary>
    public float[] Offsets = [];

    bool _hangs;

    protected override void OnStarted() => _hangs = IsInTheAir(Object);

    /// <summary>Returns true for an item of the grid with anything below it that can break or move, or with nothing.</summary>
    internal static bool IsInTheAir(SceneObject item) =>
        item.GetInParents<GridCell>() is { } cell
        && World.Current.Find<GridManager>() is { } grid
        && Enumerable
            .Range(0, cell.Y)
            .Any(y => grid.GetCell(cell.X, y).Data?.AssetName is not ("Ground" or "Earth" or "Stone"));

    protected override void Draw(DrawContext context)
    {
        if (!_hangs || !Rope.Exists())
            return;
        var size = Rope.Size / LevelArt.CellSize;
        foreach (var x in Offsets)
        {
            var area = Rect.FromMinMax(new Vector2(x - size.X / 2, 0), new Vector2(x + size.X / 2, size.Y));
            context.DrawQuad(Object.LocalToWorld, area, Rope.UvRect, EffectiveColor, Rope.Texture);
        }
    }
}
