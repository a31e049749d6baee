namespace Zorvane.Racing;

/// <summary>The icon that shows on the designer's grid where the race has an objective.</summary>
public sealed class TrackDesignerObjectiveDisplay : Component
{
    [Authored]
    AtlasedSprite _baseTileSprite = null!;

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

    public void Clear() => _baseTileSprite.Object.Active = false;
}
