namespace Zorvane.Tests;

/// <summary>A game with test views that record their hooks, and a small video for the scene-change cover.</summary>
public sealed class ViewsWorld : IDisposable
{
    public const int CoverFrame = 11;
    readonly string _files = Directory.CreateTempSubdirectory("zorvane-").FullName;
    int _read;

    /// <summary>Starts the game and registers the test views.</summary>
    /// <param name="film">The cover's video file; by default one of the normal length.</param>
    public ViewsWorld(byte[]? film = null)
    {
        Directory.CreateDirectory(Path.Combine(_files, "Video"));
        File.WriteAllBytes(Path.Combine(_files, "Video", "ZVWIPE.mp4"), film ?? TestVideo.Make(24, 60));
        TestPaths.LinkBakedFiles(_files);
        World.Files = new GameFiles(_files, Game.Data);
        Add<ScreenA>();
        Add<ScreenB>();
        Add<ScreenC>();
        Add<PopupA>();
        Add<PopupB>();
        Manager.ViewOpened.Add(view => Record(view, "opened"));
        Manager.ViewClosed.Add(view => Record(view, "closed"));
        Manager.OverlayOpened.Add(view => Record(view, "opened"));
        Manager.OverlayClosed.Add(view => Record(view, "closed"));
    }

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public ViewManager Manager => Services.View;

    /// <summary>A clip that lasts 0.5 seconds and animates nothing.</summary>
    public static AnimationClip HalfASecond => new() { Name = "half a second", Length = 0.5f };

    /// <summary>Registers a view's template, replacing any earlier one.</summary>
    public void Add<T>(Func<SceneObject>? template = null)
        where T : AbstractView, new() =>
        World.Templates.Add(GameViews.Folder, typeof(T).Name, template ?? (() => new SceneObject { new T() }));

    public void AddScene(string name, Func<IEnumerable<SceneObject>>? build = null) =>
        World.Scenes.Add(name, build ?? (() => []));

    public void Frames(int count) => Game.Frames(count);

    public void Seconds(double seconds) => Game.Seconds(seconds);

    /// <summary>Runs frames until the condition holds, and fails after 10 seconds.</summary>
    public void Until(Func<bool> condition)
    {
        for (var i = 0; i < 600; i++)
        {
            if (condition())
                return;
            Frames(1);
        }
        Assert.Fail("The condition did not become true within 10 seconds.");
    }

    /// <summary>Opens the cover overlay and waits until it can be used.</summary>
    public StateCompleteTransitionOverlay OpenCover()
    {
        var cover = Manager.RequestOverlay<StateCompleteTransitionOverlay>();
        Frames(2);
        return cover;
    }

    /// <summary>Returns the events that the views have recorded since the last call.</summary>
    public string TakeEvents()
    {
        var lines = Game.Log[_read..];
        _read = Game.Log.Count;
        return string.Join(
            ", ",
            lines.Where(line => line.StartsWith("> ", StringComparison.Ordinal)).Select(line => line[2..])
        );
    }

    public static void Record(AbstractView view, string what) =>
        World.Current.Log.Info($"> {view.GetType().Name} {what}");

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(_files, recursive: true);
    }
}

/// <summary>A view that records its hooks.</summary>
public abstract class RecordingView : AbstractView
{
    public SObject? Data { get; private set; }

    /// <summary>Called when the view has finished showing.</summary>
    public Action? Shown { get; set; }

    public override void OnShowStart(SObject? data)
    {
        Data = data;
        ViewsWorld.Record(this, "showing");
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        ViewsWorld.Record(this, "shown");
        base.OnShowComplete();
        Shown?.Invoke();
    }

    public override void OnHideStart()
    {
        ViewsWorld.Record(this, "hiding");
        base.OnHideStart();
    }
}

public sealed class ScreenA : RecordingView;

public sealed class ScreenB : RecordingView;

public sealed class ScreenC : RecordingView;

public sealed class PopupA : RecordingView;

public sealed class PopupB : RecordingView;

/// <summary>A screen that throws in the step "setup", "start", "end" or "hide".</summary>
public sealed class FailingScreen : AbstractView
{
    public string FailsIn = "";

    void Pass(string step)
    {
        if (step == FailsIn)
            throw new InvalidDataException(step);
    }

    public override void Setup(ViewManagerBase manager)
    {
        Pass("setup");
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        Pass("start");
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        Pass("end");
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        Pass("hide");
        base.OnHideStart();
    }
}

/// <summary>An input that records whether it is enabled.</summary>
public sealed class TestInput : AbstractInput
{
    public bool IsOn { get; private set; } = true;

    public override void ToggleEnabledInput(bool enabled) => IsOn = enabled;
}
