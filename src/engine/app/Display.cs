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

    /// <summary>The size of the rendered area in pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(1280, 720);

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

    public void Resize(int width, int height)
    {
        var pixels = new Vector2(Math.Max(1, width), Math.Max(1, height));
        if (pixels == Pixels)
            return;
        Pixels = pixels;
        Resized.Raise();
    }
}
