using System.Numerics;

namespace Engine;

/// <summary>
/// The size of the picture. The game counts in points, two to an interface unit whatever the window's size, so that a
/// distance for a finger is the same on every monitor.
/// </summary>
public sealed class Display
{
    /// <summary>The interface that always fits into the window; wider or higher windows show more around it.</summary>
    public static readonly Vector2 Reference = new(675, 380);

    public const int PointsPerUnit = 2;

    /// <summary>Points an inch, as devices report it.</summary>
    public const int PointsPerInch = 210;

    /// <summary>The window's real pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(1280, 720);

    /// <summary>Pixels of the window that one interface unit covers.</summary>
    public float PixelsPerUnit => MathF.Min(Pixels.X / Reference.X, Pixels.Y / Reference.Y);

    public float PixelsPerPoint => PixelsPerUnit / PointsPerUnit;

    /// <summary>Width and height in points.</summary>
    public Vector2 Size => Pixels / PixelsPerPoint;

    public float Aspect => Pixels.X / Pixels.Y;

    /// <summary>The part in points that no notch or rounded corner covers.</summary>
    public Rect SafeArea => _safeArea ?? new Rect(0, 0, Size.X, Size.Y);

    Rect? _safeArea;

    public void SetSafeArea(Rect? area)
    {
        _safeArea = area;
        Resized.Raise();
    }

    /// <summary>Raised with the new size, or the new safe area, in place.</summary>
    public Signal Resized { get; } = new();

    public void Resize(int width, int height)
    {
        var pixels = new Vector2(Math.Max(1, width), Math.Max(1, height));
        if (pixels == Pixels)
            return;
        Pixels = pixels;
        Resized.Raise();
    }
}
