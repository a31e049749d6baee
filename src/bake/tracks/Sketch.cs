using System.Numerics;
using System.Text;
using static System.FormattableString;

namespace Bake.Tracks;

/// <summary>Collects SVG shapes, in units of which a cell has 100. y points down.</summary>
sealed class Sketch
{
    public const string Ink = "#2B1E4A";

    readonly StringBuilder _svg = new();

    public void Fill(string color, IEnumerable<Vector2> outline) =>
        _svg.Append(Invariant($"<path d='{PathOf(outline)}Z' fill='{color}'/>"));

    public void Line(string color, float width, IEnumerable<Vector2> points, string cap = "round") =>
        _svg.Append(
            Invariant($"<path d='{PathOf(points)}' fill='none' stroke='{color}' stroke-width='{width}' ")
                + $"stroke-linecap='{cap}' stroke-linejoin='round'/>"
        );

    public void Box(string color, float x, float y, float width, float height, float radius = 0, float ink = 0) =>
        _svg.Append(
            Invariant($"<rect x='{x}' y='{y}' width='{width}' height='{height}' rx='{radius}' fill='{color}' ")
                + (ink > 0 ? Invariant($"stroke='{Ink}' stroke-width='{ink}'/>") : "/>")
        );

    /// <summary>Adds shapes, scaled about the origin and then moved.</summary>
    public void Add(string shapes, Vector2 offset, float scale) =>
        _svg.Append(Invariant($"<g transform='translate({offset.X} {offset.Y}) scale({scale})'>{shapes}</g>"));

    public override string ToString() => _svg.ToString();

    static string PathOf(IEnumerable<Vector2> points) =>
        "M" + string.Join('L', points.Select(point => Invariant($"{point.X:0.##} {point.Y:0.##}")));
}
