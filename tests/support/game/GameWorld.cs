namespace Zorvane.Tests;

/// <summary>
/// A world in which the game's services have just started, on an empty data folder of its own, with no screen open and
/// in the development form.
/// </summary>
public sealed class GameWorld : IDisposable
{
    readonly TestWorld _test;

    /// <param name="data">Where the game writes; a folder given here stays.</param>
    /// <param name="device">By default one that speaks English.</param>
    /// <param name="shipped">By default what the game really ships.</param>
    public GameWorld(string? data = null, Device? device = null, string? shipped = null)
    {
        _test = new TestWorld(device ?? new Device { Locale = "en_GB", Development = true });
        _test.World.Log.Written += (_, text) => Log.Add(text);
        _ownsData = data is null;
        Data = data ?? Directory.CreateTempSubdirectory("zorvane-").FullName;
        World.Files = new GameFiles(shipped ?? Root.Baked, Data);
        Game.Register(World);
        World.Scenes.Add("Test", GameScenes.Start);
        World.Scenes.Load("Test");
        World.Step();
    }

    readonly bool _ownsData;

    public World World => _test.World;

    public string Data { get; }

    /// <summary>Every line of the log since the start.</summary>
    public List<string> Log { get; } = [];

    /// <summary>Errors that the world has logged. A test that expects some takes them out.</summary>
    public List<string> Errors => _test.Errors;

    public string TakeError() => _test.TakeError();

    public void Frames(int count) => _test.Frames(count);

    /// <summary>Seconds of real time at 60 frames each.</summary>
    public void Seconds(double seconds) => Frames((int)Math.Round(seconds * World.Time.Rate));

    /// <summary>Frames until it is so: for what is done beside them.</summary>
    public void Until(Func<bool> isSo)
    {
        bool Step()
        {
            Frames(1);
            return isSo();
        }

        Assert.True(SpinWait.SpinUntil(Step, TimeSpan.FromSeconds(20)));
    }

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
