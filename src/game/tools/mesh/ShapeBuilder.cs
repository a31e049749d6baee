using System.Numerics;

namespace MeshTools;

/// <summary>Base class of the mesh builders, of which a scene has one each.</summary>
public abstract class ShapeBuilder<T> : Component
    where T : ShapeBuilder<T>, new()
{
    /// <summary>The scene's builder. One is created if there is none.</summary>
    public static T Instance =>
        World.Current.Find<T>() ?? World.Current.Add(new SceneObject(typeof(T).Name) { new T() }).Require<T>();

    /// <summary>Adds an object with an empty mesh to the scene. Without a material it shows its vertex colours.</summary>
    protected Shape NewShape(string name, Color color, Material? material)
    {
        var shape = new Shape { Col = color };
        var built = NewMeshObject(name, material);
        built.Add(shape);
        World.Add(built);
        return shape;
    }

    protected static SceneObject NewMeshObject(string name, Material? material) =>
        new(name)
        {
            new MeshRenderer
            {
                Mesh = new Mesh { Name = name + "Mesh" },
                Material = material,
            },
        };

    /// <summary>Replaces a mesh's data with flat geometry in one colour.</summary>
    protected static void Fill(Mesh mesh, IEnumerable<Vector2> vertices, Vector2[] uvs, int[] triangles, Color color)
    {
        mesh.Vertices = [.. MeshUtils.Vector2ToVector3(vertices)];
        mesh.Uvs = uvs;
        mesh.Triangles = triangles;
        mesh.Colors = [.. Enumerable.Repeat(color, uvs.Length)];
        mesh.RecalculateNormals();
        mesh.MarkChanged();
    }
}
