namespace Engine;

/// <summary>How a camera gets from one virtual camera to another. An empty name stands for any.</summary>
public sealed class CameraBlend
{
    public string From { get; set; } = "";
    public string To { get; set; } = "";

    /// <summary>0 cuts.</summary>
    public float Seconds { get; set; }

    public Ease Ease { get; set; } = Ease.InOutSine;

    /// <summary>Takes the place of the ease.</summary>
    public Curve? Curve { get; set; }
}

/// <summary>Moves its object's camera to the virtual camera that is to be seen, after everything else has moved.</summary>
[FrameOrder(1000)]
public sealed class CameraDirector : Component
{
    View _from;
    CameraBlend? _blend;
    double _begun;

    /// <summary>For pairs that <see cref="Blends"/> doesn't name.</summary>
    public CameraBlend Default { get; set; } = new() { Seconds = 1 };

    public List<CameraBlend> Blends { get; set; } = [];

    /// <summary>The one that is seen, or that the camera is on its way to.</summary>
    [NotAuthored]
    public VirtualCamera? Live { get; private set; }

    /// <summary>The blend that a change between two virtual cameras would take: the first that fits.</summary>
    public CameraBlend BlendBetween(string from, string to)
    {
        foreach (var blend in Blends)
            if ((blend.From == "" || blend.From == from) && (blend.To == "" || blend.To == to))
                return blend;
        return Default;
    }

    protected internal override void OnLate()
    {
        if (Object.Get<Camera>() is not { } camera || World.Drawing.TopVirtualCamera is not { } top)
            return;
        if (top != Live)
        {
            _blend = Live is null ? null : BlendBetween(Live.Name, top.Name);
            _from = new View(Object.Position, Object.Rotation, camera.FieldOfView, camera.HalfHeight);
            _begun = World.Time.Now;
            Live = top;
        }
        var view = top.View;
        if (_blend is { Seconds: > 0 })
        {
            var time = (float)((World.Time.Now - _begun + Clock.Tolerance) / _blend.Seconds);
            if (time < 1)
                view = View.Between(_from, view, _blend.Curve?.At(time) ?? _blend.Ease.At(time));
            else
                _blend = null;
        }
        Object.Position = view.Position;
        Object.Rotation = view.Rotation;
        camera.FieldOfView = view.FieldOfView;
        camera.HalfHeight = view.HalfHeight;
    }
}
