using System.Numerics;

namespace Zorvane.Racing;

// What the guide does for each hint.
sealed partial class TrackDesignerHints
{
    const float ScrollIntoViewSeconds = 0.5f;

    ZVRobotController _zvRobotController = null!;
    Routine? _demonstration;
    TrackHelpUI _prevHelpType = TrackHelpUI.ClickAndStick;

    /// <summary>The index of the carousel entry that the guide is demonstrating, or -1.</summary>
    int _zvHelpTileIndex = -1;

    /// <summary>The two ways of placing a piece are shown in turn.</summary>
    TrackHelpUI NextDragHint =>
        _prevHelpType == TrackHelpUI.DragAndDrop ? TrackHelpUI.ClickAndStick : TrackHelpUI.DragAndDrop;

    public void SendGuideAway()
    {
        _demonstration?.Stop();
        _zvRobotController.Hide();
        _zvHelpTileIndex = -1;
    }

    /// <summary>Sends the guide away if the child has just used the entry that he is demonstrating.</summary>
    public void HandleEntryDropped(int index)
    {
        if (index == _zvHelpTileIndex)
            SendGuideAway();
    }

    void HighlightPlayButton()
    {
        World.Log.Info("Highlight play button");
        _zvRobotController.TapOn(view.ButtonOf(TrackHelpUI.TestTrack));
    }

    /// <summary>Shows a hint and has it spoken, unless it has no place to point at.</summary>
    void PlayHelpForUI(TrackHelpUI hint)
    {
        _demonstration?.Stop();
        switch (hint)
        {
            case TrackHelpUI.DragAndDrop or TrackHelpUI.ClickAndStick:
                var cell =
                    view.CurrentTab == TrackType.Scenery ? view.Grid.RandomEmptyTileCoords() : view.Grid.NextTileCoords;
                if (GetTileToShowHelpFor() is >= 0 and var index && ScreenPointOf(cell) is { } target)
                    ShowEntry(index, target, hint);
                return;
            case TrackHelpUI.ConnectTrack:
                if (ScreenPointOf(view.Grid.NextTileCoords) is not { } next)
                    return;
                Demonstrate(next, guide => guide.QueueAction(ZVRobotAction.Point, next));
                break;
            case TrackHelpUI.ScrollCarousel:
                var (start, end) = (view.PointAlongCarousel(0.2f), view.PointAlongCarousel(0.8f));
                var (from, to) = view.IsCarouselScrolled ? (start, end) : (end, start);
                Demonstrate(from, guide => guide.QueueAction(ZVRobotAction.MoveAndDrag, from, to));
                break;
            default:
                _zvRobotController.TapOn(view.ButtonOf(hint));
                break;
        }
        view.OnUIHelp.Raise(hint);
    }

    /// <summary>
    /// Returns the index of an entry that would continue the road, if possible of one in view; or else of the current
    /// entry, which is -1 if there is none.
    /// </summary>
    int GetTileToShowHelpFor()
    {
        var entries = view.Items.Index().ToList();
        var visible = entries.FindAll(entry => view.List.ItemAtIndexVisible(entry.Index));
        return Pick(visible, useNearbyTiles: true)
            ?? Pick(visible, useNearbyTiles: false)
            ?? Pick(entries, useNearbyTiles: false)
            ?? view.List.GetCurrentIndex();

        int? Pick(List<(int Index, TrackDesignerScrollingListItem Item)> from, bool useNearbyTiles) =>
            from.FindAll(entry => view.Grid.IsTileValidForPlacement(entry.Item.Data, useNearbyTiles)) is [_, ..] fitting
                ? fitting[World.Random.Next(fitting.Count)].Index
                : null;
    }

    /// <summary>Shows the way of a level's piece into its gap: from the carousel, or from the wrong gap.</summary>
    void HighlightTile(int index, SerializedUsableRacingTile gap)
    {
        _demonstration?.Stop();
        var target = ScreenPointOf((gap.x, gap.y))!.Value;
        if (
            view.Items[index].AmountInCarousel == 0
            && LevelPieces.Movable(view.Grid, gap).Except(view.Grid.UsableTiles).ToList() is [var stray, ..]
        )
            DemonstratePlacing(index, ScreenPointOf((stray.x, stray.y))!.Value, target, TrackHelpUI.DragAndDrop);
        else
            ShowEntry(index, target, NextDragHint);
    }

    /// <summary>Shows the way of a carousel entry's piece to a screen point, and first scrolls the entry into view.</summary>
    void ShowEntry(int index, Vector3 target, TrackHelpUI hint)
    {
        _demonstration = Run(Show());

        IEnumerator<Wait> Show()
        {
            if (!view.List.ItemAtIndexVisible(index) && view.List.CanScroll)
            {
                view.List.ScrollTo(index, ScrollIntoViewSeconds);
                yield return Wait.Seconds(ScrollIntoViewSeconds);
            }
            if (view.List.ItemAtIndexVisible(index))
                DemonstratePlacing(index, ScreenPointOfEntry(index), target, hint);
        }
    }

    void DemonstratePlacing(int index, Vector3 from, Vector3 to, TrackHelpUI hint)
    {
        World.Log.Info($"HELP From {from} to {to}");
        Demonstrate(
            from,
            guide =>
            {
                if (hint == TrackHelpUI.DragAndDrop)
                {
                    guide.QueueDrag(
                        (view.List.GetScrollObject(index) as TrackDesignerScrollingListEntry)?.Icon,
                        from,
                        to
                    );
                    return;
                }
                guide.QueueAction(ZVRobotAction.Point, from);
                guide.QueueAction(ZVRobotAction.MoveToPoint, to);
                guide.QueueAction(ZVRobotAction.Point, to);
            }
        );
        (_zvHelpTileIndex, _prevHelpType) = (index, hint);
        view.OnUIHelp.Raise(hint);
    }

    /// <summary>Lets the guide fly to a screen point, do what <paramref name="gesture"/> queues, and leave.</summary>
    void Demonstrate(Vector3 start, Action<ZVRobotController> gesture)
    {
        _zvRobotController.ClearQueue();
        _zvRobotController.QueueAction(ZVRobotAction.Show, start);
        gesture(_zvRobotController);
        _zvRobotController.QueueAction(ZVRobotAction.Hide);
        _zvRobotController.RunQueue();
    }

    Vector3? ScreenPointOf((int X, int Y) cell) =>
        view.Grid.ConvertGridPositionToScreenPosition(cell.X, cell.Y, out var point) ? point : null;

    IEnumerable<Vector3> PointsOfGaps() =>
        from gap in view.Grid.UsableTiles
        where !view.Grid.HasTileBeenPlaced(gap.x, gap.y, gap)
        let point = ScreenPointOf((gap.x, gap.y))
        where point is not null
        select point.Value;

    Vector3 ScreenPointOfEntry(int index) => ZVRobotController.ScreenPointOf(view.List.GetItemAtIndex(index)!);
}
