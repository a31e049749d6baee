using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace Zorvane.Play.Tests;

/// <summary>Starts the real executable, as a user would.</summary>
public sealed class ProgramTests : IDisposable
{
    /// <summary>Ample for a busy machine, so that it only ends tests that fail.</summary>
    const int TimeoutMilliseconds = 60_000;

    readonly string _data = Directory.CreateTempSubdirectory("zorvane-").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    string[] Arguments(params string[] more) => ["--files", TestPaths.Baked, "--data", _data, .. more];

    /// <summary>Returns the lines that a program prints, to which new ones are added while it runs.</summary>
    static ConcurrentQueue<string> ReadLog(Process program)
    {
        var log = new ConcurrentQueue<string>();
        program.OutputDataReceived += (_, line) => log.Enqueue(line.Data ?? "");
        program.BeginOutputReadLine();
        return log;
    }

    static void WaitFor(ConcurrentQueue<string> log, string line) =>
        Assert.True(
            SpinWait.SpinUntil(() => log.Contains(line), TimeoutMilliseconds),
            $"\"{line}\" is missing in:\n{string.Join("\n", log)}"
        );

    static void WaitForExit(Process program)
    {
        if (!program.WaitForExit(TimeoutMilliseconds))
            program.Kill();
        // Waits for the rest of the output too.
        program.WaitForExit();
    }

