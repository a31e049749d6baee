using System.Numerics;
using Desktop;
using Engine;

var world = new World();
world.Log.Output = Console.Out;
using var window = Window.Open(world, "Zorvane", 1280, 720);
if (window is null)
{
    Console.Error.WriteLine("no display");
    return 1;
}
world.Scenes.Add("test", () => Build());
world.Scenes.Load("test");
window.Run();
return 0;

static IEnumerable<SceneObject> Build()
{
    var px = new byte[64 * 64 * 4];
    for (int y = 0; y < 64; y++)
    for (int x = 0; x < 64; x++)
    {
        var i = (y * 64 + x) * 4;
        var d = MathF.Sqrt((x - 32) * (x - 32) + (y - 32) * (y - 32));
        px[i] = (byte)(x * 4);
        px[i + 1] = (byte)(y * 4);
        px[i + 2] = 200;
        px[i + 3] = (byte)(d < 31 ? 255 : 0);
    }
    var t = new Texture(64, 64, px) { Mipmaps = true };
    var s = Sprite.Of(t);
    var cam = new Camera { Background = Color.Hex("#74CEF8") };
    yield return new SceneObject("cam", at: new(0, 0, -100)) { cam };
    var cam3 = new Camera
    {
        Orthographic = false,
        Order = 1,
        Clearing = Clearing.Depth,
        Layers = 2,
    };
    yield return new SceneObject("cam3", at: new(0, 0, -10)) { cam3 };
    yield return new SceneObject("a", at: new(-100, 50, 0)) { new SpriteRenderer { Sprite = s } };
    yield return new SceneObject("b", at: new(-80, 30, 0), turn: 20, scale: 2)
    {
        new SpriteRenderer { Sprite = s, Color = new(1, 1, 1, .5f) },
    };
    var cube = new Mesh
    {
        Corners =
        [
            new(-1, -1, -1),
            new(-1, 1, -1),
            new(1, 1, -1),
            new(1, -1, -1),
            new(-1, -1, 1),
            new(-1, 1, 1),
            new(1, 1, 1),
            new(1, -1, 1),
        ],
        Colors =
        [
            new(1, 0, 0),
            new(0, 1, 0),
            new(0, 0, 1),
            new(1, 1, 0),
            new(1, 0, 1),
            new(0, 1, 1),
            new(1, 1, 1),
            new(0, 0, 0),
        ],
        Triangles =
        [
            0,
            1,
            2,
            0,
            2,
            3,
            3,
            2,
            6,
            3,
            6,
            7,
            7,
            6,
            5,
            7,
            5,
            4,
            4,
            5,
            1,
            4,
            1,
            0,
            1,
            5,
            6,
            1,
            6,
            2,
            4,
            0,
            3,
            4,
            3,
            7,
        ],
    };
    yield return new SceneObject("cube", at: new(3, 0, 0), layer: 1)
    {
        new MeshRenderer
        {
            Mesh = cube,
            Material = new() { Solid = true, OneSided = true },
        },
        new Spin(),
    };
    yield return new SceneObject("canvas", layer: 0)
    {
        UiRect.Fill(),
        new Canvas { Camera = cam },
        new SceneObject("corner")
        {
            UiRect.At(new(1, 1), -20, -20, 40, 40),
            new Dot { S = s },
        },
        new SceneObject("corner2")
        {
            UiRect.At(new(0, 0), 20, 20, 40, 40),
            new Dot { S = s },
        },
    };
}

class Spin : Component
{
    protected override void OnFrame()
    {
        Object.LocalAngles += new Vector3(0.5f, 1, 0);
    }
}

class Dot : Drawable
{
    public Sprite S = null!;

    protected override void Draw(Painter p)
    {
        p.Quad(Object.ToWorld, Object.Rect!.Rect, S.TexturePlace, ShownColor, S.Texture);
    }
}
