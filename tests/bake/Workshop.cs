using Engine;

namespace Bake.Tests;

/// <summary>A folder of assets and one of baked files, for one test.</summary>
sealed class Workshop : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("zorvane-bake-").FullName;
    readonly World _world = new();

    public Workshop() => Directory.CreateDirectory(Path.Combine(_folder, "assets"));

    /// <summary>What the last bake said.</summary>
    public string Report { get; private set; } = "";

    public string Baked(string name) => Path.Combine(_folder, "baked", name);

    public string Asset(string name) => Path.Combine(_folder, "assets", name);

    public void Write(string asset, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Asset(asset))!);
        File.WriteAllText(Asset(asset), content);
    }

    /// <summary>A drawing of 100 units, with the name spaces and the frame that all have.</summary>
    public void Draw(string asset, string content, string attributes = "") =>
        Write(asset, $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" {attributes}>{content}</svg>""");

    public bool Bake()
    {
        var report = new StringWriter();
        var isWhole = new Baker(Asset(""), Baked(""), report).Run();
        Report = report.ToString();
        return isWhole;
    }

    public Bundle Open(string bundle) => Bundle.Open(Baked(bundle))!;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
