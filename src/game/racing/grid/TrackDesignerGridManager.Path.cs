using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Reports a road that breaks off.</summary>
/// <param name="failedWithoutInstruction">True if a piece is missing, false if one is wrong.</param>
public delegate void PathFailedHandler(
    List<RacingTrackPathItem> path,
    RacingTrackPathItem tileFailedOn,
    bool failedWithoutInstruction
);

// The path check, and the smoothed path.
public sealed partial class TrackDesignerGridManager
{
    /// <summary>
    /// The road to the cell that needs the next piece, as of the last check. In the sandbox it lacks the pieces that
    /// have led it into a dead end.
    /// </summary>
    PathCheck? _road;
    TrackSpline? _spline;

    /// <summary>The path as of the last check or load.</summary>
    public List<RacingTrackPathItem> GeneratedPath { get; private set; } = [];

    /// <summary>True if a road without a finish is long enough to be driven.</summary>
    public bool IsLongEnough => PathCheck.IsLongEnoughToDrive(GeneratedPath);

    /// <summary>True if the road leads to a cell of the grid that it doesn't pass yet.</summary>
    public bool CanRoadGoOn => _road is { } road && road.LeavesFree(road.NextCell);

    public IReadOnlyList<Vector3> SplinePath => Spline.Points;

    TrackSpline Spline => _spline ??= new TrackSpline(GeneratedPath);

    /// <summary>Checks the road from the start piece, which must be on the grid.</summary>
    public void ValidateTrack(PathFailedHandler onFailed, Action<List<RacingTrackPathItem>> onSuccess)
    {
        if (!FindStartTile(out var x, out var y))
            throw new InvalidOperationException("The track has no start piece to check it from.");
        ValidateTrackPath(x, y, onFailed, onSuccess);
    }

    /// <summary>
    /// Follows the road and calls one of the handlers before it returns. In the sandbox a track may end anywhere, so
    /// the check always succeeds there, with the path as far as it goes.
    /// </summary>
    public void ValidateTrackPath(
        int startX,
        int startY,
        PathFailedHandler onFailed,
        Action<List<RacingTrackPathItem>> onSuccess
    )
    {
        var check = CheckPath(startX, startY);
        if (TrackHasBeenVerified)
            onSuccess(check.Path);
        else
            onFailed(check.Path, check.FailedOn, check.IsPieceMissing);
    }

    PathCheck CheckPath(int startX, int startY)
    {
        foreach (var cell in _tiles)
            cell.ClearChecked();
        var check = new PathCheck(this, startX, startY);
        (GeneratedPath, _road, _spline) = (check.Path, check, null);
        if (!check.ReachesFinish)
            _lastRemoved = null;
        TrackHasBeenVerified = check.ReachesFinish || IsSandbox;
        return check;
    }

    void ITrackCells.Turn(int x, int y, string variant)
    {
        if (GameService.Resources.Load<TrackPieceData>(_tiles[x, y].Data!.AssetBundle, variant) is not { } piece)
            return;
        _tiles[x, y].LoadDataOnly(piece.CellAt(0, 0));
        _tiles[x, y].Load(placingUsableTile: false);
    }

    /// <summary>
    /// In the sandbox, checks the road again after an edit that may have changed it, and moves the mark on the next
    /// cell. <paramref name="done"/> is called only if there was a check.
    /// </summary>
    public void PostProcessTrack(int x, int y, TrackPieceData piece, Action? done)
    {
        var mayChangePath =
            GeneratedPath is not [_, .., { GridPoint: var end }]
            || piece
                .Footprint(x, y)
                .Any(cell =>
                    IsTileAlreadyInPath(cell.X, cell.Y)
                    || Math.Abs(cell.X - end.x) <= 1
                    || Math.Abs(cell.Y - end.y) <= 1
                );
        if (IsSandbox && mayChangePath && FollowSandboxRoad())
            done?.Invoke();
    }

    /// <summary>
    /// Checks the road and marks the cell that it needs next. Returns false if there is no start piece.
    /// </summary>
    bool FollowSandboxRoad()
    {
        if (!FindStartTile(out var x, out var y))
        {
            DisplayAt(_nextCell)?.ResetHighlightNext();
            // Wherever the start piece lands, the road has to be checked again.
            (GeneratedPath, _road, _spline) = ([], null, null);
            return false;
        }
        _road = CheckPath(x, y).WithoutDeadEnd(new TentativeCells(this));
        HighlightNextTile();
        return true;
    }

    public bool IsTileAlreadyInPath(int x, int y) => PathCheck.IndexOf(GeneratedPath, (x, y)) >= 0;

    public Vector3 ClampPositionToCenterOfPath(Vector3 point) => Spline.ClampToCentre(point);

    /// <inheritdoc cref="TrackSpline.ClampToLanes"/>
    public Vector3 ClampPositionToPath(Vector3 point, out int index) => Spline.ClampToLanes(point, out index);
}
