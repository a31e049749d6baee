namespace Zorvane;

/// <summary>
/// Base class of the screens of the scene "GameMenu". They share one backdrop, which slides by a panel from screen to
/// screen. When it stands still, the screen's <see cref="IHQScreenMenuItem"/>s fade in one after another, and only then
/// do its buttons respond.
/// </summary>
public abstract class HQScreenMenuView : BaseTarnwickView
{
    const float SlideTime = 1;
    const float SunriseTime = 1.5f;
    const float ItemsTime = 0.75f;

    List<IHQScreenMenuItem> _menuItems = [];

    /// <summary>The screen's place in the menus: 0 profiles, 1 age, 2 hub, 3 packs.</summary>
    protected abstract int MenuDepth { get; }

    /// <summary>Returns the screen's backdrop panel. If the age screen was skipped, later screens move up by one.</summary>
    public int GetViewIndex() =>
        MenuDepth > 1 && GameService.Data.ZVData.SkippingDifficultySelectAfterProfileSelect ? MenuDepth - 1 : MenuDepth;

    public override void Setup(ViewManagerBase manager)
    {
        // A touch on a carousel or a button also postpones the idle prompt.
        _canStartOverUI = true;
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        ToggleEnabledInputs(false);
        _menuItems = Object.GetAllInChildren<IHQScreenMenuItem>(includeInactive: true);
        foreach (var item in _menuItems)
            item.InitAnimation();

        var hasBackdrop = Services.View.IsOverlayShowing<MenuBackgroundOverlay>();
        var backdrop = RequestOverlay<MenuBackgroundOverlay>();
        if (hasBackdrop)
            backdrop.AnimateToNextBackground(GetViewIndex(), SlideTime, UnlessLeaving(OnShowComplete));
        else
        {
            backdrop.SetActiveBackground(GetViewIndex(), animate: false);
            backdrop.AnimateEffect(true, SunriseTime, UnlessLeaving(OnShowComplete));
        }
    }

    public override void OnShowComplete() => AnimateItems(true, ItemsTime, 0, UnlessLeaving(base.OnShowComplete));

    public override void OnHideStart()
    {
        ToggleEnabledInputs(false);
        AnimateItems(false, ItemsTime, 0, OnHideComplete);
    }

    /// <summary>
    /// Fades the screen's items in, one after another, or out. A fade-out calls back after the delay, without waiting
    /// for the items.
    /// </summary>
    public virtual void AnimateItems(bool toggleOn, float time, float delay, Action? callback) =>
        this.CallAfter(_menuItems.Stagger(toggleOn, time, delay), callback);

    protected override void HandleGameResumed()
    {
        // The release of the tap that paused the game never arrived.
        _inputDown = false;
        if (!IsSettingUp && !IsHiding)
            base.HandleGameResumed();
    }

    /// <summary>
    /// Runs an action now, or as soon as the items have faded in. Use it to leave the screen: the view manager refuses
    /// another screen until then, but a carousel and the top bar respond earlier.
    /// </summary>
    protected void WhenShown(Action action)
    {
        if (IsSettingUp)
            Run(WaitUntilShown(UnlessLeaving(action)));
        else
            action();
    }

    IEnumerator<Wait> WaitUntilShown(Action action)
    {
        yield return Wait.Until(() => !IsSettingUp);
        action();
    }

    /// <summary>Wraps a callback so that it does nothing once the screen has started to hide.</summary>
    protected Action UnlessLeaving(Action action) =>
        IfStillOpen(() =>
        {
            if (!IsHiding)
                action();
        });
}
