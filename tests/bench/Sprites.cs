using System.Diagnostics;
using System.Numerics;
using Desktop;
using Engine;
using SDL;
using static SDL.SDL3;

namespace Bench;

/// <summary>
/// Compares drawing moving, rotating sprites through the engine with drawing them directly through the library.
/// </summary>
static unsafe class Sprites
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
        using var window = new Window(world, "Bench", 1280, 720);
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

        var engineWindow = SDL_GL_GetCurrentWindow();
        var engineContext = SDL_GL_GetCurrentContext();
        var ownWindow = SDL_CreateWindow("Library", 1280, 720, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var renderer = SDL_CreateRenderer(ownWindow, "opengl"u8);
        var own = SDL_CreateTexture(
            renderer,
            SDL_PIXELFORMAT_RGBA32,
            SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC,
            256,
            256
        );
        fixed (byte* data = pixels)
            SDL_UpdateTexture(own, null, (nint)data, 256 * 4);
        var throughEngine = new List<double>();
        var alone = new List<double>();
        for (var round = -WarmUpRounds; round < Rounds; round++)
        {
            SDL_GL_MakeCurrent(engineWindow, engineContext);
            var engine = Time(() =>
            {
                world.Step();
                window.Present();
            });
            var library = Time(() => DrawAlone(renderer, own, world.Time.Frame));
            if (round < 0)
                continue;
            throughEngine.Add(engine);
            alone.Add(library);
        }
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(ownWindow);
        SDL_GL_MakeCurrent(engineWindow, engineContext);
        throughEngine.Sort();
        alone.Sort();
        return throughEngine[Rounds / 2] / alone[Rounds / 2];
    }

    static double Time(Action draw)
    {
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < FramesPerRound; i++)
            draw();
        return clock.Elapsed.TotalSeconds;
    }

    static void DrawAlone(SDL_Renderer* renderer, SDL_Texture* atlas, int frame)
    {
        SDL_SetRenderDrawColor(renderer, 102, 191, 255, 255);
        SDL_RenderClear(renderer);
        var scale = 720 / Display.ReferenceSize.Y;
        for (var i = 0; i < Count; i++)
        {
            var position = Position(i, frame) * scale + new Vector2(640, 360) - new Vector2(8 * scale);
            var from = new SDL_FRect
            {
                x = i % 8 * Side,
                y = i / 8 % 8 * Side,
                w = Side,
                h = Side,
            };
            var to = new SDL_FRect
            {
                x = position.X,
                y = position.Y,
                w = 16 * scale,
                h = 16 * scale,
            };
            SDL_RenderTextureRotated(renderer, atlas, &from, &to, frame * 3 + i, null, SDL_FlipMode.SDL_FLIP_NONE);
        }
        SDL_RenderPresent(renderer);
    }
}
