namespace Zorvane;

/// <summary>
/// The first view: shows its logos one after the other, then moves to the next scene. It is an overlay that stays open
/// across that scene change, and closes when the next screen has shown.
/// </summary>
public sealed partial class SplashScreenView : AbstractView
{
    const float FadeSeconds = 0.3f;
    const float HoldSeconds = 2;

    /// <summary>The scene that a deep link asks for instead of the title scene, or "" for none.</summary>
    public string OverrideTargetScene = "";

    /// <summary>The logos, in the order in which they are shown.</summary>
    public List<CanvasGroup> ChildrenToCycleThrough = [];

    bool _alreadyMoved;
    int _index;

    CanvasGroup Current => ChildrenToCycleThrough[_index];

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        foreach (var logo in ChildrenToCycleThrough)
            logo.Alpha = 0;
    }

    public override void OnShowStart(SObject? data)
    {
        World.Log.Info("Splash screen view started");
        base.OnShowStart(data);
        RequestOverlay<StateCompleteTransitionOverlay>();
        Current.FadeTo(1, FadeSeconds);
        Current.Object.LocalScale = new(0.4f);
        Current.Object.ScaleTo(1, new Motion(0.9f, Ease.OutElastic));
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay)
            GameService.LoadMonetisation(() => CallLater(StartCycling, HoldSeconds));
        else
            CallLater(StartCycling, HoldSeconds);
    }

    void StartCycling()
    {
        if (_alreadyMoved)
            return;
        _alreadyMoved = true;
        Current.FadeTo(0, new Motion(FadeSeconds) { Done = CycleToNextItem });
    }

    void CycleToNextItem()
    {
        _index++;
        if (_index == ChildrenToCycleThrough.Count)
        {
            MoveToMainMenu();
            return;
        }
        Current.FadeTo(1, FadeSeconds);
        Current.FadeTo(0, new Motion(FadeSeconds) { Delay = HoldSeconds, Done = CycleToNextItem });
    }

    void MoveToMainMenu()
    {
        Services.View.ViewOpened.Add(HandleNextScreenOpened);
        var target = OverrideTargetScene is "" ? TWScene.MainApp : OverrideTargetScene;
        Services.Scene.MoveToScene(target, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    void HandleNextScreenOpened(AbstractView screen)
    {
        Services.View.ViewOpened.Remove(HandleNextScreenOpened);
        Run(CloseWhenShown(screen));
    }

    IEnumerator<Wait> CloseWhenShown(AbstractView screen)
    {
        yield return Wait.Until(() => !screen.Exists() || !screen.IsSettingUp);
        RequestOverlayClose<SplashScreenView>();
    }
}
