using System.Numerics;
using static Zorvane.Racing.GridGeometry;

namespace Zorvane.Racing;

// The grid's scene objects, and conversions between the screen, the world and cells.
public sealed partial class TrackDesignerGridManager
{
    /// <summary>The gap between the cells and the outline.</summary>
    const float OutlineMargin = 0.02f;

    /// <summary>The depth of the lines, behind all pieces.</summary>
    const float LineDepth = 0.5f;

    Camera _mainCamera = null!;
    Camera _UICamera = null!;

    /// <summary>
    /// Returns the grid for a scene, at whose origin it must lie. The board under it is not included.
    /// </summary>
    public static SceneObject Template() =>
        new("GridManager")
        {
            new TrackDesignerGridManager(),
            TrackDesignerTileDisplay.Template(),
            TrackDesignerObjectiveDisplay.Template(),
            new SceneObject("GridOutline")
            {
                new LineRenderer
                {
                    Width = 0.02f,
                    Color = Color.Hex("#2B1E4A"),
                    Closed = true,
                },
            },
            new SceneObject("GridSegmentLine")
            {
                new LineRenderer { Width = 0.014f, Color = Color.Hex("#1F6A5730") },
            },
        };

    /// <summary>
    /// Builds the cells. The developer's panel is kept only in a development build with no level selected.
    /// </summary>
    public void Setup(TrackDesignerEngine engine)
    {
        _mainCamera = World.FindTagged("MainCamera")!.Require<Camera>();
        _UICamera = World.FindTagged("UICamera")!.Require<Camera>();
        var panel = World.Find<ITrackEditor>();
        if (World.Device.Development && string.IsNullOrEmpty(Selection.SelectedLevel))
            (_editor = panel)?.Setup(this, engine);
        else
            panel?.Object.Destroy();

        DrawLines();
        var master = Object.Require("Tile");
        foreach (var (x, y) in Cells)
        {
            var cell = master.Copy(Object, $"Tile_{x}_{y}");
            cell.Position = Centre(x, y);
            cell.Active = true;
            _tiles[x, y] = cell.Require<TrackDesignerTileDisplay>();
        }
    }

    void DrawLines()
    {
        // The lines leave room for the top row's slabs, which would cover the outline.
        var (margin, top) = (new Vector2(OutlineMargin), Area.Max.Y + SurfaceOffset);
        var (low, high) = (Area.Min - margin, new Vector2(Area.Max.X, top) + margin);
        Draw(Object.Require("GridOutline"), new(low.X, high.Y), high, new(high.X, low.Y), low);
        var segment = Object.Require("GridSegmentLine");
        for (var x = 1; x < MAX_X_TILES; x++)
            Draw(segment.Copy(Object), new(Area.X + x * TILE_WIDTH, top), new(Area.X + x * TILE_WIDTH, Area.Y));
        for (var y = 1; y < MAX_Y_TILES; y++)
            Draw(
                segment.Copy(Object),
                new(Area.X, Area.Y + y * TILE_HEIGHT),
                new(Area.Max.X, Area.Y + y * TILE_HEIGHT)
            );
        segment.Destroy();

        static void Draw(SceneObject line, params Vector2[] points)
        {
            line.Position = new Vector3(0, 0, LineDepth);
            line.Require<LineRenderer>().Points = [.. points.Select(static point => new Vector3(point, LineDepth))];
        }
    }

    /// <summary>Finds the cell under a world position. Returns false, and (-1, -1), if it is off the grid.</summary>
    public bool ConvertWorldPositionToGridPosition(Vector3 position, out int x, out int y)
    {
        (x, y) = CellAt(position) ?? (-1, -1);
        return x >= 0;
    }

    /// <summary>
    /// Finds the cell under a screen position or, for a piece held by its middle, the cell of its anchor. A long road
    /// that is held over the sandbox's next cell begins there.
    /// </summary>
    public bool ConvertScreenPositionToGridPosition(Vector3 position, TrackPieceData? piece, out int x, out int y)
    {
        var point = _mainCamera.ScreenToWorld(position);
        // The middle of a piece of even size lies between cells, to the right of and below its anchor.
        if (piece is not null && piece.GridTilesWidth % 2 == 0)
            point.X -= TILE_WIDTH * piece.GridTilesWidth / 4;
        if (piece is not null && piece.GridTilesHeight % 2 == 0)
            point.Y += TILE_HEIGHT * piece.GridTilesHeight / 4;
        if (!ConvertWorldPositionToGridPosition(point, out x, out y))
            return false;
        if (IsSandbox && piece is not null && _road is { } road && (x, y) == _nextCell)
        {
            var anchor = road.AnchorFor(piece);
            if (Contains(anchor.X, anchor.Y))
                (x, y) = anchor;
        }
        return true;
    }

    /// <summary>Finds a cell's place on the screen. Returns false, and zero, for a cell outside the grid.</summary>
    public bool ConvertGridPositionToScreenPosition(int x, int y, out Vector3 position)
    {
        World.Log.Info($"Getting tile world pos for ({x}/{MAX_X_TILES},{y}/{MAX_Y_TILES})");
        position = Vector3.Zero;
        if (!Contains(x, y))
            return false;
        position = _mainCamera.WorldToScreen(_tiles[x, y].GetPosition());
        World.Log.Info($"WORLD POS: {position}");
        return true;
    }

    /// <summary>Returns the middle of the nearest cell's top, with that cell's highest road level as z.</summary>
    public Vector3 GetNearestTilePosition(Vector3 position)
    {
        var (x, y) = Cells.MinBy(cell => Vector2.Distance(Centre(cell.X, cell.Y).AsVector2(), position.AsVector2()));
        var height = _tiles[x, y].GetHighestPoint();
        World.Log.Info($"Highest point on tile: {height}");
        return _tiles[x, y].GetPosition() with { Z = height };
    }

    /// <summary>Returns the grid's size on the screen.</summary>
    public Vector2 GetGridSize() => OnScreen(Area.Max) - OnScreen(Area.Min);

    public Vector2 GetScreenCenterPoint() => OnScreen(Area.Center);

    Vector2 OnScreen(Vector2 point) => _mainCamera.WorldToScreen(new Vector3(point, 0)).AsVector2();
}
