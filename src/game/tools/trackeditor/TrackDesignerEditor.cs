/*
 * Connects the panel and the finger to the grid manager, which owns the item lists. A press
 * selects the nearest item of the current mode, and each drag event then moves it along the road,
 * writes it back to its list and rebuilds the markers. Positions, items and the selected index all
 * refer to the same list order, so the index is valid only for the mode in which it was chosen.
 * Setup must run before anything else here.
 */
using System.Numerics;
using System.Text;
using Zorvane.Racing;

namespace Zorvane.LevelEditor;

/// <summary>
/// The developer's panel in the track designer (<c>./play --dev --designer</c>). It generates, adds, removes and moves
/// the items on the test track, and records which pieces the child has to place.
/// </summary>
public sealed partial class TrackDesignerEditor : VelmoBehaviour, ITrackEditor
{
    public const string ExportFile = "MyTrack.json";

    /// <summary>An item moves this many times more slowly than the finger.</summary>
    const float DragDamping = 1.5f;

    /// <summary>
    /// The names are also used as the names of the mode toggles, and each value gets a row in the
    /// panel.
    /// </summary>
    public enum TrackDesignerEditMode
    {
        None = 0,
        Stars = 1,
        MegaStars = 2,
        Obstacles = 3,
        Collectables = 4,
        Opponents = 5,
    }

    TrackDesignerGridManager _gridManager = null!;
    TrackDesignerEngine _engine = null!;
    Camera _mainCamera = null!;
    TrackDesignerEditMode _editMode;
    /// <summary>
    /// -1 means that nothing is selected, and dragging then has no effect.
    /// </summary>
    int _currentEditModeSelectedIndex = -1;
    Vector3 _previousMousePosition;

    /// <summary>The point towards which the selected item is being dragged.</summary>
    Vector3 _previousItemPosition;

    /// <summary>
    /// The fields come first, because SetupControls and the handlers use them. A camera tagged
    /// "MainCamera" must already exist.
    /// </summary>
    public void Setup(TrackDesignerGridManager grid, TrackDesignerEngine engine)
    {
        (_gridManager, _engine) = (grid, engine);
        _mainCamera = World.FindTagged("MainCamera")!.Require<Camera>();
        grid.OnTrackLoaded.Add(RebuildMarkers);
        grid.OnLayoutCreated.Add(RebuildMarkers);
        Services.Input.EventDragged.Add(UpdateEditMode);
        SetupControls();
    }

    public bool Editing() => _editMode != TrackDesignerEditMode.None;

    /// <summary>
    /// Clears the selection, as an index into one kind's list would point at an unrelated item in
    /// another.
    /// </summary>
    public void ChangeEditType(TrackDesignerEditMode mode) => (_editMode, _currentEditModeSelectedIndex) = (mode, -1);

    public void GenerateTrack() => _gridManager.GenerateTrackObjectsWithNewSeed();

    public void RegenerateTrack() => _gridManager.GenerateTrackObjects();

    public void RecordUsableTiles(bool on) => _gridManager.RecordUsableTiles(on);

    /// <summary>
    /// Also sets the check box, so a call from code leaves the panel in agreement with the grid.
    /// </summary>
    public void HandleEnablePowerups(bool value)
    {
        _gridManager.EnablePowerups(value);
        _allowPowerupsToggle.SetSilently(value);
    }

    public void AddAICar() => Edit(_gridManager.AddAICar);

    public void AddObstacle() => Edit(_gridManager.AddObstacle);

    public void RemoveAICar()
    {
        // The markers mirror the grid's list, so an empty result means that there is nothing to
        // remove.
        if (OpponentDataRenderers.Count > 0)
            Edit(_gridManager.RemoveAICar);
    }

    public void RemoveObstaclee()
    {
        if (ObstacleDataRenderers.Count > 0)
            Edit(_gridManager.RemoveObstacle);
    }

    /// <summary>
    /// The order matters: the markers are built from the lists, so the change has to be made first.
    /// </summary>
    void Edit(Action change)
    {
        change();
        RebuildMarkers();
    }

    /// <summary>Writes the track's document to <see cref="ExportFile"/> in the data folder.</summary>
    public void Export() => World.Files.Write(ExportFile, Encoding.UTF8.GetBytes(_engine.SaveCurrentTrackLayout()));

