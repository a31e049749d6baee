using System.Numerics;

namespace Engine;

/// <summary>
/// The size of the screen area that the game renders to. The game measures in points, two per UI unit at any window
/// size, so that gesture distances are the same on every monitor.
/// </summary>
public sealed class Display
{
    /// <summary>The size in UI units that is always visible; a wider or taller screen shows more around it.</summary>
    public static readonly Vector2 ReferenceSize = new(675, 380);

    public const int PointsPerUnit = 2;

    /// <summary>The screen density that the game assumes on every device.</summary>
    public const int PointsPerInch = 210;

    const float MinAspect = 4f / 3;

    /// <summary>The widest of the shapes that monitors sell as 21:9.</summary>
    const float MaxAspect = 2.4f;

    (int Width, int Height) _window = (1280, 720);
    float? _imitatedAspect;

    /// <summary>The rendered area within the window, in pixels from the bottom left.</summary>
    public Rect Viewport { get; private set; } = new(0, 0, 1280, 720);

    /// <summary>The size of the rendered area in pixels.</summary>
    public Vector2 Pixels => Viewport.Size;

    /// <summary>The width in pixels that the window can grow to. Without a monitor it is the current width.</summary>
    public int MonitorWidth
    {
        get => Math.Max(field, (int)Pixels.X);
        set;
    }

    public float PixelsPerUnit => MathF.Min(Pixels.X / ReferenceSize.X, Pixels.Y / ReferenceSize.Y);

    public float PixelsPerPoint => PixelsPerUnit / PointsPerUnit;

    /// <summary>Width and height in points.</summary>
    public Vector2 Size => Pixels / PixelsPerPoint;

    public float Aspect => Pixels.X / Pixels.Y;

    /// <summary>The part of the screen, in points, that no notch or rounded corner covers.</summary>
    public Rect SafeArea => _safeArea ?? new Rect(0, 0, Size.X, Size.Y);

    Rect? _safeArea;

    public void SetSafeArea(Rect? area)
    {
        _safeArea = area;
        Resized.Raise();
    }

    /// <summary>Raised after the size or the safe area has changed.</summary>
    public Signal Resized { get; } = new();

    /// <summary>
    /// Fits the rendered area into a window of this many pixels. The game is made for landscape screens, so a window
    /// outside 4:3 to 21:9 is letterboxed.
    /// </summary>
    public void FitWindow(int width, int height)
    {
        _window = (width, height);
        var usedWidth = Math.Min(width, (int)MathF.Round(height * (_imitatedAspect ?? MaxAspect)));
        var usedHeight = Math.Min(height, (int)MathF.Round(width / (_imitatedAspect ?? MinAspect)));
        SetViewport((width - usedWidth) / 2, (height - usedHeight) / 2, usedWidth, usedHeight);
    }

    /// <summary>
    /// Letterboxes the window to the shape of a screen with this resolution, which gives the game that screen's size
    /// in points. Null ends it.
    /// </summary>
    public void Imitate(Vector2? resolution)
    {
        _imitatedAspect = resolution?.X / resolution?.Y;
        FitWindow(_window.Width, _window.Height);
    }

    /// <summary>Sets the size of the rendered area in pixels, whatever its shape.</summary>
    public void Resize(int width, int height) => SetViewport(0, 0, width, height);

    /// <summary>Converts window pixels, counted from the bottom left, to points in the rendered area.</summary>
    public Vector2 WindowToPoints(Vector2 pixel) => (pixel - Viewport.Min) / PixelsPerPoint;

    void SetViewport(int x, int y, int width, int height)
    {
        var oldSize = Pixels;
        Viewport = new Rect(x, y, Math.Max(1, width), Math.Max(1, height));
        if (Pixels != oldSize)
            Resized.Raise();
    }
}
