using System.Numerics;
using Zorvane.Racing;

namespace Bake.Tracks;

/// <summary>A world's colours. Each is a base colour followed by its shadow.</summary>
/// <param name="Ground">The top and the front of the slab that every piece lies on.</param>
sealed record Palette(string[] Ground, string[] Road, string[] Wall, string[] PaleWall);

/// <summary>Draws a road piece as the designer shows it: from above, with higher road further up.</summary>
sealed class RoadDrawing
{
    public const float Rise = 100 * GridGeometry.RisePerLevel / GridGeometry.TILE_HEIGHT;
    const float HalfWidth = 28;
    const int Planks = 6;

    static readonly Vector2 _centre = new(50);

    /// <summary>
    /// Planks get lighter towards the top, which shows the slope of a ramp that runs up or down the grid.
    /// </summary>
    static readonly string[] _rampPlanks = ["#A9683A", "#BA7E4B", "#C9945E", "#D6A871", "#E2BA84", "#EFCE9C"];

    readonly Sketch _sketch = new();
    readonly RoadShape _shape;
    readonly Palette _palette;
    readonly bool _isBare;
    readonly int _from;
    readonly int _to;

    RoadDrawing(RoadShape shape, Palette palette, bool isBare)
    {
        (_shape, _palette, _isBare, _from) = (shape, palette, isBare, shape.OpenSides[0]);
        _to = shape.OpenSides is [_, var other] ? other : GridGeometry.Opposite(_from);
        if (shape.OpenSides.Length == TrackPieceData.Sides)
            DrawCrossroad();
        else if (shape.Kind is RoadKind.Ramp or RoadKind.Bridge or RoadKind.Jump)
            DrawDeck();
        else
            DrawFlat();
    }

    bool IsBend => _to != GridGeometry.Opposite(_from);

    bool IsVertical => !IsBend && _from % 2 == 1;

    /// <summary>Returns the shapes of one cell of the piece.</summary>
    /// <param name="isBare">True leaves out the shadow on the world's ground.</param>
    public static string Draw(RoadShape shape, Palette palette, bool isBare) =>
        new RoadDrawing(shape, palette, isBare)._sketch.ToString();

    static Vector2 Outward(int side) => new(GridGeometry.Step(side).X, GridGeometry.Step(side).Y);

    /// <summary>Returns a point on the ground, at a share of the way and a distance from the centre line.</summary>
    /// <param name="across">In a bend, positive is the outside; on a straight, down or right.</param>
    Vector2 Ground(float share, float across)
    {
        if (!IsBend)
            return _centre
                + Outward(_from) * (50 - 100 * share)
                + (IsVertical ? Vector2.UnitX : Vector2.UnitY) * across;
        var (sine, cosine) = MathF.SinCos(share * MathF.PI / 2);
        var corner = _centre + 50 * (Outward(_from) + Outward(_to));
        return corner - (Outward(_to) * cosine + Outward(_from) * sine) * (50 + across);
    }

    float HeightAt(float share) =>
        _shape.Kind switch
        {
            RoadKind.Bridge => 1,
            RoadKind.Ramp => share * share * (3 - 2 * share),
            RoadKind.Jump => share * share / 2,
            _ => 0,
        };

    Vector2 Deck(float share, float across) => Ground(share, across) - new Vector2(0, Rise * HeightAt(share));

    static IEnumerable<Vector2> Along(Func<float, float, Vector2> course, float from, float to, float across) =>
        Enumerable.Range(0, 13).Select(i => course(float.Lerp(from, to, i / 12f), across));

    /// <summary>Returns the outline of a stretch. It is a little too long, so that neighbours leave no seam.</summary>
    static IEnumerable<Vector2> Strip(Func<float, float, Vector2> course, float from, float to, float half) =>
        Along(course, from - 0.008f, to + 0.008f, -half).Concat(Along(course, to + 0.008f, from - 0.008f, half));

