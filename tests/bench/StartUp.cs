using System.Diagnostics;
using Desktop;
using Engine;
using SDL;
using static SDL.SDL3;

namespace Bench;

/// <summary>Compares the time from process start to the first frame with that of an empty window.</summary>
static class StartUp
{
    const int Rounds = 5;

    public static double Measure()
    {
        var scene = new List<double>();
        var window = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            scene.Add(Time("empty-scene"));
            window.Add(Time("empty-window"));
        }
        return scene.Min() / window.Min();
    }

    static double Time(string what)
    {
        var clock = Stopwatch.StartNew();
        using var process = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, what) { RedirectStandardOutput = true }
        )!;
        while (process.StandardOutput.ReadLine() is { } line)
            if (line == "shown")
                break;
        var time = clock.Elapsed.TotalSeconds;
        process.WaitForExit();
        return time;
    }

    public static unsafe void ShowEmptyWindow()
    {
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        var window = SDL_CreateWindow("Empty", 1280, 720, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        SDL_GL_SwapWindow(window);
        Console.WriteLine("shown");
        SDL_Quit();
    }

    public static void ShowEmptyScene()
    {
        using var world = new World();
        using var window = new Window(world, "Empty", 1280, 720);
        world.Scenes.Add("Empty", () => [new SceneObject("Camera") { new Camera() }]);
        world.Scenes.Load("Empty");
        world.Step();
        window.Present();
        Console.WriteLine("shown");
    }
}
