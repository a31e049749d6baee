using System.Numerics;

namespace MeshTools;

/// <summary>A line that a <see cref="LineGL"/> draws.</summary>
public sealed class LineGLVO(IReadOnlyList<Vector3> points, float width, Color color, bool autoDelete)
{
    /// <summary>The centre line in world space. It is read anew for every frame.</summary>
    public IReadOnlyList<Vector3> Points { get; set; } = points;

    public Color Color { get; set; } = color;

    public float Width { get; set; } = width;

    /// <summary>If true, the line is removed after the first frame that shows it.</summary>
    public bool AutoDelete { get; set; } = autoDelete;

    /// <summary>If true, the width wobbles like a marker's.</summary>
    public bool VariableWidth { get; set; }

    /// <summary>If true, both ends taper.</summary>
    public bool Stretch { get; set; }

    /// <summary>If true, each quad starts at the previous quad's far edge.</summary>
    public bool Continuous { get; set; }
}

/// <summary>
/// Draws lines without meshes, on top of everything else that the camera on its object sees. The methods that register
/// a line return null if it has no points.
/// </summary>
public sealed class LineGL : Component
{
    readonly List<LineGLVO> _lines = [];

    /// <summary>The material, or null for plain colours.</summary>
    public Material? LineMaterial { get; set; }

    public LineGLVO? Build(IReadOnlyList<Vector3> points, float width, Color color, bool autoDelete = false) =>
        Register(points, new(points, width, color, autoDelete));

    public LineGLVO? BuildContinuousLine(
        IReadOnlyList<Vector3> points,
        float width,
        Color color,
        bool autoDelete = false
    ) => Register(points, new(points, width, color, autoDelete) { Continuous = true });

    /// <summary>Registers a smooth, wobbling line through the points.</summary>
    /// <param name="continuous">True to close a line whose last point repeats its first. Needs three points.</param>
    public LineGLVO? BuildSpline(
        IReadOnlyList<Vector3> points,
        float width,
        Color color,
        bool autoDelete = false,
        bool continuous = false,
        bool stretch = false
    )
    {
        var closes = continuous && points.Count >= 3;
        List<Vector3> knots = [.. points];
        if (closes)
            knots.Remove(knots[^1]);
        var curve = MeshUtils.CatmullRom(knots);
        if (closes)
            curve.Add(curve[0]);
        return Register(
            points,
            new(curve, width, color, autoDelete)
            {
                Continuous = true,
                VariableWidth = true,
                Stretch = stretch,
            }
        );
    }

    /// <summary>Registers a smooth line through the points that tapers at both ends.</summary>
    public LineGLVO? BuildStretchLine(
        IReadOnlyList<Vector3> points,
        float width,
        Color color,
        bool autoDelete = false
    ) =>
        Register(
            points,
            new(MeshUtils.CatmullRom(points), width, color, autoDelete) { Continuous = true, Stretch = true }
        );

    public void ClearLines() => _lines.Clear();

    public void ClearLine(LineGLVO line) => _lines.Remove(line);

    protected override void OnEnabled() => Object.Require<Camera>().Drawn.Add(Draw);

    protected override void OnDisabled() => Object.Get<Camera>()?.Drawn.Remove(Draw);

    LineGLVO? Register(IReadOnlyList<Vector3> givenPoints, LineGLVO line)
    {
        if (givenPoints.Count == 0)
            return null;
        _lines.Add(line);
        return line;
    }

    void Draw(DrawContext context)
    {
        Random? wobble = null;
        foreach (var line in _lines)
        {
            Vector3 previousSide = default;
            for (var i = 1; i < line.Points.Count; i++)
            {
                var (start, end) = (line.Points[i - 1], line.Points[i]);
                var normal = MeshUtils.LeftNormal(start.AsVector2(), end.AsVector2());
                var side = new Vector3(normal, 0) * WidthAt(line, i, ref wobble) / 2;
                var startSide = line.Continuous && i > 1 ? previousSide : side;
                var quad = context.AllocateQuads(LineMaterial, null, 1);
                quad[0] = new Vertex(start - startSide, Vector2.Zero, line.Color.Packed);
                quad[1] = new Vertex(start + startSide, Vector2.UnitY, line.Color.Packed);
                quad[2] = new Vertex(end + side, Vector2.One, line.Color.Packed);
                quad[3] = new Vertex(end - side, Vector2.UnitX, line.Color.Packed);
                previousSide = side;
            }
        }
        _lines.RemoveAll(static line => line.AutoDelete);
    }

    static float WidthAt(LineGLVO line, int index, ref Random? wobble)
    {
        const int EndPoints = MarkerLineStyle.EndPoints;
        var width = line.VariableWidth
            ? MarkerLineStyle.Wobble(line.Width, index, wobble ??= MarkerLineStyle.NewWobble())
            : line.Width;
        var tail = line.Points.Count - EndPoints;
        if (line.Stretch && index < EndPoints)
            return line.Width - (EndPoints - index) / 50f;
        if (line.Stretch && index > tail)
            return MarkerLineStyle.Taper(
                line.Width,
                index - tail,
                Vector3.Distance(line.Points[index], line.Points[tail])
            );
        return width;
    }
}
