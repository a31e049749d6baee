using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The wooden tray under the grid, the landscape around it, and the effects of a piece that lands.</summary>
public sealed class DesignerBoard : Component
{
    const int LandOrder = -20;
    const int TrayOrder = -5;

    /// <summary>A world's colours from far to near, and its scenery from tall to small, as its piece set names it.</summary>
    sealed record Look(string Far, string Middle, string Near, params string[] Scenery);

    static readonly Look _meadow = new("#B4E596", "#7CCF6A", "#2A5958", "Orchard", "Blossom", "Ferns");
    static readonly Look _harbour = new("#A9E8F2", "#5DCDE6", "#1F5F8F", "Sailboat", "SeaRocks", "Buoy");
    static readonly Look _snow = new("#F3F2FF", "#CFD0F6", "#4B4A8F", "Firs", "LanternTree", "Crystals");

    /// <summary>Where the scenery stands. Some of it shows only on wide screens, and some only on tall ones.</summary>
    static readonly (int Kind, float X, float Y, float Scale)[] _scenery =
    [
        (0, 3.19f, 0.45f, 1.55f),
        (2, 3.2f, -0.3f, 1.2f),
        (1, -3.19f, 0.5f, 1.45f),
        (0, -3.85f, 0.55f, 1.6f),
        (2, -4.05f, -0.15f, 1.2f),
        (1, 3.9f, 0.5f, 1.6f),
        (2, 4, -0.25f, 1.1f),
        (0, -1.9f, 1.93f, 0.75f),
        (2, -0.9f, 1.95f, 0.75f),
        (1, 0.5f, 1.94f, 0.75f),
        (0, 1.9f, 1.93f, 0.7f),
    ];

    static readonly (string Sprite, float X, float Y, float Tilt, float Scale)[] _plants =
    [
        ("NearBlade", 3.48f, -2.2f, 8, 0.72f),
        ("NearFern", 3.1f, -1.7f, -4, 0.62f),
        ("NearLeaf", 2.87f, -2.2f, 12, 0.6f),
        ("NearBlade", -3.5f, -2.25f, -6, 0.6f),
        ("NearFern", -3.15f, -2, 6, 0.6f),
        ("NearLeaf", -2.85f, -2.25f, -12, 0.55f),
        ("NearLeaf", 4.1f, -2.1f, -10, 0.7f),
        ("NearLeaf", -4.1f, -2.1f, 14, 0.7f),
        ("NearLeaf", -1.6f, -2.75f, 20, 0.7f),
        ("NearFern", -0.4f, -2.75f, -10, 0.7f),
        ("NearLeaf", 1.3f, -2.75f, -24, 0.7f),
    ];

    [Authored]
    ParticleEmitter _dust = null!;

    [Authored]
    BaseVFX _sparkle = null!;

    SceneObject? _landscape;

    internal static SceneObject Template()
    {
        var (area, board) = (GridGeometry.Area, new DesignerBoard());
        board._dust = LevelEffects.Particles(
            new ParticleEffect
            {
                Duration = 0.1f,
                Bursts = [new Burst(0.05f, 10)],
                Shape = EmitterShape.Circle(0.5f),
                Speed = new FloatRange(1.4f, 2.2f),
                Drag = 0.98f,
                Lifetime = new FloatRange(0.3f, 0.45f),
                Size = new FloatRange(0.2f, 0.34f),
                SizeOverLifetime = [0.6f, 1, 0.8f, 0],
            },
            "Puff"
        );
        board._dust.PlayOnEnable = false;
        var (x, y) = (area.Center.X, area.Center.Y);
        var gaps = new SceneObject("Gaps");
        for (var row = 0; row < GridGeometry.MAX_Y_TILES; row++)
            gaps.Add(DesignerArt.Sprite("Row", "board_gaps", TrayOrder + 1, x, GridGeometry.Centre(0, row).Y));
        // Like the top row's pieces, the lawn reaches above the cells.
        const float rise = GridGeometry.SurfaceOffset;
        var size = area.Size + new Vector2(0.04f, 0.04f + rise);
        var lawn = DesignerArt.Sprite("Lawn", "board_lawn", TrayOrder + 1, x, y + rise / 2, size);
        return new SceneObject("Board")
        {
            board,
            gaps,
            DesignerArt.Sprite("Tray", "tray", TrayOrder, x, y),
            lawn,
            new SceneObject("Effects", scale: GridGeometry.TILE_WIDTH)
            {
                new SceneObject("Dust") { board._dust },
                LevelEffects.CollectionBurst().Bind(out board._sparkle),
            },
        };
    }