    void DrawFlat()
    {
        var isEnd = _shape.Kind is RoadKind.Start or RoadKind.Finish;
        var end = isEnd ? 0.93f : 1;
        if (!_isBare)
            _sketch.Fill(_palette.Ground[1], Strip(Ground, 0, end, HalfWidth + 10));
        _sketch.Fill(_palette.Road[1], Strip(Ground, 0, end, HalfWidth));
        _sketch.Fill(_palette.Road[0], Strip(Ground, 0, end, HalfWidth - 9));
        if (isEnd)
            DrawChequers(_shape.Kind == RoadKind.Start ? 0.08f : 0.3f, _shape.Kind == RoadKind.Start ? 2 : 4);
        else
            foreach (var middle in (float[])[0.25f, 0.75f])
                _sketch.Line("#FFFAF1", 4, Along(Ground, middle - 0.07f, middle + 0.07f, 0));
        DrawWalls();
        if (isEnd)
            DrawBolster(
                [Ground(0.92f, -HalfWidth + 2), Ground(0.92f, HalfWidth - 2)],
                _shape.Kind == RoadKind.Start ? ["#4CC3FF", "#2F93E2"] : ["#FFC93C", "#F59B31"]
            );
        if (_shape.Kind == RoadKind.Finish)
            DrawFlag(Ground(0.6f, IsVertical ? HalfWidth : -HalfWidth));
    }

