using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The icon that shows on the designer's grid where the race has an objective.</summary>
public sealed class TrackDesignerObjectiveDisplay : Component
{
    const float HopHeight = GridGeometry.TILE_HEIGHT * 0.45f;

    static readonly Motion _hop = new(0.2f) { Loops = 2, PingPong = true };

    [Authored]
    AtlasedSprite _baseTileSprite = null!;

    [NotAuthored]
    public (int X, int Y) Cell { get; set; }

    internal static SceneObject Template()
    {
        var icon = TrackDesignerTileDisplay.Layer("Icon", z: 0);
        return new SceneObject("Objective")
        {
            new TrackDesignerObjectiveDisplay { _baseTileSprite = icon.Require<AtlasedSprite>() },
            icon,
        };
    }

    /// <param name="height">The road's height level, which decides whether the test car passes in front.</param>
    public void Load(string sprite, string atlasName, string assetBundle, float height)
    {
        _baseTileSprite.Object.Active = true;
        _baseTileSprite.SetSprite(sprite, atlasName, assetBundle);
        _baseTileSprite.Object.Require<SpriteRenderer>().SortingOrder = (int)MathF.Round(height) * 2 + 1;
    }

    /// <summary>Answers the test car that drives through it.</summary>
    public void Hop()
    {
        var icon = _baseTileSprite.Object;
        if (!icon.Active)
            return;
        World.Tweens.Stop(icon);
        World.Tweens.Stop(Object);
        (icon.LocalPosition, Object.LocalScale) = (Vector3.Zero, Vector3.One);
        icon.MoveLocalYTo(HopHeight, _hop);
        Object.ScaleTo(1.25f, _hop);
        Services.Sound.UIChannel.Play(Sounds.Pop, volume: 0.4f);
    }

    public void Clear() => _baseTileSprite.Object.Active = false;
}