    /// <summary>Dresses the board for the world of a track's start piece.</summary>
    public void Show(TrackDesignerGridManager grid)
    {
        // A pack's level covers the board except for its gaps, which have to stand out.
        var isSandbox = GameService.Data.ZVData.Racing.CurrentMode == RacingEngineMode.Sandbox;
        (Object.Require("Lawn").Active, Object.Require("Gaps").Active) = (isSandbox, !isSandbox);
        var start = grid.FindStartTile(out var column, out var row) ? grid.GetDataFromTile(column, row) : null;
        var (look, bundle, atlas) = start?.AssetBundle switch
        {
            "racing_track_harbour" => (_harbour, start.AssetBundle, start.AtlasName),
            "racing_track_snow" => (_snow, start.AssetBundle, start.AtlasName),
            _ => (_meadow, "racing_track_meadow", "meadowPieces"),
        };
        World.FindTagged("MainCamera")!.Require<Camera>().Background = Color.Hex(look.Far);
        _landscape?.Destroy();
        _landscape = new SceneObject("Landscape")
        {
            Tinted(DesignerArt.Sprite("Hills", "hills", LandOrder, 0, 0.7f, new Vector2(10, 2.6f)), look.Middle),
            Tinted(
                DesignerArt.Sprite("Bank", "hills", LandOrder + 2, 0.4f, -0.65f, new Vector2(10.6f, 2.8f)),
                look.Near
            ),
        };
        foreach (var (i, (kind, x, y, scale)) in _scenery.Index())
            _landscape.Add(Standing(look.Scenery[kind], atlas, bundle, LandOrder + 1, new(x, y, y), 0, scale, i));
        // No leaves grow in the snow, so dark trees stand in their places.
        foreach (var (i, (sprite, x, y, tilt, scale)) in _plants.Index())
            _landscape.Add(
                look == _snow
                    ? Tinted(
                        Standing(look.Scenery[0], atlas, bundle, LandOrder + 3, new(x, y, y), 0, 4 * scale, i),
                        "#8484D0"
                    )
                    : Standing(sprite, "world", "shared", LandOrder + 3, new(x, y, 0), tilt, scale, i)
            );
        Object.Add(_landscape);
    }

    static SceneObject Standing(
        string sprite,
        string atlas,
        string bundle,
        int order,
        Vector3 position,
        float tilt,
        float scale,
        int index
    ) =>
        new(sprite, at: position, angle: tilt, scale: scale * DesignerArt.Unit)
        {
            new SpriteRenderer { SortingOrder = order },
            new AtlasedSprite
            {
                SpriteName = sprite,
                AtlasName = atlas,
                AssetBundleName = bundle,
            },
            new Swaying
            {
                Rock = 1.5f,
                Seconds = 4,
                Phase = index * 0.37f,
            },
        };

    static SceneObject Tinted(SceneObject sprite, string color)
    {
        sprite.Require<SpriteRenderer>().Color = Color.Hex(color);
        return sprite;
    }

    public void RaiseDust(int x, int y)
    {
        _dust.Object.Position = GridGeometry.Surface(x, y);
        _dust.Play();
    }

    /// <summary>Celebrates a piece that lies where it belongs.</summary>
    public void Sparkle(int x, int y)
    {
        _sparkle.Stop();
        _sparkle.Object.Position = GridGeometry.Surface(x, y);
        _sparkle.Play();
    }
}
