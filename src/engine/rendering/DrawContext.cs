using System.Numerics;

namespace Engine;

/// <summary>
/// Appends quads and meshes to the draw list. Consecutive quads with the same material, texture and clip region are
/// merged into one draw call.
/// </summary>
public sealed class DrawContext
{
    readonly DrawList _list;

    internal DrawContext(DrawList list) => _list = list;

    /// <summary>The camera of the current pass.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>What <see cref="Camera"/> sees, for skipping geometry that is out of view.</summary>
    public Frustum Frustum { get; internal set; }

    internal ClipRegion? ClipRegion { get; set; }

    /// <summary>
    /// Appends quads and returns their vertices for the caller to fill in: four per quad, in world space, clockwise
    /// from the lower left.
    /// </summary>
    public Span<Vertex> AllocateQuads(Material? material, Texture? texture, int count)
    {
        material ??= Material.Default;
        texture = material.Texture ?? texture;
        var first = _list.VertexCount;
        _list.VertexCount += count * 4;
        if (_list.VertexCount > _list.Vertices.Length)
            Array.Resize(ref _list.Vertices, Math.Max(_list.VertexCount, _list.Vertices.Length * 2));

        var calls = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_list.Calls);
        if (
            calls.Length > _list.Passes[^1].FirstCall
            && calls[^1] is { Mesh: null } last
            && last.Material == material
            && last.Texture == texture
            && last.ClipRegion == ClipRegion
        )
            calls[^1].QuadCount += count;
        else
            _list.Calls.Add(
                new DrawCall
                {
                    Material = material,
                    Texture = texture,
                    ClipRegion = ClipRegion,
                    FirstQuad = first / 4,
                    QuadCount = count,
                }
            );
        return _list.Vertices.AsSpan(first, count * 4);
    }

    /// <summary>Draws a rectangle given in an object's local space.</summary>
    /// <param name="toWorld">The object's local-to-world matrix.</param>
    /// <param name="rect">The rectangle in local space.</param>
    /// <param name="uvRect">The area of the texture, in UVs from the bottom left.</param>
    /// <param name="color">Multiplied with the texture.</param>
    /// <param name="texture">The texture, or null for a plain colour.</param>
    /// <param name="material">The material, or null for the default material.</param>
    public void DrawQuad(
        in Matrix4x4 toWorld,
        Rect rect,
        Rect uvRect,
        Color color,
        Texture? texture,
        Material? material = null
    )
    {
        var quad = AllocateQuads(material, texture, 1);
        var packed = color.Packed;
        var corner = Vector3.Transform(new Vector3(rect.X, rect.Y, 0), toWorld);
        var right = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13) * rect.Width;
        var up = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23) * rect.Height;
        var (min, max) = (uvRect.Min, uvRect.Max);
        quad[0] = new Vertex(corner, min, packed);
        quad[1] = new Vertex(corner + up, new Vector2(min.X, max.Y), packed);
        quad[2] = new Vertex(corner + up + right, max, packed);
        quad[3] = new Vertex(corner + right, new Vector2(max.X, min.Y), packed);
    }

    public void DrawMesh(Mesh mesh, in Matrix4x4 toWorld, Color tint, Material? material = null) =>
        _list.Calls.Add(
            new DrawCall
            {
                Mesh = mesh,
                Material = material ?? Material.Default,
                Texture = material?.Texture,
                ClipRegion = ClipRegion,
                ToWorld = toWorld,
                Tint = tint,
            }
        );
}
