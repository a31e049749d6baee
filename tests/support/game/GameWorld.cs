namespace Zorvane.Tests;

/// <summary>
/// A test world in which the game's services have just started and no view is open. By default it is a development
/// build with an empty temporary data folder.
/// </summary>
public sealed class GameWorld : IDisposable
{
    readonly TestWorld _test;

    /// <param name="data">The data folder. A folder passed here is not deleted afterwards.</param>
    /// <param name="device">Defaults to an English-language development device.</param>
    /// <param name="shipped">The folder of shipped files; defaults to the real baked files.</param>
    public GameWorld(string? data = null, Device? device = null, string? shipped = null)
    {
        _test = new TestWorld(device ?? new Device { Locale = "en_GB", Development = true });
        _test.World.Log.Written += (_, text) => Log.Add(text);
        _ownsData = data is null;
        Data = data ?? Directory.CreateTempSubdirectory("zorvane-").FullName;
        World.Files = Disk = new TestDisk(shipped ?? TestPaths.Baked, Data);
        Game.Register(World);
        World.Scenes.Add("Test", GameScenes.Start);
        World.Scenes.Load("Test");
        World.Step();
    }

    readonly bool _ownsData;

    public World World => _test.World;

    public string Data { get; }

    public TestDisk Disk { get; }

    /// <summary>Every line logged since the world was created.</summary>
    public List<string> Log { get; } = [];

    /// <summary>The errors logged so far. Any that a test doesn't remove fail it on disposal.</summary>
    public List<string> Errors => _test.Errors;

    public string TakeError() => _test.TakeError();

    public void Frames(int count) => _test.Frames(count);

    /// <summary>Steps as many frames as fit into this many seconds at the current frame rate.</summary>
    public void Seconds(double seconds) => Frames((int)Math.Round(seconds * World.Time.FrameRate));

    /// <summary>Steps frames, at least one, until a condition holds. It has five minutes of game time.</summary>
    public void Until(Func<bool> condition) => _test.Until(condition, seconds: 300);

    public void Dispose()
    {
        try
        {
            _test.Dispose();
        }
        finally
        {
            if (_ownsData)
                Directory.Delete(Data, recursive: true);
        }
    }
}
