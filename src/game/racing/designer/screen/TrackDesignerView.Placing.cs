using System.Numerics;

namespace Zorvane.Racing;

// Carries pieces between the carousel and the grid.
public sealed partial class TrackDesignerView
{
    /// <summary>True if the board has been tapped to place the selected piece since the last tap on an entry.</summary>
    bool _hasTriedToPlace;

    /// <summary>The finger whose tap will replace the piece under it by one of the selected entry.</summary>
    InputTracker? _fingerOnPiece;

    /// <summary>The piece that the child has just placed; null after any other edit.</summary>
    TrackPieceData? _lastPlaced;

    bool CanPlaceSelected => _engine.IsEditing && !_grid.Editing() && _list.CanClickStickItem();

    TrackDesignerScrollingListItem Selected => (TrackDesignerScrollingListItem)_list.GetSelectedListItem()!;

    /// <summary>Raised in a pack's level when a piece has been put where it belongs.</summary>
    public Signal OnCorrectPlacement { get; } = new();

    /// <summary>Raised in a pack's level for a misplaced piece, with true if the child is to be told so.</summary>
    public Signal<bool> OnIncorrectPlacement { get; } = new();

    /// <summary>Raised in the sandbox with true for scenery, and for a road piece that joins the path.</summary>
    public Signal<bool> OnTilePlaced { get; } = new();

    static void PlaySound(string name) => Services.Sound.UIChannel.Play(name);

    void HandleItemDraggedOut(ScrollingListItem item, int index) => PlaySound(Sounds.UI_PickUp);

    void HandleItemClicked(ScrollingListItem item, int index)
    {
        PlaySound(Sounds.UI_PickUp);
        // The list would deselect an entry that is tapped twice, or again for the next piece.
        if (_hasTriedToPlace || World.Ui.IsTapRepeated)
            _list.CancelClickAndStick();
        _hasTriedToPlace = false;
    }

    void HandleItemDropped(ScrollingListItem item, Vector3 screenPosition, int index)
    {
        _hints.HandleEntryDropped(index);
        Drop((TrackDesignerScrollingListItem)item, screenPosition);
    }

    /// <summary>
    /// Places a piece of the selected entry, if there is one. On another piece that waits for the release, because the
    /// finger may go on to drag that one away. One of the same kind stays, because many children tap twice, unless the
    /// road needs another piece there: beside the start it doesn't turn by itself.
    /// </summary>
    public override void HandleInputDown(InputTracker tracker)
    {
        _fingerOnPiece = null;
        if (CanPlaceSelected)
        {
            _hasTriedToPlace = true;
            _grid.InputDown(tracker, out var pressed, out var x, out var y);
            if (pressed is null)
                PlaceSelected(tracker);
            else if (Selected.Data.IsSameKindAs(pressed) && (x, y) != _grid.NextTileCoords)
                Bounce(x, y);
            else
                _fingerOnPiece = tracker;
        }
        base.HandleInputDown(tracker);
    }

    /// <summary>Bounces the piece that covers a cell. Only one of its cells draws it.</summary>
    void Bounce(int x, int y)
    {
        foreach (var cell in _grid.CellsOfPieceAt(x, y))
            _grid[cell.X, cell.Y].Land();
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        if (tracker == _fingerOnPiece && TrackDesignerEngine.IsTap(tracker) && CanPlaceSelected)
            PlaceSelected(tracker);
        base.HandleInputUp(tracker);
    }

    void PlaceSelected(InputTracker tracker) => Drop(Selected, tracker.StartPosition);

    void Drop(TrackDesignerScrollingListItem item, Vector3 screenPosition) =>
        _engine.ItemFromCarouselDropped(
            item,
            screenPosition,
            PlacementChecked,
            ReplacingItemInGrid,
            HighlightPossibleConnections
        );

    void PlacementChecked(
        TrackDesignerScrollingListItem item,
        (int X, int Y) cell,
        bool correctPlacement,
        bool placedInsideGrid
    )
    {
        if (correctPlacement)
        {
            if (item.Data.TrackType == TrackType.Road)
                _hints.HandleRoadPiecePlaced();
            Accept(item.Data, cell);
        }
        else
        {
            if (placedInsideGrid && IsPremade)
                OnIncorrectPlacement.Raise(Difficulty == Difficulty.Easy);
            PlaySound(Sounds.UI_Drop_Error);
            // A tap takes its piece only when the grid accepts it, so it has none to give back.
            if (_list.IsDraggingItem())
                _list.PutBack(item, showErrorAnimation: placedInsideGrid);
        }
        EnablePlayButton(showRobot: correctPlacement);
    }

    void ReplacingItemInGrid(IReadOnlyList<TrackPieceData> oldPieces, TrackPieceData newPiece, (int X, int Y) cell)
    {
        Accept(newPiece, cell);
        foreach (var oldPiece in oldPieces)
            if (
                Items.Find(item => item.Data.Compare(oldPiece)) is
                { AmountInCarousel: not ScrollingListItem.Unlimited } home
            )
                _list.PutBack(home, showErrorAnimation: false);
        EnablePlayButton(showRobot: true);
    }

    void Accept(TrackPieceData piece, (int X, int Y) cell)
    {
        _lastPlaced = piece;
        if (IsPremade)
            CheckTilePlacement(piece, cell);
        PlaySound(Sounds.UI_Drop);
        _board.RaiseDust(cell.X, cell.Y);
        if (_list.CanClickStickItem())
            _list.ClickedStickedSelected();
        ResetIdle();
    }

    void CheckTilePlacement(TrackPieceData piece, (int X, int Y) cell)
    {
        if (!_grid.CorrectPlacement(cell.X, cell.Y, piece))
        {
            World.Log.Info("WRONG PLACEMENT");
            OnIncorrectPlacement.Raise(false);
            return;
        }
        World.Log.Info("CORRECT PLACEMENT");
        _board.Sparkle(cell.X, cell.Y);
        OnCorrectPlacement.Raise();
    }

    void OnGridItemPickedUp(TrackPieceData piece)
    {
        ResetIdle();
        _lastPlaced = null;
        if (Items.FindIndex(item => item.Data.Compare(piece)) is >= 0 and var index)
            _list.StartDragExternally(index);
        else
            _grid.LoadPiece(
                piece.AssetBundle,
                piece.Name,
                whole => _list.StartDragExternally(new TrackDesignerScrollingListItem(whole ?? piece))
            );
        EnablePlayButton(showRobot: true);
    }

    void HandleTrackTilePlaced(bool connected)
    {
        if (_lastPlaced is not { } piece)
            return;
        OnTilePlaced.Raise(connected || piece.TrackType == TrackType.Scenery);
        _hints.HandleSandboxPlacement(piece, connected);
    }
}
