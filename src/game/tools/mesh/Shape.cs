using System.Numerics;

namespace MeshTools;

/// <summary>The handle of a line, circle or polygon that a builder has made. It is on the object that has the mesh.</summary>
public sealed class Shape : Component
{
    public SceneObject BuiltObject => Object;

    /// <summary>The width and height of a circle or polygon.</summary>
    public Vector2 BoundingBox { get; set; }

    /// <summary>The value of <see cref="Mesh2D.UVBounds"/> when the polygon was built.</summary>
    public Vector2 UVBounds { get; set; }

    /// <summary>The area of the bounding box, not of the outline.</summary>
    public float Area => BoundingBox.X * BoundingBox.Y;

    /// <summary>The outline.</summary>
    public Vector2[] Points { get; set; } = [];

    /// <summary>The centre line that a line was built from.</summary>
    public Vector2[] LinePoints { get; set; } = [];

    public Polygon? Polygon { get; set; }

    /// <summary>For the caller's use; no builder sets it.</summary>
    public float Radius { get; set; }

    /// <summary>The colour that a rebuild of a line or circle uses unless it is given another.</summary>
    public Color Col { get; set; }

    public BaseLineStyle? LineStyle { get; set; }

    public Mesh Mesh => Object.Require<MeshRenderer>().Mesh!;

    protected override void OnDestroyed() => LineStyle = null;
}
