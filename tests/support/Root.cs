namespace Zorvane.Tests;

public static class Root
{
    public static string Program { get; } = Path.Combine(AppContext.BaseDirectory, "zorvane");

    /// <summary>The game's files, as the test command has baked them.</summary>
    public static string Baked
    {
        get
        {
            var at = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(at.FullName, "Zorvane.slnx")))
                at = at.Parent!;
            var baked = Path.Combine(at.FullName, "baked");
            Assert.True(Directory.Exists(baked), "The game's files have to be baked first; ./test does it.");
            return baked;
        }
    }

    /// <summary>Fills a folder up with the game's files, beside those that the test has put there in place of theirs.</summary>
    public static void FillUp(string folder) => FillUp(folder, Baked);

    static void FillUp(string folder, string from)
    {
        foreach (var path in Directory.EnumerateFileSystemEntries(from))
        {
            var place = Path.Combine(folder, Path.GetFileName(path));
            if (Path.Exists(place))
                continue;
            if (File.Exists(path))
                File.CreateSymbolicLink(place, path);
            else
                // A folder of its own: what a test adds there mustn't get among the game's files.
                FillUp(Directory.CreateDirectory(place).FullName, path);
        }
    }
}
