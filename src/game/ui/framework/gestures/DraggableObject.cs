using System.Numerics;

namespace Tarnwick;

/// <summary>
/// An object in the scene that a finger, or code, picks up and drags. It is picked up by the collider of its child
/// "DragArea" and receives drops on that of "DropArea"; without these children its own collider serves for both.
/// </summary>
public class DraggableObject : VelmoBehaviour
{
    /// <summary>If true, the object moves before the UI camera while it is dragged, so that it is drawn on top.</summary>
    public bool MoveToUI;

    /// <summary>The layer that the object and its descendants are in meanwhile.</summary>
    public int UILayer;

    Collider _dragArea = null!;
    Collider _dropArea = null!;
    Vector3 _previousPosition;
    bool _canDrag;
    bool _snapToMouse;
    bool _draggingObject;
    bool _autoDragging;
    float _z;
    int _startingLayer;

    public Signal ObjectDragged { get; } = new();

    public Signal ObjectReleased { get; } = new();

    /// <summary>Raised for every release over the drop area, also when this object wasn't dragged.</summary>
    public Signal InputReleasedOverObject { get; } = new();

    /// <summary>True from a release over the drop area until the next press.</summary>
    public bool ReleasedOver { get; private set; }

    /// <summary>True while a finger holds the object.</summary>
    public bool PickedUp { get; private set; }

    /// <summary>The point that the object follows, in the space of the camera that shows it.</summary>
    public Vector3 FollowTarget { get; private set; }

    Camera MainCamera => CameraTagged("MainCamera");

    /// <summary>The camera that shows the object while it is dragged.</summary>
    Camera DragCamera => MoveToUI ? CameraTagged("UICamera") : MainCamera;

    /// <summary>Lets the object move. Until then it can be picked up, but stays in place.</summary>
    public void ToggleCanDrag(bool canDrag) => _canDrag = canDrag;

    /// <summary>Makes the object jump to the finger, instead of keeping its distance from it.</summary>
    public void ToggleSnapToMouse(bool snap) => _snapToMouse = snap;

    public override void HandleInputDown(InputTracker tracker)
    {
        if (_autoDragging)
            return;
        ReleasedOver = PickedUp = false;
        if (!IsFrontmostAt(MainCamera.ScreenToWorld(tracker.Position), _dragArea, ignored: _dropArea))
            return;
        Lift(DragCamera.ScreenToWorld(tracker.Position));
        ObjectDragged.Raise();
        PickedUp = true;
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        if (!_autoDragging)
            StopDrag(MainCamera.ScreenToWorld(tracker.Position));
    }

    /// <summary>Starts a drag by code at a finger's position.</summary>
    public void ForceStartDrag(InputTracker tracker)
    {
        _currentTracker = tracker;
        StartDrag(DragCamera.ScreenToWorld(tracker.Position));
    }

    /// <summary>Starts a drag that <see cref="UpdateDrag"/> steers. Fingers are ignored until <see cref="StopDrag"/>.</summary>
    public void StartDrag(Vector3 position)
    {
        _autoDragging = true;
        Lift(position);
        if (_snapToMouse)
            Object.Position = FollowTarget;
        ObjectDragged.Raise();
    }

    public void UpdateDrag(Vector3 position) => FollowTarget = position with { Z = _z };

    /// <summary>Ends a drag, if there is one, and tests the drop area at a position in the scene.</summary>
    public void StopDrag(Vector3 position)
    {
        _autoDragging = PickedUp = false;
        if (_draggingObject)
        {
            _draggingObject = false;
            ChangeCamera(DragCamera, MainCamera, _startingLayer);
            ObjectReleased.Raise();
        }
        if (!IsFrontmostAt(position, _dropArea, ignored: _dragArea))
            return;
        InputReleasedOverObject.Raise();
        ReleasedOver = true;
    }

    /// <summary>Returns true if the first pointer is over the drop area, even behind other colliders.</summary>
    public bool CheckIfReleasedOver() =>
        _dropArea.OverlapsPoint(MainCamera.ScreenToWorld(new Vector3(World.Input.Pointer(0).Position, 0)).AsVector2());

    public override void UpdateLoop()
    {
        if (!_draggingObject)
            return;
        if (!_autoDragging && _currentTracker is { } finger)
            UpdateDrag(DragCamera.ScreenToWorld(finger.Position));
        if (!_canDrag)
            return;
        Object.Position = _snapToMouse ? FollowTarget : Object.Position + FollowTarget - _previousPosition;
        _previousPosition = FollowTarget;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        _canStartOverUI = true;
        _dragArea = (Object.Find("DragArea") ?? Object).Require<Collider>();
        _dropArea = _dragArea.Object == Object ? _dragArea : Object.Require<Collider>("DropArea");
        _dragArea.IsTrigger = _dropArea.IsTrigger = true;
        _z = Object.Position.Z;
    }

    void Lift(Vector3 target)
    {
        if (!_draggingObject)
        {
            _startingLayer = Object.Layer;
            ChangeCamera(MainCamera, DragCamera, UILayer);
        }
        _draggingObject = true;
        UpdateDrag(target);
        _previousPosition = FollowTarget;
    }

    /// <summary>Moves the object before another camera, at the same place on the screen.</summary>
    void ChangeCamera(Camera from, Camera to, int layer)
    {
        if (from == to)
            return;
        Object.Position = to.ScreenToWorld(from.WorldToScreen(Object.Position));
        Object.SetLayer(layer, includeChildren: true);
    }

    bool IsFrontmostAt(Vector3 position, Collider area, Collider ignored)
    {
        ignored.Enabled = ignored == area;
        var hit = World.Physics.OverlapPoint(position.AsVector2());
        ignored.Enabled = true;
        return hit?.Collider == area;
    }

    Camera CameraTagged(string tag) =>
        World.FindTagged(tag)?.Get<Camera>() ?? throw new InvalidOperationException($"The scene has no {tag}.");
}