    [Theory]
    [InlineData("close")]
    [InlineData("signal")]
    [InlineData("signal while minimised")]
    public void The_game_starts_answers_a_click_and_exits_cleanly(string how)
    {
        using var screen = new XScreen();
        using var program = screen.Start(TestPaths.Program, Arguments("--dev", "--scene", "Heroes"));
        var log = ReadLog(program);
        var window = screen.WaitForWindow(program);
        WaitFor(log, "Scene \"Heroes\"");
        // A very quick click, while the first frames are still slow.
        screen.Do($"mousemove --window {window} 1215 64 mousedown 1 sleep 0.02 mouseup 1");
        WaitFor(log, "Scene \"Texts\"");

        if (how.EndsWith("minimised", StringComparison.Ordinal))
        {
            screen.Do($"windowminimize --sync {window}");
            Thread.Sleep(100);
        }
        if (how == "close")
            screen.Do("key alt+F4");
        else
            // The shell's own command, since a small system has no other.
            Process.Start("sh", ["-c", $"kill -TERM {program.Id}"]).WaitForExit();
        WaitForExit(program);
        Assert.Equal(0, program.ExitCode);
        Assert.DoesNotContain(log, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void The_first_click_counts_while_another_window_has_the_focus()
    {
        using var screen = new XScreen();
        using var program = screen.Start(
            TestPaths.Program,
            Arguments("--dev", "--scene", "Heroes", "--size", "675x380")
        );
        var log = ReadLog(program);
        var window = screen.WaitForWindow(program);
        WaitFor(log, "Scene \"Heroes\"");
        using var other = screen.Start(
            TestPaths.Program,
            ["--files", TestPaths.Baked, "--data", _data + "/other", "--size", "480x270"]
        );
        var otherWindow = screen.WaitForWindow(other);
        screen.Do(
            $"windowmove --sync {window} 0 0 windowmove {otherWindow} 800 500 windowactivate --sync {otherWindow}"
        );
        // The right arrow.
        screen.Do($"mousemove --window {window} 641 34 sleep 0.2 mousedown 1 sleep 0.1 mouseup 1");
        WaitFor(log, "Scene \"Texts\"");
        program.Kill();
        other.Kill();
        program.WaitForExit();
    }

    [Fact]
    public void The_mouse_hits_what_it_points_at_in_a_letterboxed_window()
    {
        using var screen = new XScreen();
        using var program = screen.Start(
            TestPaths.Program,
            Arguments("--dev", "--scene", "Heroes", "--size", "675x800")
        );
        var log = ReadLog(program);
        var window = screen.WaitForWindow(program);
        WaitFor(log, "Scene \"Heroes\"");
        // The right arrow, under a bar of 147 pixels.
        screen.Do($"mousemove --window {window} 641 181 mousedown 1 sleep 0.2 mouseup 1");
        SpinWait.SpinUntil(() => log.Count(IsScene) > 1, TimeoutMilliseconds);
        program.Kill();
        program.WaitForExit();
        Assert.Equal(["Scene \"Heroes\"", "Scene \"Texts\""], log.Where(IsScene));

        static bool IsScene(string line) => line.StartsWith("Scene ", StringComparison.Ordinal);
    }

    [Fact]
    public void The_monitor_chooses_the_rendering_platform_for_a_small_window()
    {
        using var screen = new XScreen(width: 1400);
        using var program = screen.Start(TestPaths.Program, Arguments("--dev", "--size", "640x360"));
        string? line;
        do line = program.StandardOutput.ReadLine();
        while (line?.StartsWith("Screen.width", StringComparison.Ordinal) == false);
        program.Kill();
        program.WaitForExit();
        Assert.StartsWith("Screen.width: 1400 ", line);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_second_start_on_the_same_data_shows_the_first_window_and_ends(bool minimised)
    {
        using var screen = new XScreen();
        using var first = screen.Start(TestPaths.Program, Arguments("--scene", "Heroes"));
        var firstWindow = screen.WaitForWindow(first);
        using var other = screen.Start(
            TestPaths.Program,
            ["--files", TestPaths.Baked, "--data", _data + "/other", "--scene", "Heroes"]
        );
        var otherWindow = screen.WaitForWindow(other);
        if (minimised)
            screen.Do($"windowminimize --sync {firstWindow}");
        Until(() =>
        {
            screen.Query($"windowactivate {otherWindow}");
            return HasKeyboard(other);
        });

        using var second = screen.Start(TestPaths.Program, Arguments());
        Assert.Contains("running already", second.StandardOutput.ReadToEnd());
        second.WaitForExit();
        Assert.Equal(0, second.ExitCode);
        Until(() => HasKeyboard(first));

        other.Kill();
        first.Kill();
        first.WaitForExit();
        // A killed instance leaves no lock behind.
        using var next = screen.Start(TestPaths.Program, Arguments());
        screen.WaitForWindow(next);
        next.Kill();
        next.WaitForExit();

        bool HasKeyboard(Process program) => screen.Query("getactivewindow getwindowpid") == $"{program.Id}";
        void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeoutMilliseconds));
    }

    [Fact]
    public void A_level_opens_directly_and_links_arrive_from_the_first_and_a_second_start()
    {
        using var screen = new XScreen();
        using var first = screen.Start(
            TestPaths.Program,
            Arguments("--dev", "--size", "640x360", "--level", "OrchardPack/Level3", "zorvane://packID=First")
        );
        var log = ReadLog(first);
        WaitFor(log, "Scene \"GameScene\"");
        using var second = screen.Start(TestPaths.Program, Arguments("zorvane://packID=Zweite Straße"));
        WaitFor(log, "Loading deeplink URLzorvane://packID=First");
        WaitFor(log, "Loading deeplink URLzorvane://packID=Zweite Straße");
        first.Kill();
        second.Kill();
        first.WaitForExit();
    }

    [Fact]
    public void A_recording_that_plays_itself_leaves_the_players_alone()
    {
        using var screen = new XScreen();
        var home = Path.Combine(_data, "home");
        var film = Directory.CreateDirectory(Path.Combine(_data, "film")).FullName;
        using var program = screen.Start(
            "env",
            [
                $"XDG_DATA_HOME={home}",
                $"TMPDIR={_data}",
                TestPaths.Program,
                .. (string[])["--files", TestPaths.Baked, "--level", "TutorialPack/Level1", "--record", film, "0.2"],
            ]
        );
        WaitForExit(program);
        Assert.Equal(0, program.ExitCode);
        Assert.NotEmpty(Directory.GetFiles(film, "*.png"));
        // The recording's own data is deleted.
        Assert.Equal([film], Directory.GetDirectories(_data));
    }

    [Fact]
    public void The_game_exits_with_a_message_when_the_display_is_lost()
    {
        var screen = new XScreen();
        using var program = screen.Start(TestPaths.Program, Arguments());
        screen.WaitForWindow(program);
        screen.Dispose();
        Assert.Contains("window is gone", program.StandardOutput.ReadToEnd());
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
    }

    [Fact]
    public void Only_an_error_about_the_games_own_window_ends_it()
    {
        using var screen = new XScreen();
        using var program = screen.Start(TestPaths.Program, Arguments("--dev", "--scene", "Heroes"));
        var log = ReadLog(program);
        var window = screen.WaitForWindow(program);
        WaitFor(log, "Scene \"Heroes\"");
        screen.DragFromClosedWindow(window);
        Assert.True(SpinWait.SpinUntil(() => log.Any(line => line.Contains("X11 reports error")), TimeoutMilliseconds));
        screen.Do($"mousemove --window {window} 1215 64 mousedown 1 sleep 0.1 mouseup 1");
        WaitFor(log, "Scene \"Texts\"");

        screen.Do($"windowclose {window}");
        WaitForExit(program);
        Assert.Equal(1, program.ExitCode);
        Assert.Contains(log, line => line.Contains("window is gone"));
    }

    [Fact]
    public void Without_X11_the_game_connects_to_Wayland()
    {
        using var desktop = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        desktop.Bind(new UnixDomainSocketEndPoint(Path.Combine(_data, "wayland-0")));
        desktop.Listen();
        using var program = Process.Start(
            new ProcessStartInfo(TestPaths.Program, Arguments())
            {
                Environment =
                {
                    ["DISPLAY"] = "",
                    ["WAYLAND_DISPLAY"] = "wayland-0",
                    ["XDG_RUNTIME_DIR"] = _data,
                },
            }
        )!;
        var isReached = desktop.Poll(TimeSpan.FromMilliseconds(TimeoutMilliseconds), SelectMode.SelectRead);
        program.Kill();
        program.WaitForExit();
        Assert.True(isReached);
    }

    [Theory]
    [InlineData(1, "needs a screen")]
    [InlineData(2, "no option --fast", "--fast")]
    [InlineData(2, "not a size", "--size", "big")]
    [InlineData(2, "not a size", "--size", "-5x3")]
    [InlineData(2, "--data needs a value", "--data", "")]
    [InlineData(2, "--scene needs a value", "--scene", "--dev")]
    [InlineData(2, "needs NAME=VALUE", "--device", "Locale")]
    [InlineData(2, "needs NAME=VALUE", "--device", "Locale=")]
    [InlineData(2, "no property", "--device", "Colour=red")]
    [InlineData(2, "not a valid Locale", "--device", "Locale=Toaster")]
    [InlineData(2, "not a valid Platform", "--device", "Platform=Toaster")]
    [InlineData(2, "not a valid Store", "--device", "Store=7")]
    [InlineData(2, "not a valid MemoryMegabytes", "--device", "MemoryMegabytes=much")]
    [InlineData(2, "not a valid KilobytesASecond", "--device", "KilobytesASecond=-1")]
    public void A_start_up_error_is_reported_in_one_line(int status, string part, params string[] arguments)
    {
        using var program = Process.Start(
            new ProcessStartInfo(TestPaths.Program, Arguments(arguments))
            {
                Environment = { ["DISPLAY"] = "", ["WAYLAND_DISPLAY"] = "" },
                RedirectStandardError = true,
                RedirectStandardOutput = true,
            }
        )!;
        var output = program.StandardError.ReadToEnd().Trim();
        program.WaitForExit();
        Assert.Equal(status, program.ExitCode);
        Assert.Contains(part, output);
        Assert.DoesNotContain('\n', output);
    }

    [Fact]
    public void The_level_check_needs_no_screen_and_fails_when_a_level_does()
    {
        foreach (var own in (string[])["Data", "Packs/Garden"])
            Directory.CreateDirectory(Path.Combine(_data, own));
        File.WriteAllText(Path.Combine(_data, "Data/installedPacks.json"), """["Garden"]""");
        File.WriteAllText(
            Path.Combine(_data, "Packs/Garden/Garden.json"),
            """{ "PackName": "Garden", "Pack": ["Level1.json"] }"""
        );
        TestPaths.LinkBakedFiles(_data);
        using var program = Process.Start(
            new ProcessStartInfo(TestPaths.Program, ["--files", _data, "--check-levels"])
            {
                Environment = { ["DISPLAY"] = "", ["WAYLAND_DISPLAY"] = "" },
                RedirectStandardOutput = true,
            }
        )!;
        var output = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        Assert.Contains("Garden/Level1.json: there is no such level", output);
        Assert.Equal(1, program.ExitCode);
    }
}
