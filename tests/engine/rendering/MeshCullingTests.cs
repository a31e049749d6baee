/*
 * Checks which meshes reach the draw list: those whose bounds touch the camera's view, and for an
 * LodMesh the level that suits its size on screen. The constructor sets up one camera at the
 * origin looking along +x and a four-level mesh whose generator records each tolerance it is asked
 * for. Tests add renderers and read the result from BuildDrawList.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class MeshCullingTests : IDisposable
{
    readonly World _world = new();
    readonly Camera _camera = new()
    {
        Orthographic = false,
        FieldOfView = 90,
        Far = 1000,
        HalfHeight = 10,
    };
    readonly List<float> _generated = [];
    readonly LodMesh _levels;

    public MeshCullingTests()
    {
        // Twice as wide as high, and turned to look along +x.
        _world.Display.Resize(1000, 500);
        _world.Add(new SceneObject { _camera }).LocalAngles = new Vector3(0, 90, 0);
        _levels = new LodMesh(
            tolerance =>
            {
                // The lock lets the generator be called from several threads at once without
                // damaging the list.
                lock (_generated)
                    _generated.Add(tolerance);
                return UnitMesh();
            },
            finestTolerance: 0.01f,
            levelCount: 4
        );
    }

    public void Dispose() => _world.Dispose();

    /// <summary>Its bounds are the unit sphere.</summary>
    static Mesh UnitMesh() => new() { Vertices = [new(-1, 0, 0), default, new(1, 0, 0)], Triangles = [0, 1, 2] };

    /// <summary>
    /// Yields null when nothing is drawn, as the default draw call has no mesh, and throws if there
    /// is more than one call.
    /// </summary>
    Mesh? DrawnMesh() => _world.Rendering.BuildDrawList().Calls.SingleOrDefault().Mesh;

    /// <summary>
    /// At distance 10 the view reaches 10 up and 20 sideways. A unit sphere still touches the
    /// slanted planes up to 10 + 1.41 in height and 20 + 2.24 in width. Without perspective the
    /// limits are 10 + 1 and 20 + 1 at whatever distance.
    /// </summary>
    [Theory]
    [InlineData(false, 10, 0, 0, 1, true)]
    [InlineData(false, -2, 0, 0, 1, false)]
    [InlineData(false, -2, 0, 0, 3, true)]
    [InlineData(false, 1002, 0, 0, 1, false)]
    [InlineData(false, 10, 11.3f, 0, 1, true)]
    [InlineData(false, 10, 11.5f, 0, 1, false)]
    [InlineData(false, 10, 0, -22.1f, 1, true)]
    [InlineData(false, 10, 0, -22.4f, 1, false)]
    [InlineData(true, 500, 10.9f, 20.9f, 1, true)]
    [InlineData(true, 500, 11.1f, 0, 1, false)]
    public void A_mesh_is_drawn_only_if_its_bounds_reach_into_view(
        bool orthographic,
        float x,
        float y,
        float z,
        float scale,
        bool drawn
    )
    {
        _camera.Orthographic = orthographic;
        _world.Add(new SceneObject(at: new(x, y, z), scale: scale) { new MeshRenderer { Mesh = UnitMesh() } });
        _world.Add(new SceneObject(at: new(x, y, z), scale: scale) { new LodMeshRenderer { Mesh = _levels } });

        Assert.Equal(drawn ? 2 : 0, _world.Rendering.BuildDrawList().Calls.Count);
    }

    [Fact]
    public void A_changed_mesh_is_culled_by_its_new_bounds()
    {
        var mesh = UnitMesh();
        _world.Add(new SceneObject(at: new(-5, 0, 0)) { new MeshRenderer { Mesh = mesh } });
        // Draws once with the old bounds, so that bounds kept from this call would make the second
        // check fail.
        Assert.Null(DrawnMesh());

        // The mesh now reaches from -6 to 5 along x, in front of the camera.
        mesh.Vertices[2].X = 10;
        mesh.MarkChanged();

        Assert.Same(mesh, DrawnMesh());
    }

    /// <summary>
    /// A mesh ten times as large and ten times as far gets the same level. Software rendering picks
    /// a coarser one, and great distances end at the last level.
    /// </summary>
    [Theory]
    [InlineData(1, 1, false, 0)]
    [InlineData(6, 1, false, 1)]
    [InlineData(6, 1, true, 2)]
    [InlineData(60, 10, false, 1)]
    [InlineData(900, 1, false, 3)]
    public void The_level_of_detail_follows_the_size_on_screen(float distance, float scale, bool software, int level)
    {
        _world.Rendering.IsSoftware = software;
        _world.Add(new SceneObject(at: new(distance, 0, 0), scale: scale) { new LodMeshRenderer { Mesh = _levels } });

        Assert.Same(_levels[level], DrawnMesh());
    }

    [Fact]
    public void Levels_are_generated_once_and_not_before_they_are_needed()
    {
        _world.Add(new SceneObject(at: new(6, 0, 0)) { new LodMeshRenderer { Mesh = _levels } });
        _world.Step();
        Assert.Empty(_generated);

        DrawnMesh();
        // Passing the mesh twice, after one level may already exist, must not generate a level
        // again. The tolerances double from level to level; they are sorted because their order is
        // not part of the check.
        LodMesh.GenerateAll([_levels, _levels]);

        Assert.Equal([0.01f, 0.02f, 0.04f, 0.08f], _generated.Order());
    }
}
