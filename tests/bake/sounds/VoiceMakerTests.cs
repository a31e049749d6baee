/*
 * Runs the bake program as a child process on a script with an ampersand in its words, and expects
 * one sentence on standard error and exit code 1.
 */
using System.Diagnostics;

namespace Bake.Tests;

public sealed class VoiceMakerTests
{
    [Fact]
    public void A_line_that_cannot_be_spoken_is_named_in_one_sentence()
    {
        using var fixture = new BakeFixture();
        fixture.Write("voices/de/menus.tsv", "Hello_1\tRennic & Sorvel\n");
        var program = Path.Combine(AppContext.BaseDirectory, "bake");
        using var bake = Process.Start(
            new ProcessStartInfo(program, ["voices", "de"])
            {
                WorkingDirectory = fixture.Root,
                RedirectStandardError = true,
            }
        )!;

        // Reading to the end comes before waiting, since a child blocked on a full pipe would
        // never exit.
        Assert.Equal("Hello_1: the words can't contain < or &\n", bake.StandardError.ReadToEnd());
        bake.WaitForExit();
        Assert.Equal(1, bake.ExitCode);
    }
}
