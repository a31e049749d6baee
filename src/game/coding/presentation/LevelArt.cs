using System.Numerics;

namespace Zorvane;

/// <summary>The pictures of what stands in levels. One unit of an item is one cell.</summary>
public static class LevelArt
{
    /// <summary>Interface units in a cell, as the pictures are drawn.</summary>
    const float Cell = 54;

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
