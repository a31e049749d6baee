using System.Numerics;

namespace Lattix;

/// <summary>One finger or mouse button, from its press to its release. Places are points of the screen.</summary>
public sealed class InputTracker
{
    const int MostSamples = 10;

    readonly Queue<(double Time, Vector3 Position)> _recorded = new();
    readonly List<Camera> _hitCameras;
    readonly SceneObject? _hitObjectOnDown;

    /// <param name="id">The finger's own number, or that of the mouse button: 0 left, 1 right.</param>
    /// <param name="position">Where it went down.</param>
    /// <param name="hitCameras">What it points at is what the last of them shows there.</param>
    public InputTracker(int id, Vector3 position, List<Camera> hitCameras)
    {
        FingerId = id;
        StartPosition = Position = position;
        _hitCameras = hitCameras;
        UpdateTracker(position);
        _hitObjectOnDown = HitObject;
    }

    public int FingerId { get; }

    /// <summary>It is still down.</summary>
    public bool Alive { get; private set; }

    public Vector3 StartPosition { get; }

    public Vector3 Position { get; private set; }

    /// <summary>How far it has moved since the last frame.</summary>
    public Vector3 DeltaPosition { get; private set; }

    /// <summary>Points a second over its last frames, against the direction in which it moves.</summary>
    public Vector2 Velocity { get; private set; }

    /// <summary>The object with a collider that it points at.</summary>
    public SceneObject? HitObject { get; private set; }

    /// <summary>Seconds of game time since it went down.</summary>
    public float TimeAlive { get; private set; }

    /// <summary>It points at what it went down on, or at nothing both times.</summary>
    public bool Clicked => HitObject.OrNull() == _hitObjectOnDown.OrNull();

    public bool Hits(SceneObject? thing) => thing.Exists() && HitObject == thing;

    public void UpdateTracker(Vector3 position)
    {
        Alive = true;
        DeltaPosition = position - Position;
        Position = position;
        TimeAlive += World.Current.Time.FrameTime;
        if (_hitCameras.FindLast(static camera => camera.Exists()) is not { } camera)
            return;
        var ray = camera.ScreenRay(new Vector2(position.X, position.Y));
        HitObject = World.Current.Physics.Ray(ray.From, ray.Direction)?.Object;
    }

    public void SetNewVelocityData(double time, Vector3 position)
    {
        _recorded.Enqueue((time, position));
        if (_recorded.Count > MostSamples)
            _recorded.Dequeue();
        var (since, from) = _recorded.Peek();
        var way = from - Position;
        Velocity = time > since ? new Vector2(way.X, way.Y) / (float)(time - since) : Vector2.Zero;
    }

    public void KillTracker() => Alive = false;
}
