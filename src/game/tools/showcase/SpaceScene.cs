/*
 * Renders two cubes on a layer of their own with two perspective cameras. One draws them over the
 * stage and is steered by a director with two virtual cameras; the other looks down from above
 * into a render texture, which a panel on the stage displays. AlternatingPriority switches the
 * main view by changing a priority, and Spinner turns the cubes.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// Shows 3D rendering: cubes that the pointer spins, a custom shader, a render texture on a panel, virtual cameras and
/// a post-processing pass.
/// </summary>
static class SpaceScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        // A layer number, which the cubes take as it is and the cameras as a bit: 1 << 1 = 2.
        // Using the one constant for both keeps the cubes visible to the two cameras.
        const int solids = 1;
        // Shared by the camera that draws into it and the picture that shows it.
        var renderTexture = new RenderTexture(512, 512, "Mirror");
        // Clears only depth, so the cubes appear on top of the stage's background and panel.
        var camera = new Camera
        {
            Orthographic = false,
            FieldOfView = 45,
            Order = 1,
            ClearMode = ClearMode.Depth,
            LayerMask = 1 << solids,
        };
        camera.PostEffects.Add(new PostEffect(new Material { Shader = art.Shader("rim") }));
        yield return ShowcaseScenes.Stage(
            "#7BE6D0",
            new SceneObject("Mirror")
            {
                UiRect.Box(210, 30, 200, 200),
                new Image { Sprite = art["panel"] },
                new SceneObject("Picture")
                {
                    UiRect.Fill(14),
                    new RawImage { Texture = renderTexture },
                },
            }
        );
        // Starts with the position and field of view of "Front", so the picture does not jump when
        // the director takes up that view.
        yield return new SceneObject("Eye", at: new Vector3(0, 0, -8)) { camera, new CameraDirector() };
        yield return new SceneObject("Front", at: new Vector3(0, 0, -8)) { new VirtualCamera { FieldOfView = 45 } };
        yield return new SceneObject("Side", at: new Vector3(-4, 2, -9))
        {
            new VirtualCamera { FieldOfView = 40, Priority = -1 },
            new AlternatingPriority(),
        };
        yield return new SceneObject("Sun") { new SceneLight(), new Sunshine() };
        // Its x of -1.5 is nearly midway between the cubes at -2.8 and -0.3. The clear background
        // lets the panel show through around them.
        yield return new SceneObject("Other eye", at: new Vector3(-1.5f, 5, 0))
        {
            new Camera
            {
                Orthographic = false,
                LayerMask = 1 << solids,
                Target = renderTexture,
                Background = Color.Clear,
            },
            new LooksDown(),
        };

        var toy = new Material
        {
            DepthTest = true,
            CullBackFaces = true,
            Shader = art.Shader("toy"),
        };
        foreach (var (x, color) in new[] { (-2.8f, "#FF8A3D"), (-0.3f, "#4CC3FF") })
        {
            // Each cube gets its own copy, since setting the paint on a shared material would
            // recolour both.
            var own = toy.Copy();
            own.Set("paint", Color.Hex(color));
            yield return new SceneObject("Cube", at: new Vector3(x, 0, 0), scale: 0.8f, layer: solids)
            {
                new MeshRenderer { Mesh = Cube(), Material = own },
                new Spinner(),
            };
        }
    }

    /// <summary>
    /// Builds a cube with edges of length 2 around the origin. The faces share no vertices, 24 in
    /// all, so the recalculated normals stay flat instead of being smoothed across the edges.
    /// </summary>
    static Mesh Cube()
    {
        var vertices = new List<Vector3>();
        var triangles = new List<int>();
        foreach (
            var normal in new[]
            {
                Vector3.UnitX,
                -Vector3.UnitX,
                Vector3.UnitY,
                -Vector3.UnitY,
                Vector3.UnitZ,
                -Vector3.UnitZ,
            }
        )
        {
            // Rotating the components gives a unit vector at right angles to the normal: (1, 0, 0)
            // becomes (0, 0, 1), and the cross product then gives up = (0, 1, 0). For the opposite
            // normal the side flips too, which keeps the winding consistent as seen from outside;
            // back-face culling depends on that.
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(side, normal);
            var first = vertices.Count;
            vertices.AddRange([normal - side - up, normal - side + up, normal + side + up, normal + side - up]);
            // Two triangles over the four corners just added. For the second face, first is 4,
            // which gives 4, 5, 6 and 4, 6, 7.
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        var cube = new Mesh { Vertices = [.. vertices], Triangles = [.. triangles] };
        cube.RecalculateNormals();
        return cube;
    }

    /// <summary>Rotates its object slowly, or at the speed of the pointer's drag.</summary>
    sealed class Spinner : Component
    {
        static readonly Vector3 _idleSpin = new(0.5f, 0.8f, 0);

        Vector3 _spin = _idleSpin;

        protected override void OnFrame()
        {
            var pointer = World.Input.Pointer(0);
            // Dragging up or down turns about the x axis, and dragging sideways about the y axis.
            var push = new Vector3(pointer.Delta.Y, -pointer.Delta.X, 0) * 0.3f;
            // Follows a drag quickly but returns to the idle spin slowly: at 2 percent per frame,
            // about half of the difference is left after 35 frames.
            _spin = Vector3.Lerp(_spin, pointer.IsDown ? push : _idleSpin, pointer.IsDown ? 0.3f : 0.02f);
            // The new turn stands on the left, so it is about the parent's axes, and a drag keeps
            // its direction however the cube is already turned.
            Object.LocalRotation = Space.Rotation(_spin) * Object.LocalRotation;
        }
    }

    /// <summary>Makes its virtual camera live for a few seconds at a time by flipping its priority.</summary>
    sealed class AlternatingPriority : Component
    {
        protected override void OnStarted()
        {
            // Aims roughly at the origin from (-4, 2, -9), which lies about 24 degrees to the side
            // and 11.5 degrees down.
            Object.LocalAngles = new Vector3(12, 22, 0);
            Run(Alternate());
        }

        IEnumerator<Wait> Alternate()
        {
            while (true)
            {
                yield return Wait.Seconds(2.5);
                var view = Object.Require<VirtualCamera>();
                // Swaps between -1 and 1, below and above zero, every 2.5 seconds. The starting
                // priority must not be 0, as negating it would change nothing.
                view.Priority = -view.Priority;
            }
        }
    }

    sealed class Sunshine : Component
    {
        protected override void OnCreated() => Object.LocalAngles = new Vector3(50, 35, 0);
    }

    sealed class LooksDown : Component
    {
        protected override void OnCreated() => Object.LocalAngles = new Vector3(90, 0, 0);
    }
}
