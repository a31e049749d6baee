using System.Numerics;

namespace Zorvane;

/// <summary>The pictures of what stands in levels. One unit of an item is one cell.</summary>
public static class LevelArt
{
    /// <summary>Interface units in a cell, as the pictures are drawn.</summary>
    public const float Cell = 54;

    // What is drawn over what. Heroes come before all of it.
    public const int Ground = -30;
    public const int Things = -20;
    public const int Treasures = -10;

    const int CoinLayers = 6;

    /// <summary>In cells.</summary>
    const float CoinThickness = 0.12f;

    public static Sprite? Sprite(string name, string bundle = Core.GridManager.SharedBundle, string atlas = "world") =>
        GameService.Resources.Load<Atlas>(bundle, atlas)?.Find(name);

    /// <summary>An object that shows a picture, in its place and size for an item as large as a cell.</summary>
    public static SceneObject Picture(
        string name,
        string sprite,
        Vector3 at = default,
        int order = 0,
        Material? material = null
    ) => Picture(name, Sprite(sprite), at, order, material);

    /// <inheritdoc cref="Picture(string, string, Vector3, int, Material)"/>
    public static SceneObject Picture(
        string name,
        Sprite? sprite,
        Vector3 at = default,
        int order = 0,
        Material? material = null
    ) =>
        new(name, at, scale: 1 / Cell)
        {
            new SpriteRenderer
            {
                Sprite = sprite,
                SortingOrder = order,
                Material = material,
            },
        };

    /// <summary>As thick as a coin, for what turns about its upright axis: a picture on both sides, and its edge between.</summary>
    public static SceneObject Coin(string name, string sprite, string edge, int order)
    {
        var coin = new SceneObject(name);
        for (var layer = 0; layer <= CoinLayers; layer++)
        {
            var at = new Vector3(0, 0, ((float)layer / CoinLayers - 0.5f) * CoinThickness);
            coin.Add(Picture("layer", layer is 0 or CoinLayers ? sprite : edge, at, order));
        }
        return coin;
    }

    /// <summary>Plays a clip once when it is told its name, and otherwise the one called "Rest", if any.</summary>
    public static Animator Answering(string clip, params AnimationClip[] clips) =>
        new()
        {
            Graph = new AnimationGraph(
                new AnimationState("Rest"),
                new AnimationState(clip, new AnimationChange("Rest", AtEnd: true))
            )
            {
                Always = [new AnimationChange(clip, When: clip, Blend: 0)],
            },
            Clips = [.. clips],
        };

    /// <summary>For a picture that shows how full something is, by the value that items set for this.</summary>
    public static Material Filling(string sprite)
    {
        var material = new Material { Shader = Shader("fill") };
        var region = Sprite(sprite)?.TexturePlace ?? default;
        material.Set("region", new Vector4(region.X, region.Y, region.Width, region.Height));
        return material;
    }

    public static Texture? Texture(string name) =>
        GameService.Resources.Load<Texture>(Core.GridManager.SharedBundle, name);

    public static Shader? Shader(string name) =>
        GameService.Resources.Load<Shader>(Core.GridManager.SharedBundle, name);
}
