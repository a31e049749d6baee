using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The features that faces share. Each is added at a pen on the head's surface, with z pointing out.</summary>
static class DriverParts
{
    public static void Eye(Pen pen, double size)
    {
        pen = pen.Ink(0).Scale(size);
        pen.Ball(Night, 1.08, 1.2, 0.3).At(0, 0, 0.12).Ball(White, 0.95, 1.07, 0.34);
        pen.At(-0.2, -0.04, 0.33).Ball(Night, 0.52, 0.6, 0.2).At(0.14, 0.24, 0.15).Ball(White.Flat, 0.19, 0.19, 0.08);
    }

    public static void Brow(Pen pen) =>
        pen.Ink(0).Tube(Berry.Shaded, (-0.05, 0, 0, 0.014), (0, 0.028, 0.004, 0.017), (0.055, -0.01, 0, 0.012));

    public static void Cheek(Pen pen, Paint paint) => pen.Ink(0).Ball(paint.Flat, 0.048, 0.033, 0.012);

    public static void OpenMouth(Pen pen, double width)
    {
        pen = pen.Ink(0);
        pen.Pillow(Night, Outlines.Grin, width, 0.02);
        pen.At(0, -width * 0.19, 0.008).Ball(Coral.Flat, width * 0.22, width * 0.12, 0.012);
    }

    public static void Tooth(Pen pen) => pen.Ink(0).Box(White.Flat, 0.022, 0.028, 0.01, 0.5);

    /// <summary>Draws a smile on the ball that a pen has just added, by its angles from the front.</summary>
    public static void Smile(Pen head, double halfWidth, double up, double depth) =>
        head.Ink(0)
            .Tube(
                Night,
                0.012,
                Enumerable.Range(-3, 7).Select(i => head.OnSurface(halfWidth * i / 3, up - depth * (1 - i * i / 9.0)))
            );

    /// <summary>Reaches along z from the shoulder, and is the same on both sides.</summary>
    public static void Arm(Pen pen, Paint fur, Paint paw, double thickness)
    {
        pen.Ink(0.5).Tube(fur.Matt, (0, 0, 0, thickness), (0, -0.04, 0.17, thickness), (0, 0, 0.31, thickness));
        pen.Ink(0.4).At(0, 0.005, 0.34).Ball(paw.Matt, thickness * 1.2);
    }
}
