using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Reports a drop that replaced nothing.</summary>
/// <param name="coords">The cell where the piece landed or was refused; (-1, -1) off the grid.</param>
/// <param name="correctPlacement">True if the grid took the piece.</param>
public delegate void PlacementHandler(
    TrackDesignerScrollingListItem item,
    (int X, int Y) coords,
    bool correctPlacement,
    bool placedInsideGrid
);

/// <summary>Reports a drop that took the place of other pieces.</summary>
public delegate void ReplacementHandler(
    IReadOnlyList<TrackPieceData> replacedPieces,
    TrackPieceData newPiece,
    (int X, int Y) coords
);

// Lifting pieces off the grid and dropping them on it.
public sealed partial class TrackDesignerEngine
{
    /// <summary>The screen points that a finger must move to lift a piece while a carousel entry is selected.</summary>
    const float LiftDistance = 20;

    CrashMark _crashMark = null!;
    TrackPieceData? _liftedPiece;

    /// <summary>The real time of the last drop, so that the press which taps a piece down doesn't also lift it.</summary>
    double _droppedAt = -1;

    /// <summary>Raised with the one-cell copy of a piece that has been lifted off the grid.</summary>
    public Signal<TrackPieceData> OnGridItemPickedUp { get; } = new();

    /// <summary>Raised when the road has been checked again after a lift.</summary>
    public Signal<TrackPieceData> OnRefreshCarousel { get; } = new();

    // Late, because the held piece moves after the frame hooks.
    protected override void OnLate()
    {
        if (
            _carousel?.HeldEntry
            is not TrackDesignerScrollingListEntry { Data: TrackDesignerScrollingListItem item } held
        )
            return;
        Grid.ShowHighlight(_carousel.GetDraggingItemPosition(), item.Data);
        held.IsOverGrid = Grid.IsPieceHovering;
    }

    public void InputDown(InputTracker tracker)
    {
        if (!_carousel!.CanClickStickItem() && World.Time.RealNow != _droppedAt)
            Lift(tracker);
    }

    public void InputDragged(InputTracker tracker)
    {
        if (_carousel!.CanClickStickItem() && !IsTap(tracker))
            Lift(tracker);
    }

    /// <summary>Returns false once a finger has moved so far that it lifts a piece instead of placing one.</summary>
    internal static bool IsTap(InputTracker tracker) =>
        Vector3.Distance(tracker.StartPosition, tracker.Position) <= LiftDistance;

    void Lift(InputTracker tracker)
    {
        // The carousel carries a lifted piece with the first finger.
        if (tracker.FingerId != 0 || !IsEditing || Grid.Editing() || IsCovered(tracker.StartPosition))
            return;
        Grid.InputDown(tracker, out var piece, out var x, out var y);
        if (piece is null or { Name: RacingTrackBuilder.DefaultDecoration })
            return;
        World.Log.Info($"Grid Item Picked UP {piece.GridTilesWidth}");
        _carousel!.CancelDrag();
        Grid.ClearTile(x, y);
        _liftedPiece = piece;
        TrackPiecePickedUp();
        Grid.PostProcessTrack(x, y, piece, () => OnRefreshCarousel.Raise(piece));
    }

    /// <summary>Hands the piece that was lifted last to the carousel, which holds it under the finger.</summary>
    public void TrackPiecePickedUp()
    {
        if (_liftedPiece is not null)
            OnGridItemPickedUp.Raise(_liftedPiece);
    }

    /// <summary>Returns true if a popup is open, which includes those over a paused game, or the UI covers a point.</summary>
    static bool IsCovered(Vector3 point) =>
        Services.State.IsPaused() || Services.View.TopPopup is not null || Services.State.IsPointerOverUIObject(point);

    /// <summary>
    /// Puts a carousel entry's piece on the grid, and calls exactly one of the first two handlers. Outside the editing
    /// state the piece is refused as if it had missed the grid.
    /// </summary>
    /// <param name="postProcessComplete">Called last, if the sandbox has checked its road again.</param>
    public void ItemFromCarouselDropped(
        TrackDesignerScrollingListItem item,
        Vector3 screenPosition,
        PlacementHandler placementChecked,
        ReplacementHandler replacingItem,
        Action postProcessComplete
    )
    {
        var piece = item.Data;
        _droppedAt = World.Time.RealNow;
        Grid.ClearHover();
        if (!IsEditing || !Grid.ConvertScreenPositionToGridPosition(screenPosition, piece, out var x, out var y))
        {
            if (piece.IsStartTile && Mode == RacingEngineMode.Sandbox)
                ReturnStartPiece(item, placementChecked, postProcessComplete);
            else
                placementChecked(item, (-1, -1), correctPlacement: false, placedInsideGrid: false);
            return;
        }
        if (!Grid.DroppedTileOnGrid(x, y, piece, out var target, out var replaced))
        {
            placementChecked(item, target, correctPlacement: false, placedInsideGrid: true);
            return;
        }

        _crashMark.Hide();
        Grid[target.X, target.Y].Land();
        // A piece that was locked in a cell where it doesn't belong would make the level impossible.
        if (
            (Mode, Selection.SelectedDifficulty) is (RacingEngineMode.Premade, Difficulty.Easy)
            && Grid.CorrectPlacement(target.X, target.Y, piece)
        )
            Grid.LockTile(target.X, target.Y);
        if (replaced.Count == 0)
            placementChecked(item, target, correctPlacement: true, placedInsideGrid: true);
        else
            replacingItem(replaced, piece, target);
        Grid.PostProcessTrack(target.X, target.Y, piece, postProcessComplete);
    }

    /// <summary>Puts the start piece back where it was lifted, because the carousel doesn't offer another.</summary>
    void ReturnStartPiece(TrackDesignerScrollingListItem item, PlacementHandler placementChecked, Action postProcessed)
    {
        var (x, y) = (Grid.LastRemovedX, Grid.LastRemovedY);
        Grid.DroppedTileOnGrid(x, y, item.Data, out var target, out _);
        Grid[x, y].Land();
        Grid.PostProcessTrack(x, y, item.Data, postProcessed);
        placementChecked(item, target, correctPlacement: false, placedInsideGrid: true);
    }
}