    void DrawChequers(float from, int rows)
    {
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < 5; column++)
        {
            var across = (column - 2) * 10;
            var color = (row + column) % 2 == 0 ? "#FFF6E3" : "#7B4FE0";
            _sketch.Line(color, 10, Along(Ground, from + row * 0.1f, from + (row + 1) * 0.1f, across), "butt");
        }
    }

    void DrawFlag(Vector2 foot)
    {
        var top = foot - new Vector2(0, 46);
        _sketch.Box("#FFF6E3", top.X, top.Y, 21, 21, 2, ink: 5);
        for (var i = 0; i < 9; i++)
            _sketch.Box(i % 2 == 0 ? "#7B4FE0" : "#FFF6E3", top.X + i % 3 * 7, top.Y + i / 3 * 7, 7, 7);
        _sketch.Line(Sketch.Ink, 8.5f, [foot, top]);
        _sketch.Line("#FFC93C", 4, [foot, top]);
    }

    void DrawCrossroad()
    {
        if (!_isBare)
            Cross(_palette.Ground[1], HalfWidth + 10);
        Cross(_palette.Road[1], HalfWidth);
        Cross(_palette.Road[0], HalfWidth - 9);
        _sketch.Box("#FFFAF1", 46, 46, 8, 8, 4);
        for (var side = 0; side < TrackPieceData.Sides; side++)
        {
            var (one, other) = (Outward(side), Outward((side + 1) % TrackPieceData.Sides));
            var corner = _centre + (one + other) * HalfWidth;
            DrawBolster([corner + one * 15, corner + one * 3, corner + other * 3, corner + other * 15], _palette.Wall);
        }

        void Cross(string color, float half)
        {
            _sketch.Box(color, -0.8f, 50 - half, 101.6f, 2 * half);
            _sketch.Box(color, 50 - half, -0.8f, 2 * half, 101.6f);
        }
    }

    void DrawDeck()
    {
        if (!_isBare)
            _sketch.Fill(_palette.Ground[1], Strip(Ground, 0, 1, HalfWidth + (IsVertical ? 18 : 10)));
        DrawPillars();
        var underside = new Vector2(0, 9);
        foreach (var across in (float[])[-HalfWidth, HalfWidth])
        {
            _sketch.Line(Sketch.Ink, 13, Along(Deck, 0, 1, across).Select(point => point + underside), "butt");
            _sketch.Line("#B5713C", 8, Along(Deck, 0, 1, across).Select(point => point + underside), "butt");
        }
        for (var i = 0f; i < Planks; i++)
            _sketch.Fill(PlankColor((int)i), Strip(Deck, i / Planks, (i + 1) / Planks, HalfWidth));
        for (var i = 1f; i < Planks; i++)
            _sketch.Line("#B5713C", 1.6f, [Deck(i / Planks, -HalfWidth), Deck(i / Planks, HalfWidth)], "butt");
        if (_shape.Kind == RoadKind.Jump)
        {
            DrawLip();
            DrawArrow();
        }
        DrawWalls();
    }

    string PlankColor(int index) =>
        _shape.Kind == RoadKind.Jump ? (index % 2 == 0 ? "#7BE6D0" : "#4FD4BE")
        : _shape.Kind == RoadKind.Ramp ? _rampPlanks[index]
        : index % 2 == 0 ? "#E0B882"
        : "#EBC794";

    void DrawPillars()
    {
        // Pillars under the deck of a vertical road would be hidden, so they stand beside it.
        float[] sides = IsVertical ? [-HalfWidth - 10, HalfWidth + 10] : [-HalfWidth, HalfWidth];
        foreach (var across in sides)
        foreach (var share in PillarsAt(across))
        {
            var (top, foot) = (Deck(share, across), Ground(share, across));
            _sketch.Box("#9AA4C2", top.X - 8, top.Y, 16, foot.Y - top.Y + 7, 6, ink: 2.6f);
            _sketch.Line("#747DA8", 4, [top + new Vector2(3.5f, 8), foot + new Vector2(3.5f, 1)]);
        }
    }

    /// <summary>Returns the shares of the way at which one side of the deck has a pillar.</summary>
    float[] PillarsAt(float across) =>
        _shape.Kind != RoadKind.Bridge ? [0.88f]
        : IsVertical || (IsBend && across < 0) ? [0.5f]
        : [0.2f, 0.8f];

    void DrawLip()
    {
        Vector2[] lip = [Deck(0.97f, -HalfWidth), Deck(0.97f, HalfWidth)];
        // A jump towards the viewer shows the wall under its lip.
        if (_to == 3)
            _sketch.Box("#0D8892", lip[0].X, lip[0].Y, 2 * HalfWidth, Rise / 2, 2, ink: 2.6f);
        _sketch.Line(Sketch.Ink, 10, lip);
        _sketch.Line("#FFC93C", 5.5f, lip);
    }

    /// <summary>Paints the way over a jump. Ramps have no arrow, because they are driven both ways.</summary>
    void DrawArrow()
    {
        foreach (var (color, width) in ((string, float)[])[("#0D8892", 10), ("#FFFAF1", 6)])
        {
            _sketch.Line(color, width, Along(Deck, 0.26f, 0.7f, 0));
            _sketch.Line(color, width, [Deck(0.55f, -12), Deck(0.72f, 0), Deck(0.55f, 12)]);
        }
    }

    void DrawWalls()
    {
        foreach (var across in (float[])[-HalfWidth, HalfWidth])
        {
            var length = IsBend ? (50 + across) * MathF.PI / 2 : 100;
            var count =
                !IsBend ? 4
                : across > 0 ? 4
                : 2;
            var gap = 5.5f / length;
            // Colours alternate from the top left, whichever way the piece is described.
            var phase = !IsBend && _from >= 2 ? 1 : 0;
            for (var i = 0f; i < count; i++)
                DrawBolster(
                    [.. Along(Deck, i / count + gap, (i + 1) / count - gap, across)],
                    (i + phase) % 2 == 0 ? _palette.Wall : _palette.PaleWall
                );
        }
    }

    void DrawBolster(Vector2[] line, string[] colors)
    {
        _sketch.Line(Sketch.Ink, 14.6f, line);
        _sketch.Line(colors[1], 10, line);
        _sketch.Line(colors[0], 7.2f, line.Select(point => point - new Vector2(0.8f, 1.2f)));
    }
}
