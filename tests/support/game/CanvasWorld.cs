using System.Numerics;

namespace Zorvane.Tests;

/// <summary>
/// An empty view on a canvas in front of the main camera, without the game's services. Positions are in UI units from
/// the centre of the screen.
/// </summary>
public sealed class CanvasWorld : IDisposable
{
    public CanvasWorld(Device? device = null)
    {
        Test = new TestWorld(device);
        World.Files = new GameFiles(TestPaths.Baked, Path.GetTempPath());
        Game.Register(World);
        var camera = new Camera();
        World.Add(new SceneObject("Camera", at: new Vector3(0, 0, -1000), tag: "MainCamera") { camera });
        Canvas = World.Add(
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = camera },
                View,
            }
        );
    }

    public TestWorld Test { get; }

    public World World => Test.World;

    public SceneObject Canvas { get; }

    public AbstractView View { get; } = new PlainView();

    public void Dispose() => Test.Dispose();

    /// <summary>Adds an object to the canvas and returns its input, set up but not yet enabled.</summary>
    public T Add<T>(SceneObject part)
        where T : AbstractInput
    {
        Canvas.Add(part);
        var input = part.Require<T>();
        input.Setup(View);
        return input;
    }

    public Vector2 Point(float x, float y) => World.Display.Size / 2 + new Vector2(x, y) * Display.PointsPerUnit;

    public void Press(float x = 0, float y = 0, int pointer = 0)
    {
        World.Input.Press(pointer, Point(x, y));
        Test.Frames(1);
    }

    public void Release(float x = 0, float y = 0, int pointer = 0)
    {
        World.Input.Release(pointer, Point(x, y));
        Test.Frames(1);
    }

    sealed class PlainView : AbstractView;
}
