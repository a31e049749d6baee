using System.Numerics;

namespace Zorvane.Racing;

public sealed partial class TrackDesignerTileDisplay
{
    const string Bundle = "trackdesigner";
    const string Atlas = "grid";

    internal static SceneObject Template()
    {
        // The slab lies behind the rest, so that it doesn't cover what a neighbour in its row overhangs.
        SceneObject[] layers = [Layer("Base", z: 0.3f), Layer("Layer1", z: 0.1f), Layer("Layer2", z: 0)];
        var hover = Mark("HoverSprite", "cell_hover", Color.Clear);
        var warning = Mark("HighlightSprite", "cell_warning", new Color(1, 0, 0, 0));
        var next = Mark("HighlightNextSprite", "cell_next", Color.Clear);
        // A steady rim, so that the cell stays marked between pulses.
        var rim = Mark("Rim", "cell_next_rim", Color.White);
        (rim.Active, rim.LocalScale) = (true, Vector3.One);
        next.Add(rim);
        var flag = Mark("EndFlag", "end_flag", Color.White);
        return new SceneObject("Tile", at: GridGeometry.MasterCell, active: false)
        {
            new TrackDesignerTileDisplay
            {
                _spriteLayers = Array.ConvertAll(layers, static layer => layer.Require<AtlasedSprite>()),
                _hoverSprite = hover.Require<SpriteRenderer>(),
                _highlightSprite = warning.Require<SpriteRenderer>(),
                _highlightNextSprite = next.Require<SpriteRenderer>(),
                _endFlag = flag.Require<SpriteRenderer>(),
            },
            new SceneObject("Tile") { layers[0], layers[1], layers[2] },
            new SceneObject("Hover", at: new(0, GridGeometry.SurfaceOffset, -0.3f)) { hover },
            new SceneObject("Highlight", at: new(0, GridGeometry.SurfaceOffset, -0.2f)) { warning, next },
            flag,
        };
    }

    /// <summary>Returns a hidden sprite, scaled to the grid's world units, whose picture is set later.</summary>
    internal static SceneObject Layer(string name, float z) =>
        Scaled(name, z, new SpriteRenderer(), new AtlasedSprite { DelayedRegister = true });

    static SceneObject Mark(string name, string sprite, Color color) =>
        Scaled(
            name,
            z: 0,
            new SpriteRenderer { Color = color },
            new AtlasedSprite
            {
                SpriteName = sprite,
                AtlasName = Atlas,
                AssetBundleName = Bundle,
            }
        );

    static SceneObject Scaled(string name, float z, SpriteRenderer renderer, AtlasedSprite sprite)
    {
        var scaled = new SceneObject(name, at: new(0, 0, z), active: false) { renderer, sprite };
        scaled.LocalScale = new Vector3(GridGeometry.TILE_WIDTH / SpriteUnitsPerCell);
        return scaled;
    }
}
