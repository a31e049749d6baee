using System.Diagnostics;
using System.Numerics;
using Desktop;
using Engine;
using Raylib_cs;
using Color = Engine.Color;
using Texture = Engine.Texture;

namespace Bench;

/// <summary>
/// Compares drawing moving, rotating sprites through the engine with drawing them directly through the library.
/// </summary>
static class Sprites
{
    const int Count = 2000;
    const int Rounds = 15;
    const int FramesPerRound = 10;

    /// <summary>Unmeasured rounds, in which the JIT compiler optimises the code.</summary>
    const int WarmUpRounds = 20;
    const int Side = 32;

    sealed class Mover : Component
    {
        public List<SceneObject> Objects = [];

        protected override void OnFrame()
        {
            for (var i = 0; i < Objects.Count; i++)
            {
                Objects[i].LocalPosition = new Vector3(Position(i, World.Time.Frame), 0);
                Objects[i].LocalAngleZ = World.Time.Frame * 3 + i;
            }
        }
    }

    static Vector2 Position(int i, int frame) =>
        new(i * 37 % 640 - 320 + 10 * MathF.Sin(frame * 0.05f + i), i * 53 % 360 - 180);

    public static double Measure()
    {
        using var world = new World();
        using var window = Window.Open(world, "Bench", 1280, 720) ?? throw new InvalidOperationException("No display.");
        var pixels = new byte[256 * 256 * 4];
        new Random(1).NextBytes(pixels);
        var atlas = new Texture(256, 256, pixels);

        world.Add(
            new SceneObject("Camera", at: new(0, 0, -10)) { new Camera { Background = new Color(0.3f, 0.6f, 1) } }
        );
        var mover = new Mover();
        world.Add(new SceneObject("Mover") { mover });
        for (var i = 0; i < Count; i++)
        {
            var sprite = new Sprite
            {
                Texture = atlas,
                Region = new Engine.Rect(i % 8 * Side, i / 8 % 8 * Side, Side, Side),
                Size = new Vector2(16),
            };
            mover.Objects.Add(world.Add(new SceneObject { new SpriteRenderer { Sprite = sprite } }));
        }

        var own = LoadAlone(pixels);
        Raylib.SetTextureFilter(own, TextureFilter.Bilinear);
        var throughEngine = new List<double>();
        var alone = new List<double>();
        for (var round = -WarmUpRounds; round < Rounds; round++)
        {
            var engine = Time(() => world.Step());
            var library = Time(() => DrawAlone(own, world.Time.Frame));
            if (round < 0)
                continue;
            throughEngine.Add(engine);
            alone.Add(library);
        }
        Raylib.UnloadTexture(own);
        throughEngine.Sort();
        alone.Sort();
        return throughEngine[Rounds / 2] / alone[Rounds / 2];
    }

    static double Time(Action draw)
    {
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < FramesPerRound; i++)
        {
            draw();
            Raylib.SwapScreenBuffer();
        }
        return clock.Elapsed.TotalSeconds;
    }

    static unsafe Texture2D LoadAlone(byte[] pixels)
    {
        fixed (byte* data = pixels)
            return Raylib.LoadTextureFromImage(
                new Raylib_cs.Image
                {
                    Data = data,
                    Width = 256,
                    Height = 256,
                    Mipmaps = 1,
                    Format = PixelFormat.UncompressedR8G8B8A8,
                }
            );
    }

    static void DrawAlone(Texture2D atlas, int frame)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.SkyBlue);
        var scale = 720 / Display.ReferenceSize.Y;
        for (var i = 0; i < Count; i++)
        {
            var position = Position(i, frame) * scale + new Vector2(640, 360);
            Raylib.DrawTexturePro(
                atlas,
                new Rectangle(i % 8 * Side, i / 8 % 8 * Side, Side, Side),
                new Rectangle(position.X, position.Y, 16 * scale, 16 * scale),
                new Vector2(8 * scale),
                frame * 3 + i,
                Raylib_cs.Color.White
            );
        }
        Rlgl.DrawRenderBatchActive();
    }
}
