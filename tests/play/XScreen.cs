using System.Diagnostics;

namespace Zorvane.Play.Tests;

/// <summary>A screen that nobody sees, on which a test uses the real program with mouse and keys.</summary>
sealed class XScreen : IDisposable
{
    readonly Process _server;
    readonly Process _manager;

    public XScreen(int width = 1400, int height = 900)
    {
        _server = Process.Start(
            new ProcessStartInfo(
                "Xvfb",
                ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"]
            )
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        Name = $":{_server.StandardOutput.ReadLine()}";
        _manager = Start("openbox");
        // A window that opens while the manager is still starting may never be shown.
        while (Ask("get_num_desktops") != 0)
            Thread.Sleep(20);
    }

    public string Name { get; }

    /// <summary>Mouse and keys, in the words of xdotool.</summary>
    public void Do(string words) => Assert.Equal(0, Ask(words));

    /// <summary>What xdotool answers.</summary>
    public string Tell(string words)
    {
        using var tool = Start("xdotool", words.Split(' '));
        return tool.StandardOutput.ReadToEnd().Trim();
    }

    int Ask(string words)
    {
        using var tool = Start("xdotool", words.Split(' '));
        tool.WaitForExit();
        return tool.ExitCode;
    }

    public Process Start(string program, params string[] words) =>
        Process.Start(
            new ProcessStartInfo(program, words)
            {
                Environment = { ["DISPLAY"] = Name },
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;

    public void Dispose()
    {
        _manager.Kill();
        _manager.Dispose();
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
    }
}
