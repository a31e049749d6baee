using Tarnwick.debug;
using Console = Tarnwick.debug.server.Console;

namespace Zorvane.Tests;

public sealed class ConsoleTests
{
    readonly Console _console = new();

    [Fact]
    public void Help_lists_the_commands_in_any_case_and_clear_removes_even_its_own_echo()
    {
        _console.Run("HELP");
        _console.Run("nonsense");
        Assert.Equal(
            "> HELP\nCommands:\nclear : clears console output\nhelp : prints commands\n> nonsense\ncommand not found",
            _console.Output()
        );
        _console.Run("clear");
        Assert.Equal("", _console.Output());
    }

    [Fact]
    public void The_longest_command_gets_the_remaining_words_and_waits_for_the_main_thread()
    {
        var calls = new List<string>();
        _console.RegisterCommand("load", "", words => calls.Add("load:" + string.Join('|', words)), false);
        _console.RegisterCommand("Load Pack", "", words => calls.Add("pack:" + string.Join('|', words)));

        _console.Run("load PACK \"Snow Pack\"  3");
        _console.Run("load Level");
        Assert.Equal(["load:Level"], calls);
        _console.Update("60");
        _console.Update("60");
        Assert.Equal(["load:Level", "pack:Snow Pack|3"], calls);
    }

    [Theory]
    [InlineData("he", "help ", "")]
    [InlineData("help", "help", "")]
    [InlineData("HE", "HE", "")]
    [InlineData("", "", "> \nclear\nhelp\nskip")]
    [InlineData("skip", "skip ", "> skip\nskip level\nskip loop")]
    [InlineData("skip l", "skip l", "> skip l\nskip level\nskip loop")]
    [InlineData("skip le", "skip level ", "")]
    [InlineData("skip over it", "skip ", "")]
    public void Completion_goes_as_far_as_it_is_unambiguous(string typed, string completed, string logged)
    {
        _console.RegisterCommand("skip level", "", _ => { });
        _console.RegisterCommand("skip loop", "", _ => { });
        Assert.Equal((completed, logged), (_console.Complete(typed), _console.Output()));
    }

    [Fact]
    public void The_log_and_the_history_drop_their_oldest_entries()
    {
        for (var i = 0; i <= 1000; i++)
            _console.Run($"line{i}");
        Assert.StartsWith("> line1\n", _console.Output());
        int[] indices = [-1, 0, 49, 50];
        Assert.Equal([null, "line1000", "line951", null], indices.Select(_console.PreviousCommand));
    }

    public sealed class Marked : Component
    {
        public string Greeting = "";

        [DebugMenuCommand]
        public static void Slow() => World.Current.Time.Scale = 0.5f;

        [DebugMenuCommand]
        public void Greet(string word, string name) => Greeting = $"{word} {name}";

        public void Unmarked(string word) => Greeting = word;
    }

    [Fact]
    public void The_page_can_call_only_marked_methods_with_the_right_number_of_arguments()
    {
        using var test = new TestWorld();
        var marked = new Marked();
        test.World.Add(new SceneObject("Marked") { marked });
        var menu = new DebugMenu([typeof(Marked)]);
        Assert.Equal("Slow[]\nGreet[System.String,System.String]\n", menu.List());

        foreach (var command in new[] { "Slow", "Greet,hello,you", "Greet,short", "Unmarked,no", "" })
            menu.Call(command, test.World);
        Assert.Equal((0.5f, "hello you"), (test.World.Time.Scale, marked.Greeting));
    }
}
