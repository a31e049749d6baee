using System.Numerics;

namespace Engine;

/// <summary>The transition from one virtual camera to another. An empty name matches any virtual camera.</summary>
public sealed class CameraBlend
{
    public string From { get; set; } = "";
    public string To { get; set; } = "";

    /// <summary>Duration of the blend; 0 is a cut.</summary>
    public float Seconds { get; set; }

    public Ease Ease { get; set; } = Ease.InOutSine;

    /// <summary>If set, used instead of <see cref="Ease"/>.</summary>
    public Curve? Curve { get; set; }
}

/// <summary>
/// Moves the camera on its object to the enabled <see cref="VirtualCamera"/> with the highest priority. Runs after the
/// other late hooks.
/// </summary>
[FrameOrder(1000)]
public sealed class CameraDirector : Component
{
    CameraState _from;
    CameraBlend? _blend;
    double _blendStart;

    /// <summary>The blend for camera pairs that match no entry of <see cref="Blends"/>.</summary>
    public CameraBlend DefaultBlend { get; set; } = new() { Seconds = 1 };

    public List<CameraBlend> Blends { get; set; } = [];

    /// <summary>The virtual camera that is being shown or blended to.</summary>
    [NotAuthored]
    public VirtualCamera? Current { get; private set; }

    /// <summary>Returns the first blend that matches two virtual cameras' names, or the default blend.</summary>
    public CameraBlend BlendBetween(string from, string to)
    {
        foreach (var blend in Blends)
            if ((blend.From == "" || blend.From == from) && (blend.To == "" || blend.To == to))
                return blend;
        return DefaultBlend;
    }

    /// <summary>
    /// Converts a world position to the screen position in points that it will have once the camera has arrived at the
    /// virtual camera with the highest priority.
    /// </summary>
    public Vector3 WorldToFinalScreen(Vector3 point)
    {
        var camera = Object.Require<Camera>();
        var present = StateOf(camera);
        Apply(World.Rendering.TopVirtualCamera?.State ?? present, camera);
        var screen = camera.WorldToScreen(point);
        Apply(present, camera);
        return screen;
    }

    protected internal override void OnLate()
    {
        if (Object.Get<Camera>() is not { } camera || World.Rendering.TopVirtualCamera is not { } top)
            return;
        if (top != Current)
        {
            _blend = Current is null ? null : BlendBetween(Current.Name, top.Name);
            _from = StateOf(camera);
            _blendStart = World.Time.Now;
            Current = top;
        }
        var state = top.State;
        if (_blend is { Seconds: > 0 })
        {
            var progress = (float)((World.Time.Now - _blendStart + Clock.Tolerance) / _blend.Seconds);
            if (progress < 1)
                state = CameraState.Lerp(
                    _from,
                    state,
                    _blend.Curve?.Evaluate(progress) ?? _blend.Ease.Evaluate(progress)
                );
            else
                _blend = null;
        }
        Apply(state, camera);
    }

    static CameraState StateOf(Camera camera) =>
        new(camera.Object.Position, camera.Object.Rotation, camera.FieldOfView, camera.HalfHeight);

    static void Apply(CameraState state, Camera camera)
    {
        camera.Object.Position = state.Position;
        camera.Object.Rotation = state.Rotation;
        camera.FieldOfView = state.FieldOfView;
        camera.HalfHeight = state.HalfHeight;
    }
}
