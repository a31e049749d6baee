using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Starts a release build in one of the menu scenes, and plays it with a finger and the keyboard.</summary>
public sealed class MenuPlayer : IDisposable, IAnalytics
{
    /// <summary>Game seconds after which <see cref="Until"/> fails.</summary>
    const int TimeoutSeconds = 30;

    readonly List<string> _events = [];

    /// <param name="scene">The scene to open.</param>
    /// <param name="device">Defaults to <see cref="Device"/>.</param>
    /// <param name="data">A data folder that outlives this game.</param>
    /// <param name="prepare">Runs before the scene opens.</param>
    /// <param name="shipped">The folder of shipped files, if not the real one.</param>
    /// <param name="realMonetisation">True for the game's own layer instead of <see cref="Monetisation"/>.</param>
    public MenuPlayer(
        string scene,
        Device? device = null,
        string? data = null,
        Action<MenuPlayer>? prepare = null,
        string? shipped = null,
        bool realMonetisation = false
    )
    {
        Game = new GameWorld(data, device ?? Device, shipped);
        Services.Tracking.Analytics = this;
        if (!realMonetisation)
            World.Templates.Add(
                "resources",
                nameof(MonetisationManager),
                () => new SceneObject { new RecordingMonetisation() }
            );
        GameService.LoadMonetisation(() => { });
        World.BrowserRequested.Add(OpenedPages.Add);
        Services.Sound.VOChannel.OnAudioStarted.Add(clip => Said.Add(VoiceLines.ListOf(clip)));
        prepare?.Invoke(this);
        Services.Scene.Reset();
        Services.View.RequestOverlay<StateCompleteTransitionOverlay>();
        Game.Seconds(0.3);
        Services.Scene.MoveToScene(scene, immediateLoad: true, manuallyHideLoadingOverlay: false);
        UntilSettled();
        // A screen hears taps from a tenth of a second after it has started.
        Game.Seconds(0.3);
    }

    /// <summary>An English device in the year 2026.</summary>
    public static Device Device { get; } =
        new()
        {
            Locale = "en_GB",
            KilobytesASecond = int.MaxValue,
            Now = () => new DateTimeOffset(2026, 6, 1, 12, 0, 0, TimeSpan.Zero),
        };

    public static ZVData Progress => GameService.Data.ZVData;

    public GameWorld Game { get; }
    public World World => Game.World;
    public List<Uri> OpenedPages { get; } = [];

    /// <summary>The parameters that each analytics event last had, as "Name=Value Name=Value".</summary>
    public Dictionary<string, string> EventParameters { get; } = [];

    /// <summary>The lists of the voice lines that have started.</summary>
    public List<string> Said { get; } = [];

    /// <summary>The triggers that the monetisation layer has received, as "Trigger:SubTrigger".</summary>
    public static RecordingMonetisation Monetisation => (RecordingMonetisation)Services.monetisationManager!;

    /// <summary>The class names of the current screen and of the open popups.</summary>
    public static string Showing =>
        string.Join(
            " ",
            Services
                .View.GetCurrentOverlays()
                .Values.Where(static overlay => overlay.BackKey != BackKeyRule.StaysOpen)
                .Prepend(Services.View.CurrentScreen)
                .Select(static view => view?.Name)
        );

    /// <summary>Writes a profile that has a picture and, if given, a difficulty.</summary>
    public static void AddPlayer(int id, string picture, Difficulty? difficulty = Difficulty.Easy)
    {
        GameService.Data.SwitchProfile(id);
        Services.Save.GetActiveProfile().ProfileImage = picture;
        if (difficulty is { } chosen)
            Progress.SetDifficulty(chosen, track: false, manual: false);
        GameService.Data.Save();
    }

    /// <summary>Returns the active button with this name, or null. Of several, the newest view's wins.</summary>
    public LattixUGUIButton? Button(string name) =>
        World.FindAll<LattixUGUIButton>().FindLast(each => each.Name == name);

    public void Tap(string button)
    {
        Assert.True(Button(button) is not null, $"There is no button \"{button}\" in {Showing}.");
        var point = ZVRobotController.ScreenPointOf(Button(button)!.Object).AsVector2();
        var units = (point - World.Display.Size / 2) / Display.PointsPerUnit;
        Game.Tap(units.X, units.Y);
    }

    /// <summary>Taps a button and gives a popup time to open or close.</summary>
    public void Press(string button)
    {
        Tap(button);
        Game.Seconds(0.4);
    }

    public void Key(Key key)
    {
        World.Input.Press(key);
        World.Input.Release(key);
        Game.Frames(2);
    }

    public void BackKey()
    {
        Key(Engine.Key.Escape);
        Game.Seconds(0.4);
    }

    /// <summary>Types an answer into the parents gate.</summary>
    public void AnswerGate(string year = "1990")
    {
        World.Input.Type(year);
        Key(Engine.Key.Enter);
        Game.Seconds(0.5);
    }

    public void Until(Func<bool> condition)
    {
        for (var frame = 0; frame < TimeoutSeconds * 60 && !condition(); frame++)
            Game.Frames(1);
        Assert.True(condition(), $"Timed out in {Showing}. {string.Join(" ", Game.Errors)}");
    }

    /// <summary>Runs until a screen of this class takes input.</summary>
    public T UntilShown<T>()
        where T : AbstractView
    {
        Until(() => Services.View.CurrentScreen is T);
        UntilSettled();
        return Assert.IsAssignableFrom<T>(Services.View.CurrentScreen);
    }

    /// <summary>Runs until no scene or screen is changing.</summary>
    public void UntilSettled() =>
        Until(() =>
            Services.View is { IsChangingScene: false, CurrentScreen: { IsSettingUp: false, IsHiding: false } }
            && Services.View.GetOverlay<StateCompleteTransitionOverlay>() is not { Transitioning: true }
        );

    /// <summary>Returns the names of the analytics events since the last call, except "ScreenChange" and "AppOpen".</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", _events.Where(static name => name is not ("ScreenChange" or "AppOpen")));
        _events.Clear();
        return taken;
    }

    Task<AnalyticsStatus> IAnalytics.CheckAsync() => Task.FromResult(AnalyticsStatus.Available);

    void IAnalytics.Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters)
    {
        _events.Add(eventName);
        EventParameters[eventName] = string.Join(" ", parameters.Select(static each => $"{each.Key}={each.Value}"));
    }

    public void Dispose() => Game.Dispose();
}
