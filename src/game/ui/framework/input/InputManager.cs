using System.Numerics;

namespace Lattix;

/// <summary>
/// Tracks every finger, or the two mouse buttons, and raises pressed, dragged, clicked and released events for objects
/// in the scene. There is one for the whole run. Elements on a canvas get the engine's UI events instead.
/// </summary>
[FrameOrder(-20)]
public sealed class InputManager : Component
{
    readonly List<InputTracker> _trackers = [];
    readonly List<InputTracker> _ended = [];
    readonly ExtendedInputModule _standaloneInput = new();

    /// <summary>Raised once for each pointer, in the frame in which it goes down.</summary>
    public Signal<InputTracker> EventPressed { get; } = new();

    /// <summary>Raised when a pointer is released. This is the last event of its tracker.</summary>
    public Signal<InputTracker> EventReleased { get; } = new();

    /// <summary>Raised every frame for each pointer that is down, including the frame of its press.</summary>
    public Signal<InputTracker> EventDragged { get; } = new();

    /// <summary>
    /// Raised just before <see cref="EventReleased"/> if the pointer is over the same object as when it went down.
    /// </summary>
    public Signal<InputTracker> EventClicked { get; } = new();

    /// <summary>
    /// Raised every frame with the average movement of all fingers since the last frame; zero for a mouse.
    /// </summary>
    public Signal<Vector3> EventDraggedDelta { get; } = new();

    /// <summary>
    /// The cameras for hit tests, of which trackers use the last. Each scene's main camera is appended when the scene
    /// loads.
    /// </summary>
    public List<Camera> InputCameras { get; } = [];

    public int GetTrackerCount() => _trackers.Count;

    public List<InputTracker> GetAllTrackers() => _trackers;

    public ExtendedInputModule GetStandaloneInput() => _standaloneInput;

    public void AddCameraToInputCameras(Camera camera)
    {
        if (!InputCameras.Contains(camera))
            InputCameras.Add(camera);
    }

    public void RemoveCameraFromInputCameras(Camera camera) => InputCameras.Remove(camera);

    protected override void OnCreated()
    {
        if (World.FindAll<InputManager>(includeInactive: true).Count > 1)
        {
            Object.Destroy(immediately: true);
            return;
        }
        World.Scenes.SceneLoaded.Add(HandleSceneLoaded);
        if (InputCameras.Count == 0)
            AddMainCamera();
    }

    void HandleSceneLoaded(Scene scene)
    {
        InputCameras.RemoveAll(static camera => !camera.Exists());
        AddMainCamera();
    }

    void AddMainCamera()
    {
        if (World.FindTagged("MainCamera")?.Get<Camera>() is not { } main)
            return;
        InputCameras.Remove(main);
        InputCameras.Add(main);
    }

    protected override void OnFrame()
    {
        Poll();
        foreach (var tracker in _trackers)
            if (!tracker.Alive)
                _ended.Add(tracker);
        foreach (var tracker in _ended)
            EndTracking(tracker);
        _ended.Clear();

        var totalDelta = Vector3.Zero;
        foreach (var tracker in _trackers)
        {
            EventDragged.Raise(tracker);
            totalDelta += tracker.DeltaPosition;
        }
        EventDraggedDelta.Raise(
            World.Device.Touch && _trackers.Count > 0 ? totalDelta / _trackers.Count : Vector3.Zero
        );
        foreach (var tracker in _trackers)
            tracker.SetNewVelocityData(World.Time.RealNow, tracker.Position + tracker.DeltaPosition);
    }

    void Poll()
    {
        foreach (var tracker in _trackers)
            tracker.KillTracker();
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
        {
            var pointer = pointers[i];
            if (!pointer.IsDown)
                continue;
            var position = new Vector3(pointer.Position, 0);
            if (TrackerOf(pointer.Id) is { } known)
                known.UpdateTracker(position);
            else
                BeginTracking(pointer.Id, position);
        }
    }

    InputTracker? TrackerOf(int id)
    {
        foreach (var tracker in _trackers)
            if (tracker.FingerId == id)
                return tracker;
        return null;
    }

    void BeginTracking(int id, Vector3 position)
    {
        var tracker = new InputTracker(id, position, InputCameras);
        _trackers.Add(tracker);
        EventPressed.Raise(tracker);
    }

    void EndTracking(InputTracker tracker)
    {
        if (tracker.Clicked)
            EventClicked.Raise(tracker);
        _trackers.Remove(tracker);
        EventReleased.Raise(tracker);
    }
}
