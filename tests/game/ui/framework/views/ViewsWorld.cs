namespace Zorvane.Tests;

/// <summary>A game with views that write down what happens to them, and with a small film for the cover.</summary>
public sealed class ViewsWorld : IDisposable
{
    public const int CoverFrame = 11;
    readonly string _files = Directory.CreateTempSubdirectory("zorvane-").FullName;
    int _read;

    /// <param name="film">The cover's film; by default one of the usual length.</param>
    public ViewsWorld(byte[]? film = null)
    {
        Directory.CreateDirectory(Path.Combine(_files, "Video"));
        File.WriteAllBytes(Path.Combine(_files, "Video", "ZVWIPE.mp4"), film ?? Film.Make(24, 60));
        Root.FillUp(_files);
        World.Files = new GameFiles(_files, Game.Data);
        Add<ScreenA>();
        Add<ScreenB>();
        Add<ScreenC>();
        Add<PopupA>();
        Add<PopupB>();
        Manager.ViewOpened.Add(view => Note(view, "opened"));
        Manager.ViewClosed.Add(view => Note(view, "closed"));
        Manager.OverlayOpened.Add(view => Note(view, "opened"));
        Manager.OverlayClosed.Add(view => Note(view, "closed"));
    }

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public ViewManager Manager => Services.View;

    /// <summary>How a clip of 0.5 s looks that moves nothing.</summary>
    public static AnimationClip HalfASecond => new() { Name = "half a second", Length = 0.5f };

    /// <summary>Makes a template known for a view, in place of the one that it had.</summary>
    public void Add<T>(Func<SceneObject>? template = null)
        where T : AbstractView, new() =>
        World.Templates.Add(GameViews.Folder, typeof(T).Name, template ?? (() => new SceneObject { new T() }));

    public void AddScene(string name, Func<IEnumerable<SceneObject>>? build = null) =>
        World.Scenes.Add(name, build ?? (() => []));

    public void Frames(int count) => Game.Frames(count);

    public void Seconds(double seconds) => Game.Seconds(seconds);

    /// <summary>Runs on until something is so, and fails when it isn't within 10 seconds.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var i = 0; i < 600; i++)
        {
            if (isSo())
                return;
            Frames(1);
        }
        Assert.Fail("It doesn't come to that.");
    }

    /// <summary>The cover, open and ready.</summary>
    public StateCompleteTransitionOverlay OpenCover()
    {
        var cover = Manager.RequestOverlay<StateCompleteTransitionOverlay>();
        Frames(2);
        return cover;
    }

    /// <summary>What the views have written down since the last call.</summary>
    public string TakeEvents()
    {
        var news = Game.Log[_read..];
        _read = Game.Log.Count;
        return string.Join(", ", news.Where(line => line.StartsWith("> ")).Select(line => line[2..]));
    }

    internal static void Note(AbstractView view, string what) =>
        World.Current.Log.Info($"> {view.GetType().Name} {what}");

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(_files, recursive: true);
    }
}

/// <summary>A view that writes down its steps.</summary>
public abstract class NotedView : AbstractView
{
    public SObject? Data { get; private set; }

    /// <summary>Run when it stands in full view.</summary>
    public Action? Shown { get; set; }

    public override void OnShowStart(SObject? data)
    {
        Data = data;
        ViewsWorld.Note(this, "comes");
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        ViewsWorld.Note(this, "stands");
        base.OnShowComplete();
        Shown?.Invoke();
    }

    public override void OnHideStart()
    {
        ViewsWorld.Note(this, "goes");
        base.OnHideStart();
    }
}

public sealed class ScreenA : NotedView;

public sealed class ScreenB : NotedView;

public sealed class ScreenC : NotedView;

public sealed class PopupA : NotedView;

public sealed class PopupB : NotedView;

/// <summary>An input that knows whether it is on.</summary>
public sealed class Knob : AbstractInput
{
    public bool IsOn { get; private set; } = true;

    public override void ToggleEnabledInput(bool enabled) => IsOn = enabled;
}
