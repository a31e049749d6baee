using static Zorvane.Racing.DriverParts;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The heroes from the waist up. A body's origin is the seat, and a head's is the neck.</summary>
static class HeroModels
{
    public static void RennicBody(Pen pen)
    {
        pen = pen.Ink(0.5);
        pen.Ball(Ember, 0.27, 0.2, 0.26);
        pen.At(0, 0.115, 0).Rotate(5, 0, 0).Scale(1, 1, 0.95).Ring(Sun.Matt, 0.295, 0.055);
        pen.At(0, 0.15, -0.35).Ball(Sun, 0.07);
    }

    public static void RennicHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.23, 0).Ball(Ember, 0.35, 0.33, 0.32);
        head.OnSurface(0, 86).At(0, 0, -0.005).Ball(Ember.Matt, 0.062);
        foreach (var side in head.Mirrored)
        {
            var ear = side.At(0.2, 0.23, 0).Rotate(0, 0, -28).Scale(1, 1, 0.55);
            ear.Lathe(Ember.Matt, (0, -0.08), (0.13, -0.06), (0.15, 0.08), (0.075, 0.25), (0, 0.26));
            ear.Lathe(Cream.Matt, (0, 0.12), (0.09, 0.13), (0.112, 0.2), (0.04, 0.32), (0, 0.33));
            ear.Ink(0).At(0, 0.085, 0.11).Ball(Coral.Flat, 0.065, 0.075, 0.04);
            side.OnSurface(80, 75).At(0, 0, -0.015).Ball(Ember.Matt, 0.05);
            foreach (var up in new[] { -8, 8 })
                side.OnSurface(96, up).At(0, 0, -0.035).Ball(Ember.Matt, 0.07);
            Eye(side.OnSurface(19, 15), 0.104);
            Brow(side.OnSurface(22, 43));
            Cheek(side.OnSurface(46, -9), Coral);
        }
        head.OnSurface(0, -4).Ink(0).Ball(Berry, 0.036, 0.026, 0.03);
        OpenMouth(head.OnSurface(0, -15), 0.23);
        Tooth(head.OnSurface(0, -15).At(0.025, 0.012, 0.018));
    }

    public static void RennicScarf(Pen pen)
    {
        foreach (var (lift, length) in new[] { (24, 1), (-10, 0.85) })
        {
            var tail = pen.Rotate(0, 22 + lift / 2, lift).Scale(length, 1, 0.5);
            tail.Ink(0.45)
                .Tube(
                    Sun.Matt,
                    (0, 0, 0, 0.03),
                    (0.16, -0.05, 0, 0.052),
                    (0.3, 0.02, 0, 0.062),
                    (0.42, 0.02, 0, 0.062)
                );
            tail.At(0.38, 0.02, 0).Rotate(0, 0, 90).Scale(1, 1.5, 1).Ring(Coral.Flat, 0.05, 0.02);
        }
    }

    public static void TavishBody(Pen pen)
    {
        var belly = pen.Ink(0.5).At(0, 0.03, 0).Ball(Lagoon, 0.3, 0.28, 0.26);
        belly.OnSurface(0, 8).Ink(0).At(0, 0, -0.06).Ball(Mint, 0.19, 0.18, 0.08);
    }

    public static void TavishHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.22, 0.02).Scale(1.14).Ball(Lagoon, 0.275, 0.255, 0.25);
        head.At(0, 0.1, -0.04).Rotate(-24, 0, 0).Scale(1, 1.5, 0.92).Ink(0).Ring(Clay.Matt, 0.245, 0.022);
        foreach (var side in head.Mirrored)
        {
            var ear = side.At(0.22, 0.19, -0.04).Ball(Lagoon.Matt, 0.08, 0.08, 0.05);
            ear.OnSurface(0, 0).Ink(0).Ball(Mint, 0.042, 0.042, 0.012);
            var goggle = side.At(0.095, 0.235, 0.135).Rotate(-28, 10, 0).Ink(0.35);
            goggle.Rotate(90, 0, 0).Ring(Sun, 0.07, 0.024);
            goggle.Ink(0).Ball(Sky, 0.07, 0.07, 0.035);
            Eye(side.OnSurface(20, 7), 0.082);
            Cheek(side.OnSurface(52, -16), Coral.Mixed(Pink, 0.4f));
        }
        var muzzle = head.OnSurface(0, -26).At(0, 0, -0.03).Ink(0).Ball(Mint, 0.135, 0.09, 0.07);
        muzzle.OnSurface(0, 42).Ball(Of("#23596D", "#23596D", "#64B8B0"), 0.042, 0.03, 0.03);
        Smile(muzzle, 48, 6, 32);
    }

    public static void TavishTail(Pen pen)
    {
        var tail = pen.Ink(0.5).Rotate(-28, 0, 0).At(0, 0.14, -0.04).Ball(Lagoon, 0.15, 0.2, 0.07);
        tail.OnSurface(180, 10).At(0, 0, -0.012).Ink(0).Ball(Mint, 0.085, 0.115, 0.022);
    }

    public static void SorvelBody(Pen pen)
    {
        pen.Ink(0.5).Ball(Grape, 0.15, 0.24, 0.14);
        foreach (var side in pen.Around(8))
            side.At(0, 0.21, 0.125).Ink(0.35).Ball(Cream.Matt, 0.075);
    }

    public static void SorvelHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.23, 0.02).Scale(1.1).Box(Grape, 0.25, 0.22, 0.21, 0.85);
        var face = head.At(0, -0.035, 0.075).Ink(0).Ball(Of("#DAC7E2", "#B69EEE", "#DAC7E2"), 0.215, 0.17, 0.16);
        Smile(face, 20, -28, 16);
        foreach (var side in head.Mirrored)
        {
            Eye(side.At(0.098, 0.025, 0.215).Rotate(0, 18, 0), 0.088);
            side.At(0.12, 0.17, 0).Rotate(0, 0, -14).Ink(0.4).Curl(Lilac.Matt, 0.24, 0.095, 0.024);
        }
    }

    public static void SorvelWing(Pen pen)
    {
        pen = pen.Ink(0.5).Rotate(0, 16, 0);
        pen.Rotate(0, 0, -42).At(0.17, 0.08, 0.02).Pillow(Grape.Mixed(Lilac, 0.4f).Matt, Outlines.Wing, 0.38, 0.025);
        pen.At(0.25, 0.15, 0).Pillow(Lilac.Matt, Outlines.Wing, 0.54, 0.035);
        var spot = pen.At(0.32, 0.22, 0).Ink(0);
        spot.Ball(Berry.Flat, 0.09, 0.09, 0.048).Ball(Sun.Flat, 0.06, 0.06, 0.06).Ball(Night, 0.028, 0.028, 0.068);
    }
}
