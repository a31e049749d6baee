namespace Tarnwick;

/// <summary>Sets the frame rate, runs the start-up items and starts the view manager once all are complete.</summary>
public class BaseAppController : Component
{
    readonly List<AbstractStartupObject> _internalStartupItems = [];
    ViewManager? _viewManager;
    Action? _startViewManager;

    public List<AbstractStartupObject> StartupItems { get; init; } = [];

    protected override void OnCreated()
    {
        _viewManager = World.Find<ViewManager>();
        if (_viewManager is null)
        {
            World.Log.Error("The scene has no ViewManager, so the game can't start.");
            return;
        }
        _startViewManager = _viewManager.OverrideStartupSequence();
        ApplyConfig();

        _internalStartupItems.AddRange(StartupItems);
        foreach (var item in StartupItems.ToArray())
            item.Setup(this);
    }

    protected virtual void ApplyConfig() =>
        World.Time.FrameRate =
            RenderingPlatform.Current == RenderingPlatform.High
                ? AppConfig.TARGET_HIGH_FRAMERATE
                : AppConfig.TARGET_LOW_FRAMERATE;

    public void StartupObjectComplete(AbstractStartupObject sender)
    {
        _internalStartupItems.Remove(sender);
        if (_internalStartupItems.Count == 0)
            AllObjectsSetup();
    }

    /// <summary>Starts the view manager, whether or not every start-up item is complete.</summary>
    public void AllObjectsSetup() => _startViewManager?.Invoke();
}
