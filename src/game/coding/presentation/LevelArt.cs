using System.Numerics;

namespace Zorvane;

/// <summary>The pictures of what stands in levels. One unit of an item is one cell.</summary>
public static class LevelArt
{
    /// <summary>Interface units in a cell, as the pictures are drawn.</summary>
    public const float Cell = 54;

    // What is drawn over what; heroes are at 0.
    public const int Hollows = -40;
    public const int Ground = -30;
    public const int Things = -20;
    public const int Treasures = -10;

    public static Sprite? Sprite(string name, string bundle = Core.GridManager.SharedBundle, string atlas = "world") =>
        GameService.Resources.Load<Atlas>(bundle, atlas)?.Find(name);

    /// <summary>An object that shows a picture, in its place and size for an item as large as a cell.</summary>
    public static SceneObject Picture(string name, string sprite, Vector3 at = default, int order = 0) =>
        Picture(name, Sprite(sprite), at, order);

    /// <inheritdoc cref="Picture(string, string, Vector3, int)"/>
    public static SceneObject Picture(string name, Sprite? sprite, Vector3 at = default, int order = 0) =>
        new(name, at, scale: 1 / Cell)
        {
            new SpriteRenderer { Sprite = sprite, SortingOrder = order },
        };
}
