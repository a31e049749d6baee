namespace Zorvane.Tests;

public static class TestPaths
{
    public static string Program { get; } = Path.Combine(AppContext.BaseDirectory, "zorvane");

    /// <summary>The root of the checkout.</summary>
    public static string Repository
    {
        get
        {
            var at = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(at.FullName, "Zorvane.slnx")))
                at = at.Parent!;
            return at.FullName;
        }
    }

    /// <summary>The folder of shipped files, which ./test bakes before the tests run.</summary>
    public static string Baked
    {
        get
        {
            var baked = Path.Combine(Repository, "baked");
            Assert.True(Directory.Exists(baked), "The game's files have to be baked first; ./test does it.");
            return baked;
        }
    }

    /// <summary>
    /// Links the shipped files into a folder, except where the test has put a file or folder of that name.
    /// </summary>
    public static void LinkBakedFiles(string folder) => LinkBakedFiles(folder, Baked);

    static void LinkBakedFiles(string folder, string from)
    {
        foreach (var path in Directory.EnumerateFileSystemEntries(from))
        {
            var target = Path.Combine(folder, Path.GetFileName(path));
            if (Path.Exists(target))
                continue;
            if (File.Exists(path))
                File.CreateSymbolicLink(target, path);
            else
                // A real folder, not a link: files that a test adds must not end up among the shipped files.
                LinkBakedFiles(Directory.CreateDirectory(target).FullName, path);
        }
    }
}
