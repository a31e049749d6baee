using static Zorvane.Racing.DriverParts;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The rivals from the waist up. A body's origin is the seat, and a head's is the neck.</summary>
static class RivalModels
{
    public static readonly Paint Feather = Of("#5668B8", "#3F4690", "#8FA0E0");
    public static readonly Paint Toad = Of("#C3D341", "#8DAE3E", "#E6F08A");
    public static readonly Paint Wool = Of("#D9488A", "#A22E7C", "#F596BE");
    public static readonly Paint Muzzle = Of("#F9E0B8", "#E2B988", "#FFF6E3");

    public static void FilchaBody(Pen pen)
    {
        var body = pen.Ink(0.5).At(0, 0.06, 0).Ball(Feather, 0.25, 0.26, 0.24);
        body.Ink(0).At(0, 0, 0.1).Ball(Cream.Matt, 0.17, 0.2, 0.16);
        body.OnSurface(0, 18).At(0, 0, 0.04).Ink(0.3).Pillow(Sun, Outlines.Star, 0.16, 0.03);
        foreach (var bead in pen.Ink(0.3).Around(10))
            bead.At(0, 0.28, 0.15).Ball(Berry, 0.048);
    }

    public static void FilchaHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.22, 0.02).Ball(Feather, 0.25, 0.24, 0.24);
        head.Ink(0).At(0, -0.01, 0.07).Ball(Tin.Matt, 0.21, 0.19, 0.19);
        head.Ink(0.4).Tube(Sun, (0, -0.04, 0.22, 0.085), (0, 0, 0.42, 0.075), (0, -0.07, 0.62, 0.015));
        head.Ink(0.4).Tube(Sun.Mixed(Ember, 0.5f).Matt, (0, -0.11, 0.2, 0.05), (0, -0.13, 0.48, 0.015));
        foreach (var side in head.Mirrored)
        {
            var eye = side.OnSurface(28, 18).At(0, 0, 0.015);
            Eye(eye, 0.082);
            eye.Ink(0).At(0, 0.055, 0).Ball(Pink.Shaded, 0.078, 0.045, 0.055);
            side.Ink(0.4).Tube(Feather.Matt, (0.15, -0.04, -0.08, 0.07), (0.3, -0.03, -0.17, 0.02));
        }
        var thimble = head.At(0.02, 0.19, -0.04).Rotate(-14, 0, -10);
        thimble.Lathe(Tin, (0, 0), (0.14, 0), (0.135, 0.05), (0.11, 0.25), (0, 0.27));
        thimble.At(0, 0.02, 0).Ink(0.35).Ring(Tin.Matt, 0.135, 0.025);
        foreach (var (i, dent) in thimble.Ink(0).Around(16).Index())
            dent.At(0, i % 2 == 0 ? 0.1 : 0.17, i % 2 == 0 ? 0.124 : 0.113).Ball(Stone.Shaded, 0.015, 0.015, 0.008);
    }

    public static void FilchaTail(Pen pen)
    {
        for (var i = -1; i <= 1; i++)
        {
            var quill = pen.Ink(0.45).Rotate(-48, 0, 0).Rotate(0, 0, i * 30).At(0, 0, Math.Abs(i) * 0.03);
            quill.At(0, 0.25, 0).Ball(Feather.Matt, 0.085, 0.28, 0.035);
            quill.At(0, 0.44, 0).Ball(Berry.Matt, 0.085, 0.125, 0.045);
        }
    }

    public static void DumplockBody(Pen pen)
    {
        pen.Ink(0.5).At(0, 0.02, 0).Ball(Toad, 0.33, 0.24, 0.28);
        var bib = pen.At(0, 0.06, 0.2).Ink(0.35);
        bib.Scale(1, 1, 0.55).Lathe(Berry.Matt, Cream.Matt, 14, (0, -0.14), (0.12, -0.08), (0.24, 0.1), (0, 0.1));
        foreach (var side in pen.Ink(0.35).At(0, 0.16, -0.27).Mirrored)
            side.At(0.07, 0, 0).Ball(Berry, 0.075, 0.05, 0.04);
    }

    public static void DumplockHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.17, 0.02).Ball(Toad, 0.41, 0.24, 0.32);
        Smile(head, 52, 2, 20);
        foreach (var side in head.Mirrored)
        {
            var socket = side.At(0.16, 0.22, 0.12).Ball(Toad, 0.135);
            Eye(socket.OnSurface(4, 6).At(0, 0, -0.02), 0.092);
            Brow(socket.OnSurface(8, 62).At(0, 0, 0.02));
            Tooth(side.OnSurface(22, -7).At(0, 0, 0.005));
            foreach (var (right, up) in new[] { (72, 10), (118, 22), (140, -4), (162, 14) })
                Cheek(side.OnSurface(right, up), Pink.Shaded);
        }
        var pan = head.At(0, 0.17, -0.13).Rotate(-24, 0, 8);
        pan.Lathe(Tin, (0, 0), (0.2, 0), (0.2, 0.03), (0.2, 0.2), (0.19, 0.23), (0, 0.23));
        pan.At(0, 0.01, 0).Ink(0.35).Ring(Tin.Matt, 0.205, 0.025);
        pan.Ink(0.4).Tube(Clay.Matt, (0.18, 0.05, -0.08, 0.028), (0.5, 0.03, -0.2, 0.042));
    }

    public static void TupwickBody(Pen pen)
    {
        var fleece = pen.Ink(0.5).At(0, 0.06, -0.02).Ball(Wool.Matt, 0.26, 0.24, 0.24);
        for (var i = 0; i < 9; i++)
            fleece.OnSurface(i * 40, 8 + i % 2 * 28).At(0, 0, -0.03).Ink(0.4).Ball(Wool, 0.115);
    }

    public static void TupwickHead(Pen pen)
    {
        var head = pen.Ink(0.5).At(0, 0.2, 0.06).Ball(Muzzle, 0.22, 0.25, 0.22);
        var fleece = head.At(0, 0.02, -0.11).Ball(Wool.Matt, 0.22, 0.22, 0.17);
        foreach (var (right, up) in new[] { (180, -5), (150, 25), (210, 25), (145, -30), (215, -30) })
            fleece.OnSurface(right, up).At(0, 0, -0.03).Ink(0.35).Ball(Wool, 0.095);
        var nose = head.At(0, -0.1, 0.12).Ink(0).Ball(Muzzle.Matt, 0.155, 0.12, 0.14);
        nose.OnSurface(0, 26).Ball(Berry, 0.04, 0.028, 0.025);
        Smile(nose, 42, 2, 22);
        Tooth(nose.OnSurface(0, -33));
        foreach (var curl in head.Ink(0.4).Around(5))
            curl.At(0, 0.22, 0.1).Ball(Wool, 0.09);
        foreach (var side in head.Mirrored)
        {
            Eye(side.OnSurface(23, 16), 0.075);
            side.At(0.16, 0.13, -0.04).Rotate(0, 18, 0).Ink(0.4).Curl(Sun.Matt, 0, 0.15, 0.058);
            side.At(0.28, -0.08, 0).Rotate(0, 0, -20).Ink(0.4).Ball(Muzzle.Matt, 0.11, 0.045, 0.04);
        }
        var cup = head.At(0, 0.29, -0.02).Rotate(0, 0, 8).Ink(0.4);
        cup.Lathe(Berry.Matt, Cream.Matt, 12, (0, 0), (0.135, 0), (0.125, 0.1), (0.06, 0.16), (0, 0.16));
        cup.At(0, 0.165, 0).Ball(Cream.Matt, 0.065, 0.025, 0.065);
        cup.At(0.15, 0.075, 0).Rotate(90, 0, 0).Ink(0.3).Ring(Cream.Matt, 0.045, 0.016);
    }
}
