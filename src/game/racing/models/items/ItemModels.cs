using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>What lies on the road. Things to collect are modelled about their middle, loose things about their foot.</summary>
static class ItemModels
{
    public static void Star(Pen pen) => pen.Ink(0.7).Pillow(Sun, Outlines.Star, 0.85, 0.17);

    public static void MegaStar(Pen pen)
    {
        pen.Ink(0.8).Pillow(Coral, Outlines.Star, 1.45, 0.24);
        foreach (var face in pen.Around(2))
            face.At(0, 0, 0.13).Ink(0.4).Pillow(Sun, Outlines.Star, 1.02, 0.2);
    }

    /// <summary>The world's objective, trimmed in a paint that tells the three of a track apart.</summary>
    public static void Objective(Pen pen, Paint trim)
    {
        pen = pen.Ink(0.7);
        if (pen.Theme == RaceTheme.Harbour)
            PearlShell(pen, trim);
        else if (pen.Theme == RaceTheme.Snow)
            Lantern(pen, trim);
        else
            Acorn(pen.Rotate(0, 0, -14), trim);
    }

    /// <summary>One of the world's two things that a car can knock away.</summary>
    public static void Loose(Pen pen, bool isSecond)
    {
        pen = pen.Ink(0.6).At(0, 0.03, 0);
        switch (pen.Theme, isSecond)
        {
            case (RaceTheme.Meadow, false):
                MeadowProps.Pumpkin(pen.Scale(0.36));
                break;
            case (RaceTheme.Harbour, false):
                HarbourProps.Barrel(pen.Scale(0.75));
                break;
            case (RaceTheme.Snow, false):
                SnowProps.SnowmanBody(pen.Ink(0.5).Rotate(0, -90, 0).Scale(0.26));
                break;
            case (RaceTheme.Snow, true):
                Parcel(pen);
                break;
            default:
                pen.At(0, 0.4, 0)
                    .Rotate(25, 0, 20)
                    .Lathe(
                        Sky,
                        Cream,
                        6,
                        [
                            .. Enumerable
                                .Range(0, 13)
                                .Select(i => Math.SinCos(i * Math.PI / 12))
                                .Select(on => (on.Sin * 0.4, on.Cos * 0.4)),
                        ]
                    );
                break;
        }
    }

    static void Acorn(Pen pen, Paint trim)
    {
        pen.Lathe(Sun, (0, -0.62), (0.08, -0.52), (0.42, -0.34), (0.44, 0.2), (0, 0.2));
        var cap = pen.At(0, 0.22, 0).Ball(Ember.Mixed(Clay, 0.35f), 0.5, 0.28, 0.5);
        for (var i = 0; i < 10; i++)
            cap.OnSurface(i * 36, 14 + i % 2 * 24).Ink(0).Ball(Sun.Flat, 0.07, 0.045, 0.02);
        pen.At(0, 0.08, 0).Ink(0.5).Ring(trim.Matt, 0.45, 0.06);
        pen.At(-0.03, 0.44, 0).Ink(0.45).Curl(Leaf.Matt, 0.2, 0.13, 0.045);
    }

    static void PearlShell(Pen pen, Paint trim)
    {
        var shell = Pink.Mixed(trim, 0.2f);
        foreach (var tilt in new[] { -18, 88 })
            for (var i = -2; i <= 2; i++)
                pen.At(0, -0.36, -0.24)
                    .Rotate(tilt, 0, 0)
                    .Rotate(0, 0, i * 23)
                    .Scale(1, 1, 0.5)
                    .Ink(0.55)
                    .Tube(
                        i % 2 == 0 ? shell : shell.Mixed(White, 0.4f),
                        (0, 0, 0, 0.08),
                        (0, tilt < 0 ? 0.76 : 0.55, 0, 0.17)
                    );
        pen.At(0, -0.02, 0.1).Ball(White, 0.28);
    }

    static void Lantern(Pen pen, Paint trim)
    {
        pen.Lathe(Lamplight.Flat, Lamplight.Lit, 10, (0, -0.42), (0.36, -0.42), (0.54, 0), (0.36, 0.42), (0, 0.42));
        foreach (var y in new[] { -0.43, 0.43 })
            pen.At(0, y, 0).Ball(trim, 0.3, 0.11, 0.3);
        foreach (var face in pen.Around(2))
            face.At(0, 0, 0.46).Ink(0.3).Pillow(Ember, Outlines.Star, 0.45, 0.08);
        pen.At(0, 0.62, 0).Rotate(90, 0, 0).Ink(0.45).Ring(Sun, 0.14, 0.04);
    }

    static void Parcel(Pen pen)
    {
        var box = pen.At(0, 0.34, 0).Box(Lagoon.Matt, 0.34, 0.34, 0.34, 0.25);
        foreach (var turn in box.Ink(0).Around(4))
        {
            turn.Box(Sun.Matt, 0.07, 0.355, 0.355, 0.25);
            turn.At(0.13, 0.4, 0).Ink(0.35).Ball(Sun, 0.13, 0.08, 0.07);
        }
    }
}
