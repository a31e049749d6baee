namespace Tarnwick.Cam;

/// <summary>Base class of the components that set their <see cref="SpriteCamera"/>'s zoom by the screen's shape.</summary>
public abstract class ZoomAdapter : Component
{
    // Values of Ratio.
    public const float RATIO_3x2 = 0.67f;
    public const float RATIO_4x3 = 0.75f;
    public const float RATIO_16x9 = 0.56f;

    /// <summary>If true, screens of 16:9 and wider get a zoom of their own.</summary>
    public bool UseZoom;

    protected SpriteCamera _camera = null!;

    /// <summary>The screen's height divided by its width, rounded to two decimals.</summary>
    public static float Ratio =>
        (float)Math.Round((double)World.Current.Display.Size.Y / World.Current.Display.Size.X, 2);

    /// <summary>The zoom factor that the camera was created with.</summary>
    [NotAuthored]
    public float DefaultZoom { get; private set; } = 1;

    protected bool ZoomsNow => UseZoom && Ratio <= RATIO_16x9;

    protected override void OnCreated()
    {
        _camera = Object.Require<SpriteCamera>();
        DefaultZoom = _camera.ZoomFactor;
    }

    /// <summary>Scales a length so that it keeps its size on the screen at the current zoom.</summary>
    public float ZoomPoint(float length) => length * DefaultZoom / _camera.ZoomFactor;
}

/// <summary>Zooms out a little more on wide screens. It acts only when <see cref="ZoomAdapter.UseZoom"/> changes.</summary>
public sealed class TW_GameCamera : ZoomAdapter
{
    bool _lastUseZoom;

    protected override void OnFrame()
    {
        if (UseZoom == _lastUseZoom)
            return;
        _lastUseZoom = UseZoom;
        if (ZoomsNow)
            (_camera.ZoomFactor, _camera.OrthographicSize) = (0.8f, 200);
        else if (!UseZoom)
            (_camera.ZoomFactor, _camera.OrthographicSize) = (0.84f, 191);
    }
}

/// <summary>Zooms in on wide screens. It acts in the first frame, and whenever the screen's shape changes.</summary>
public sealed class TWGameCamera : ZoomAdapter
{
    float _lastRatio;

    protected override void OnFrame()
    {
        if (Ratio != _lastRatio)
            (_camera.ZoomFactor, _lastRatio) = (ZoomsNow ? 1.33f : 1, Ratio);
    }
}
