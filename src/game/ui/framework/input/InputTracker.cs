using System.Numerics;

namespace Lattix;

/// <summary>Tracks one finger or mouse button from its press to its release. Positions are in screen points.</summary>
public sealed class InputTracker
{
    const int MaxSamples = 10;

    readonly Queue<(double Time, Vector3 Position)> _samples = new();
    readonly List<Camera> _hitCameras;
    readonly SceneObject? _hitObjectOnDown;

    /// <summary>Starts to track a pointer that has just gone down.</summary>
    /// <param name="id">The finger's id, or the mouse button: 0 left, 1 right.</param>
    /// <param name="position">The screen position of the press.</param>
    /// <param name="hitCameras">The last existing camera of this list is used for hit tests.</param>
    public InputTracker(int id, Vector3 position, List<Camera> hitCameras)
    {
        FingerId = id;
        StartPosition = Position = position;
        _hitCameras = hitCameras;
        UpdateTracker(position);
        _hitObjectOnDown = HitObject;
    }

    public int FingerId { get; }

    /// <summary>True while the pointer is down.</summary>
    public bool Alive { get; private set; }

    public Vector3 StartPosition { get; }

    public Vector3 Position { get; private set; }

    /// <summary>The farthest that the pointer has been from where it went down, in points.</summary>
    public float Reach { get; private set; }

    /// <summary>The pointer's movement since the last frame.</summary>
    public Vector3 DeltaPosition { get; private set; }

    /// <summary>
    /// The pointer's velocity over its last ten frames in points per second, negated: it points against the movement.
    /// </summary>
    public Vector2 Velocity { get; private set; }

    /// <summary>The object whose collider is under the pointer, or null.</summary>
    public SceneObject? HitObject { get; private set; }

    /// <summary>Seconds of game time since the pointer went down.</summary>
    public float TimeAlive { get; private set; }

    /// <summary>
    /// True if the pointer is over the same object as when it went down, or over no object both times.
    /// </summary>
    public bool Clicked => HitObject.OrNull() == _hitObjectOnDown.OrNull();

    public bool Hits(SceneObject? target) => target.Exists() && HitObject == target;

    public void UpdateTracker(Vector3 position)
    {
        Alive = true;
        DeltaPosition = position - Position;
        Position = position;
        Reach = MathF.Max(Reach, Vector3.Distance(position, StartPosition));
        TimeAlive += World.Current.Time.FrameTime;
        if (_hitCameras.FindLast(static camera => camera.Exists()) is not { } camera)
            return;
        var ray = camera.ScreenRay(new Vector2(position.X, position.Y));
        HitObject = World.Current.Physics.Raycast(ray.Origin, ray.Direction)?.Object;
    }

    public void SetNewVelocityData(double time, Vector3 position)
    {
        _samples.Enqueue((time, position));
        if (_samples.Count > MaxSamples)
            _samples.Dequeue();
        var (since, from) = _samples.Peek();
        var offset = from - Position;
        Velocity = time > since ? new Vector2(offset.X, offset.Y) / (float)(time - since) : Vector2.Zero;
    }

    public void KillTracker() => Alive = false;
}
