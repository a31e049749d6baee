using Engine;
using SkiaSharp;

namespace Bake;

/// <summary>
/// Draws the video of the scene-change cover. Leaves close in from all sides, hide the whole screen from frame
/// <see cref="Covered"/> to <see cref="StillCovered"/>, and are gone by frame <see cref="Gone"/>.
/// </summary>
static class WipeFilm
{
    const int Width = 1280;
    const int Height = 720;
    const int Covered = 11;
    const int StillCovered = 12;
    const int Gone = 20;

    /// <summary>Pixels that the leaves travel: the distance from the screen's centre to a corner.</summary>
    const float Reach = 735;

    static readonly SKPoint _center = new(Width / 2f, Height / 2f);

    // A leaf is one unit long.
    static readonly SKPath _leaf = SKPath.ParseSvgPathData(
        "M0 0C.2-.17 .38-.3 .66-.27C.9-.24 1-.08 1 0C1 .08 .9 .24 .66 .27C.38 .3 .2 .17 0 0Z"
    );
    static readonly SKPath _underside = SKPath.ParseSvgPathData("M0 0Q.5 .06 1 0V.5H0Z");
    static readonly SKPath _veins = SKPath.ParseSvgPathData(
        "M.34 .01Q.41-.08 .44-.12M.48 .01Q.55-.08 .58-.15M.62 .01Q.69-.08 .72-.18"
    );
    static readonly SKPath _fern = SKPath.ParseSvgPathData(
        "M-4 6A12 12 0 0 1 14-6A27 27 0 0 1-6 33A42 42 0 0 1-34-18A57 57 0 0 1 50-30A66 66 0 0 1 42 62Q10 92-40 78"
    );

    /// <summary>The rings of leaves, from back to front.</summary>
    static readonly Ring[] _rings =
    [
        new(15, 760, 400, 0.2f, 0, "#2A5958", "#234C50", "#3B6F68"),
        new(13, 640, 300, 0.55f, 1, "#2E7B55", "#27684F", "#4B9A6B"),
        new(12, 560, 215, 0.1f, 2, "#35A565", "#2E8B57", "#6FCB7E"),
        new(11, 470, 70, 0.7f, 3, "#5CCB5F", "#35A565", "#B2F08E"),
    ];

    sealed record Ring(
        int Leaves,
        float Length,
        float Gap,
        float Phase,
        int Delay,
        string Base,
        string Shadow,
        string Light
    );

    public static List<Texture> Draw() => [.. Enumerable.Range(0, Gone + 2).Select(Draw)];

    static Texture Draw(int frame)
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        if (frame is > 0 and < Gone)
        {
            var closing = frame <= StillCovered;
            // The dark background stays behind the tips of the rearmost leaves and closes with them.
            var open = 1 - Closed(frame, 0);
            FillAround(canvas, (Tip(_rings[0], open) + 130) * MathF.Min(1, open * 8));
            for (var i = 0; i < _rings.Length; i++)
                DrawRing(canvas, _rings[i], Closed(frame, _rings[i].Delay), closing);
            DrawFern(canvas, Closed(frame, 3), closing);
        }
        using var image = surface.Snapshot();
        var pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* target = pixels)
                image.ReadPixels(info.WithAlphaType(SKAlphaType.Unpremul), (nint)target, info.RowBytes, 0, 0);
        }
        return new Texture(Width, Height, pixels);
    }

    /// <summary>
    /// Returns how far a ring has closed in a frame, from 0 to 1. A larger delay closes later and opens earlier.
    /// </summary>
    static float Closed(int frame, int delay)
    {
        if (frame is >= Covered and <= StillCovered)
            return 1;
        var fraction =
            frame < Covered
                ? (frame - delay * 0.7f) / (Covered - 1 - delay * 0.7f)
                : (Gone - delay * 0.5f - frame) / (Gone - delay * 0.5f - StillCovered);
        fraction = Math.Clamp(fraction, 0, 1);
        return frame < Covered ? 1 - MathF.Pow(1 - fraction, 2.2f) : fraction * fraction * (3 - 2 * fraction);
    }

    static void FillAround(SKCanvas canvas, float hole)
    {
        canvas.Save();
        using var ground = Fill("#1E4347");
        using var opening = Circle(hole);
        canvas.Translate(_center);
        canvas.ClipPath(opening, SKClipOperation.Difference, antialias: true);
        canvas.DrawPaint(ground);
        canvas.Restore();
    }

    /// <summary>Returns the distance in pixels from the screen's centre to the tips of a ring's leaves.</summary>
    static float Tip(Ring ring, float open) => ring.Gap * 0.45f + open * Reach;

    static void DrawRing(SKCanvas canvas, Ring ring, float closed, bool closing)
    {
        if (closed <= 0)
            return;
        // The leaves keep rotating in the same direction while closing and opening.
        var twist = (closing ? -1 : 1) * (1 - closed) * 38;
        var tip = Tip(ring, 1 - closed);
        for (var i = 0; i < ring.Leaves; i++)
        {
            canvas.Save();
            canvas.Translate(_center);
            canvas.RotateDegrees((i + ring.Phase) * 360f / ring.Leaves + twist);
            // Stagger the leaves, so that the opening is not a perfect circle.
            canvas.Translate(tip + i % 3 * 22, 0);
            canvas.RotateDegrees(i % 2 == 0 ? 7 : -6);
            DrawLeaf(canvas, ring);
            canvas.Restore();
        }
    }

    /// <summary>Draws a leaf with its tip at the origin and its stem to the right.</summary>
    static void DrawLeaf(SKCanvas canvas, Ring ring)
    {
        canvas.Scale(ring.Length);
        using var body = Fill(ring.Base);
        canvas.DrawPath(_leaf, body);
        canvas.ClipPath(_leaf, antialias: true);
        using var shadow = Fill(ring.Shadow);
        canvas.DrawPath(_underside, shadow);
        using var light = Stroke(ring.Light, 0.016f);
        canvas.DrawPath(_veins, light);
    }

    /// <summary>Draws the curled fern emblem in the centre of the screen.</summary>
    static void DrawFern(SKCanvas canvas, float closed, bool closing)
    {
        var size = Math.Clamp((closed - 0.55f) / 0.45f, 0, 1);
        if (size <= 0)
            return;
        canvas.Save();
        canvas.Translate(_center);
        canvas.RotateDegrees((closing ? -1 : 1) * (1 - size) * 160);
        canvas.Scale(size);
        using var ground = Fill("#1F6A57");
        canvas.DrawCircle(0, 0, 128, ground);
        using var rim = Fill("#2E8B57");
        canvas.DrawCircle(-4, -5, 118, rim);
        using var stem = Stroke("#FFC93C", 19);
        canvas.DrawPath(_fern, stem);
        using var glint = Stroke("#FFEB94", 6);
        canvas.Translate(-2.5f, -4);
        canvas.DrawPath(_fern, glint);
        canvas.Restore();
    }

    static SKPath Circle(float radius)
    {
        using var builder = new SKPathBuilder();
        builder.AddCircle(0, 0, radius);
        return builder.Detach();
    }

    static SKPaint Fill(string color) => new() { Color = SKColor.Parse(color), IsAntialias = true };

    static SKPaint Stroke(string color, float width) =>
        new()
        {
            Color = SKColor.Parse(color),
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
}
