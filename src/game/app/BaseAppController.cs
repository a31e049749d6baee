namespace Tarnwick;

/// <summary>Holds the first screen back until every start-up item is ready.</summary>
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
            World.Log.Error("There is nothing here to show a screen with, so the game can't start.");
            return;
        }
        _startViewManager = _viewManager.OverrideStartupSequence();
        ApplyConfig();

        _internalStartupItems.AddRange(StartupItems);
        foreach (var item in StartupItems.ToArray())
            item.Setup(this);
    }

    protected virtual void ApplyConfig() =>
        World.Time.Rate =
            RenderingPlatform.Current == RenderingPlatform.High
                ? AppConfig.TARGET_HIGH_FRAMERATE
                : AppConfig.TARGET_LOW_FRAMERATE;

    public void StartupObjectComplete(AbstractStartupObject sender)
    {
        _internalStartupItems.Remove(sender);
        if (_internalStartupItems.Count == 0)
            _startViewManager?.Invoke();
    }
}
