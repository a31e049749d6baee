using System.Numerics;
using static System.Math;

namespace Zorvane.Racing;

/// <summary>
/// A position and orientation in a model at which shapes are added: x right, y up, z forward, angles in degrees. Pens
/// are immutable: moving one returns a new pen. A model is a method that takes a pen.
/// <code>pen.At(0, 1, 0).Ball(Ember, 0.3).OnSurface(20, 10).Ball(White, 0.1, 0.1, 0.04);</code>
/// </summary>
public readonly partial record struct Pen
{
    readonly ToyMeshBuilder _mesh;

    /// <summary>How far a triangle may deviate from the true shape, in model units. Smaller shapes are left out.</summary>
    readonly double _tolerance;

    Pen(ToyMeshBuilder mesh, double tolerance, RaceTheme theme) =>
        (_mesh, _tolerance, Theme, Transform) = (mesh, tolerance, theme, Matrix4x4.Identity);

    /// <summary>The world that the model is built for.</summary>
    public RaceTheme Theme { get; }

    /// <summary>The pen and its mirror image in x.</summary>
    public Pen[] Mirrored => [this, Scale(-1, 1, 1)];

    Matrix4x4 Transform { get; init; }
    float InkWidth { get; init; }

    /// <summary>The half extents of the ball or box that was added last.</summary>
    Vector3 Radii { get; init; }

    /// <summary>The tolerance in the pen's own units.</summary>
    double Tolerance => _tolerance / Max(Direction(Vector3.UnitX).Length(), Direction(Vector3.UnitY).Length());

    /// <summary>Builds the mesh of a model.</summary>
    public static Mesh Build(Action<Pen> model, double tolerance, RaceTheme theme = default)
    {
        var mesh = new ToyMeshBuilder();
        model(new Pen(mesh, tolerance, theme));
        return mesh.ToMesh();
    }

    public Pen At(double x, double y, double z) => Then(Matrix4x4.CreateTranslation(Vector(x, y, z)));

    public Pen Rotate(double x, double y, double z) =>
        Then(Matrix4x4.CreateFromQuaternion(Space.Rotation(Vector(x, y, z))));

    public Pen Scale(double factor) => Scale(factor, factor, factor);

    public Pen Scale(double x, double y, double z) => Then(Matrix4x4.CreateScale(Vector(x, y, z)));

    /// <summary>Sets the outline's width: 1 for the track, 0.7 for items, 0.5 for vehicles, 0 for scenery.</summary>
    public Pen Ink(double width) => this with { InkWidth = (float)width };

    /// <summary>Returns the pen rotated about y in equal steps.</summary>
    public Pen[] Around(int count)
    {
        var pen = this;
        return [.. Enumerable.Range(0, count).Select(i => pen.Rotate(0, 360.0 * i / count, 0))];
    }

    /// <summary>Moves onto the ball that was added last, by angles from its front. z then points outwards.</summary>
    public Pen OnSurface(double right, double up)
    {
        var direction = Vector3.Transform(Vector3.UnitZ, Space.Rotation(Vector(-up, right, 0)));
        var (at, normal) = (direction * Radii, Vector3.Normalize(direction / Radii));
        return At(at.X, at.Y, at.Z).Rotate(-Asin(normal.Y) * 180 / PI, Atan2(normal.X, normal.Z) * 180 / PI, 0);
    }

    /// <summary>Converts a point from the pen's space to the model's.</summary>
    public Vector3 Point(double x = 0, double y = 0, double z = 0) => Vector3.Transform(Vector(x, y, z), Transform);

    Pen Then(Matrix4x4 step) => this with { Transform = step * Transform };

    Vector3 Direction(Vector3 direction) => Vector3.TransformNormal(direction, Transform);

    static Vector3 Vector(double x, double y, double z) => new((float)x, (float)y, (float)z);
}