    /// <summary>Selects the nearest item of the edit mode's kind.</summary>
    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        // Remembered even when there is nothing to select, so that the next drag measures from
        // this point. There is no limit on distance: any press selects something if the mode has
        // items. Stars are compared without their height, while for other kinds the height adds to
        // the distance.
        var point = _previousMousePosition = WorldPointOf(tracker);
        if (PositionsOf(_editMode) is not [_, ..] positions)
            return;
        (_currentEditModeSelectedIndex, _previousItemPosition) = positions
            .Index()
            .MinBy(item =>
                Vector3.Distance(point, _editMode == TrackDesignerEditMode.Stars ? item.Item with { Z = 0 } : item.Item)
            );
    }

    /// <summary>Moves the selected item along the road, while the finger that selected it is down.</summary>
    public void UpdateEditMode(InputTracker tracker)
    {
        var point = WorldPointOf(tracker);
        var moved = point - _previousMousePosition;
        // Stored before the checks, so movement that is ignored now doesn't arrive later as one
        // big jump.
        _previousMousePosition = point;
        var index = _currentEditModeSelectedIndex;
        if (tracker != _currentTracker || moved == Vector3.Zero || index < 0)
            return;
        var positions = PositionsOf(_editMode);
        // A finger movement of 3 moves the target by 2. The target is kept apart from the item,
        // since the item itself can only be on the road.
        _previousItemPosition += moved / DragDamping;
        var onRoad = _gridManager.ClampPositionToPath(_previousItemPosition with { Z = 0 }, out var along);
        // The list may have become shorter since the item was selected, and a negative value from
        // the clamp gives no point on the path.
        if (index >= positions.Count || along < 0)
            return;

        var line = _gridManager.SplinePath;
        // The direction runs from the previous path point to this one. Point 5 uses 4 to 5, and
        // point 0 has no predecessor, so it borrows 0 to 1. The path needs at least two points.
        var direction = (line[Math.Max(along, 1)] - line[Math.Max(along, 1) - 1]).Unit();
        // The line is flat, so the item keeps its own height.
        var place = new RacingItemPositionData(onRoad with { Z = positions[index].Z }, direction);
        // When the item really moves, the target jumps to it, so the drag goes on from the road.
        // When it doesn't, the target keeps its progress, and small movements add up until they
        // reach a new place.
        if (place.position.Vector() != positions[index])
            _previousItemPosition = place.position.Vector();
        Move(index, place);
        Edit(_gridManager.EditedTrackObjects);
    }

    /// <summary>
    /// Replaces the entry in the grid's own list. Obstacles and opponents are copied with a new
    /// position and direction, so their other data survives. The caller has checked the index
    /// against the same mode's list.
    /// </summary>
    void Move(int index, RacingItemPositionData place)
    {
        if (PlainItemsOf(_editMode) is { } items)
            items[index] = place;
        else if (_editMode == TrackDesignerEditMode.Obstacles && _gridManager.Obstacles is { } obstacles)
            obstacles[index] = obstacles[index] with { position = place.position, direction = place.direction };
        else if (_gridManager.Opponents is { } opponents)
            opponents[index] = opponents[index] with { Position = place.position, Direction = place.direction };
        if (_editMode == TrackDesignerEditMode.Collectables)
            _gridManager.SetPositionsOfObjectives();
    }

    /// <summary>
    /// Null means either that the list is missing or that the mode has no plain list: obstacles and
    /// opponents use their own types, and None has no items.
    /// </summary>
    List<RacingItemPositionData>? PlainItemsOf(TrackDesignerEditMode mode) =>
        mode switch
        {
            TrackDesignerEditMode.Stars => _gridManager.CollectableStars,
            TrackDesignerEditMode.MegaStars => _gridManager.MegaStars,
            TrackDesignerEditMode.Collectables => _gridManager.Objectives,
            _ => null,
        };

    /// <summary>
    /// Returns a new list in the order of the source, so its indices fit the grid's list but
    /// changing it moves nothing.
    /// </summary>
    List<Vector3> PositionsOf(TrackDesignerEditMode mode) =>
        mode switch
        {
            TrackDesignerEditMode.Obstacles => _gridManager.Obstacles?.ConvertAll(static item =>
                item.position.Vector()
            ),
            TrackDesignerEditMode.Opponents => _gridManager.Opponents?.ConvertAll(static item =>
                item.Position.Vector()
            ),
            _ => PlainItemsOf(mode)?.ConvertAll(static item => item.position.Vector()),
        } ?? [];

    /// <summary>
    /// Pointer positions are taken on the flat plane of the track, where height is 0.
    /// </summary>
    Vector3 WorldPointOf(InputTracker tracker) => _mainCamera.ScreenToWorld(tracker.Position) with { Z = 0 };
}
