/*
 * Hooks in as the module loads: without its environment variable it returns and the tests run as
 * usual, with it the process loops over GameFiles.Write and reports on the console.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests;

/// <summary>Runs the test program as a second process that rewrites one file until it is killed.</summary>
static class WriterProcess
{
    public const int Length = 3_000_000;
    public const string Folder = "ZORVANE_TEST_WRITER";

#pragma warning disable CA2255 // It has to come before the test runner.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } folder)
            return;
        var files = new GameFiles(Path.Combine(folder, "shipped"), folder);
        var content = new byte[Length];
        try
        {
            for (var turn = 0; ; turn++)
            {
                // One value fills the whole content and changes each turn, so a file with two
                // values mixes two writes.
                content.AsSpan().Fill((byte)(turn + Environment.ProcessId));
                files.Write("save", content);
                if (turn == 0)
                    Console.WriteLine("written");
            }
        }
        catch (Exception failure)
        {
            Console.WriteLine($"failed: {failure.Message}");
            // Ends the process here, or the test runner would start in it.
            Environment.Exit(0);
        }
    }
}
