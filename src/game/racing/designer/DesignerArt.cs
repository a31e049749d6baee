using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Builds objects that show the sprites of the designer's own atlas.</summary>
static class DesignerArt
{
    /// <summary>The world size of a UI unit, in which sprites are measured.</summary>
    public const float Unit = GridGeometry.TILE_WIDTH / TrackDesignerTileDisplay.SpriteUnitsPerCell;

    const string Bundle = "trackdesigner";
    const string Atlas = "screen";

    /// <summary>Builds a sprite for the grid's world.</summary>
    /// <param name="size">The size in world units to which it is stretched; null for its own.</param>
    public static SceneObject Sprite(
        string name,
        string sprite,
        int order,
        float x = 0,
        float y = 0,
        Vector2? size = null
    ) =>
        new(name, at: new Vector3(x, y, 0), scale: Unit)
        {
            new SpriteRenderer { SortingOrder = order, Size = size / Unit },
            new AtlasedSprite
            {
                SpriteName = sprite,
                AtlasName = Atlas,
                AssetBundleName = Bundle,
            },
        };

    /// <summary>Builds an image for a canvas, stretched to its rectangle.</summary>
    public static SceneObject Image(string name, UiRect rect, string sprite, bool blocksPointers = false) =>
        new(name)
        {
            rect,
            new AtlasedImage
            {
                SpriteName = sprite,
                AtlasName = Atlas,
                AssetBundleName = Bundle,
                NativeSize = false,
                BlocksPointers = blocksPointers,
            },
        };
}
