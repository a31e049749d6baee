using System.Numerics;

namespace Zorvane;

/// <summary>Sprites, materials and sorting orders for item templates. One local unit of an item is one cell.</summary>
public static class LevelArt
{
    /// <summary>Size of a cell in UI units, which is the scale that the sprites are drawn for.</summary>
    public const float CellSize = 54;

    // Sorting orders, from back to front. Heroes are drawn in front of all of these.
    public const int GroundOrder = -30;
    public const int ItemOrder = -20;
    public const int TreasureOrder = -10;

    const int CoinLayers = 6;

    /// <summary>Thickness of a coin, in cells.</summary>
    const float CoinThickness = 0.17f;

    public static Sprite? Sprite(string name, string bundle = Core.GridManager.SharedBundle, string atlas = "world") =>
        GameService.Resources.Load<Atlas>(bundle, atlas)?.Find(name);

    /// <summary>Creates an object that shows a sprite, scaled for a parent in which one unit is one cell.</summary>
    public static SceneObject SpriteObject(
        string name,
        string sprite,
        Vector3 at = default,
        int order = 0,
        Material? material = null
    ) => SpriteObject(name, Sprite(sprite), at, order, material);

    /// <inheritdoc cref="SpriteObject(string, string, Vector3, int, Material)"/>
    public static SceneObject SpriteObject(
        string name,
        Sprite? sprite,
        Vector3 at = default,
        int order = 0,
        Material? material = null
    ) =>
        new(name, at, scale: 1 / CellSize)
        {
            new SpriteRenderer
            {
                Sprite = sprite,
                SortingOrder = order,
                Material = material,
            },
        };

    /// <summary>
    /// Creates a coin-like stack of sprites for an object that spins about the Y axis: the face on both sides, and edge
    /// layers between them.
    /// </summary>
    public static SceneObject Coin(string name, string sprite, string edge, int order)
    {
        var coin = new SceneObject(name);
        for (var layer = 0; layer <= CoinLayers; layer++)
        {
            var at = new Vector3(0, 0, ((float)layer / CoinLayers - 0.5f) * CoinThickness);
            coin.Add(SpriteObject("layer", layer is 0 or CoinLayers ? sprite : edge, at, order));
        }
        return coin;
    }

    /// <summary>
    /// Creates an animator that plays <paramref name="clip"/> once when the trigger of that name is set. Otherwise it
    /// plays the clip "Rest", if there is one.
    /// </summary>
    public static Animator OneShotAnimator(string clip, params AnimationClip[] clips) =>
        new()
        {
            Graph = new AnimationGraph(
                new AnimationState("Rest"),
                new AnimationState(clip, new AnimationTransition("Rest", AtEnd: true))
            )
            {
                AnyStateTransitions = [new AnimationTransition(clip, When: clip, Blend: 0)],
            },
            Clips = [.. clips],
        };

    /// <summary>Creates a material that reveals a sprite up to the level that <c>FillLevel</c> sets on it.</summary>
    public static Material FillMaterial(string sprite) => FillMaterial(Sprite(sprite), fromTop: false);

    /// <inheritdoc cref="FillMaterial(string)"/>
    public static Material FillMaterial(Sprite? sprite, bool fromTop)
    {
        var material = new Material { Shader = Shader("fill") };
        var region = sprite?.UvRect ?? default;
        var (start, height) = fromTop ? (region.Y + region.Height, -region.Height) : (region.Y, region.Height);
        material.Set("region", new Vector4(region.X, start, region.Width, height));
        return material;
    }

    public static Texture? Texture(string name) =>
        GameService.Resources.Load<Texture>(Core.GridManager.SharedBundle, name);

    public static Shader? Shader(string name) =>
        GameService.Resources.Load<Shader>(Core.GridManager.SharedBundle, name);
}
