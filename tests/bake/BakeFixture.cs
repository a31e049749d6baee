using Engine;

namespace Bake.Tests;

/// <summary>Temporary assets and output folders for one test.</summary>
sealed class BakeFixture : IDisposable
{
    readonly World _world = new();

    public BakeFixture() => Directory.CreateDirectory(Path.Combine(Root, "assets"));

    public string Root { get; } = Directory.CreateTempSubdirectory("zorvane-bake-").FullName;

    /// <summary>The errors that the last bake reported.</summary>
    public string Report { get; private set; } = "";

    public string Baked(string name) => Path.Combine(Root, "baked", name);

    public string Asset(string name) => Path.Combine(Root, "assets", name);

    public void Write(string asset, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Asset(asset))!);
        File.WriteAllText(Asset(asset), content);
    }

    /// <summary>Writes an SVG asset with the given content and a view box of 100 by 100 units.</summary>
    public void WriteSvg(string asset, string content, string attributes = "") =>
        Write(asset, $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" {attributes}>{content}</svg>""");

    public bool Bake()
    {
        var report = new StringWriter();
        var succeeded = new Baker(Asset(""), Baked(""), report).Run();
        Report = report.ToString();
        return succeeded;
    }

    /// <summary>Copies the assets and the baked files to another temporary folder.</summary>
    public BakeFixture Copy()
    {
        var copy = new BakeFixture();
        foreach (var file in Directory.GetFiles(Root, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy.Root, Path.GetRelativePath(Root, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    public Bundle Open(string bundle) => Bundle.Open(Baked(bundle))!;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(Root, recursive: true);
    }
}
