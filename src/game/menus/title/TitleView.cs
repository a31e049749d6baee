using System.Numerics;

namespace Zorvane;

/// <summary>
/// The title screen, the root of the scene history. The play button, or a tap anywhere, leads to the profiles.
/// </summary>
public sealed partial class TitleView : BaseTarnwickView
{
    const string FrenchLogoSprite = "Zorvane_logo_french";
    const float FrenchLogoScale = 0.7f;
    const float FrenchSubtitleY = -46.6f;
    const float IdleSeconds = 10;

    static readonly Motion _slideIn = new(0.3f, Ease.InOutQuad);

    /// <summary>The banner that leads to the shop.</summary>
    public ShopSignPostBanner Banner = null!;

    [Authored]
    SceneObject _rennic = null!;

    [Authored]
    SceneObject _tavish = null!;

    [Authored]
    SceneObject _sorvel = null!;

    [Authored]
    SceneObject _robot = null!;

    [Authored]
    Image _logo = null!;

    [Authored]
    UiRect _subtitle = null!;

    [Authored]
    LattixUGUIButton _playButton = null!;

    [Authored]
    Swaying _playButtonAnimator = null!;

    bool _allowTapAnywhere;

    /// <summary>The real time at which a finger was last down under a popup.</summary>
    double _popupTouchedAt = double.NegativeInfinity;

    static ZVData Progress => GameService.Data.ZVData;

    static AudioChannel Music => Services.Sound.BGChannel;

    public override void Setup(ViewManagerBase manager)
    {
        StartMusic();
        SetupCrossPromotion();
        if (Services.CMS.GetCurrentLanguage() == Strings.fr)
            UseFrenchLogo();
        _rennic.Active = _tavish.Active = _sorvel.Active = _robot.Active = false;
        base.Setup(manager);
        RequestOverlay<GameUIOverlay>().EnteredIntro();

        _playButtonAnimator.Enabled = false;
        _playButton.Object.LocalScale = Vector3.Zero;
        // Until it has a handler, a tap on the button counts as a tap anywhere.
        _playButton.Object.Require<TouchArea>().BlocksPointers = false;
        RequireButton("ShopButton").Object.Active = HasShop;
        SetupDebugButtons();
        PullNotificationManager.Instance!.InitNotificaiton();
    }

    void StartMusic()
    {
        Music.FadeOutAndStop(Sounds.mainMusicLoop, fadeTime: 0);
        Music.FadeOutAndStop(fadeTime: 2);
        Music.Play(Sounds.mainMusicIntro);
        Music.OnAudioComplete.Add(BGChannel_OnAudioComplete);
        Music.SetVolume(SoundManager.MusicVolume);
    }

    void BGChannel_OnAudioComplete(string clip)
    {
        if (clip != Sounds.mainMusicIntro)
            return;
        Music.OnAudioComplete.Remove(BGChannel_OnAudioComplete);
        Music.Play(Sounds.mainMusicLoop, loop: true);
    }

    void UseFrenchLogo()
    {
        _logo.Sprite = MenuArt.GetSprite(FrenchLogoSprite, TitleScenery.Atlas);
        _logo.Object.LocalScale = new Vector3(FrenchLogoScale);
        _subtitle.AnchoredPosition = _subtitle.AnchoredPosition with { Y = FrenchSubtitleY };
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        RequestOverlayClose<MenuBackgroundOverlay>();
        RequestOverlay<StateCompleteTransitionOverlay>();
    }

    public override void OnShowComplete()
    {
        RequestOverlayClose<SplashScreenView>();
        RequestOverlay<GameUIOverlay>().EnteredTitle();
        Run(SlideFiguresIn());
        VoiceOver.Say(VOData.Zorvane);
        VoiceOver.Queue(VOData.ZorvaneSubTitle);
        _allowTapAnywhere = true;
        _playButton.Object.ScaleTo(1, new Motion(0.8f, Ease.OutElastic) { Delay = 1, Done = EnablePlayButton });
        base.OnShowComplete();
        _playButton.ToggleEnabledInput(false);
        AddButtonPressedHandler("InfoButton", ShowInfoPopup);
        AddButtonPressedHandler("ShopButton", OpenShop);
        (_idleTime, BeginIdle) = (IdleSeconds, true);
    }

    IEnumerator<Wait> SlideFiguresIn()
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        yield return Wait.Seconds(0.5);
        SlideIn(_rennic, from: -300, delay: 0);
        SlideIn(_tavish, from: -300, delay: 0.2f);
        SlideIn(_sorvel, from: 300, delay: 0.4f);
        SlideIn(_robot, from: -100, delay: 0.6f);
        if (!Progress.HasSeenAppStartInfo)
            MonetisationTriggers.Send("AppStart", "");
    }

    /// <summary>The figure grows as it comes, because its starting point may be within a wide window.</summary>
    static void SlideIn(SceneObject figure, float from, float delay)
    {
        var rect = figure.Require<UiRect>();
        var rest = rect.AnchoredPosition;
        figure.Active = true;
        figure.LocalScale = Vector3.Zero;
        rect.AnchoredPosition = rest + new Vector2(from, 0);
        rect.MoveTo(rest, _slideIn with { Delay = delay });
        figure.ScaleTo(1, _slideIn with { Delay = delay, Ease = Ease.OutBack });
    }

    void EnablePlayButton()
    {
        _playButtonAnimator.Enabled = true;
        if (Services.View.IsChangingScene)
            return;
        _playButton.Object.Require<TouchArea>().BlocksPointers = true;
        _playButton.AddButtonPressedHandlerNoButton(HandlePlayButtonPressed);
        _playButton.ToggleEnabledInput(true);
        VoiceOver.Queue(VOData.PressToStart, onStarted: IfStillOpen(_playButton.Pulse));
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        if (Banner.PointInBanner(tracker.Position))
            return;
        base.HandleInputUp(tracker);
        // A popup may have closed before the second half of a double tap begins, or ends.
        var pressedAt = World.Time.RealNow - tracker.TimeAlive;
        if (_allowTapAnywhere && pressedAt > _popupTouchedAt + UiSystem.MaxRepeatPause)
            HandlePlayButtonPressed();
    }

    void HandlePlayButtonPressed()
    {
        _allowTapAnywhere = BeginIdle = false;
        DisableAllInputs();
        Progress.LoadLevelSelect = Progress.LoadPackSelect = false;
        if (Progress.HasSeenAppStartInfo)
            MonetisationTriggers.Send("AppPlay", "", static _ => MoveToMenus());
        else
            MoveToMenus();
        Progress.HasSeenAppStartInfo = true;
    }

    static void MoveToMenus() =>
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);

    void ShowInfoPopup() => RequestOverlay<AppInfoPopup>();

    /// <summary>There is nothing to go back to, so the game goes to the background.</summary>
    public override void OnBackKey()
    {
        if (!CrossPromotion.Showing())
            World.MinimiseRequested.Raise();
    }

    public override void UpdateLoop() => UpdateIdle();

    // Unlike the update loop, this runs under popups that pause the game, too.
    protected override void OnFrame()
    {
        if (Services.Input.GetTrackerCount() > 0 && Services.View.ScreenCover is not null)
            _popupTouchedAt = World.Time.RealNow;
    }

    public override void PlayIdle()
    {
        base.PlayIdle();
        VoiceOver.Say(VOData.PressToStart);
        _playButton.Pulse();
    }

    void SetupDebugButtons()
    {
        var (autoTest, unlock) = (RequireButton("AutoTest"), RequireButton("UnlockAllLevels"));
        autoTest.Object.Active = unlock.Object.Active = World.Device.Development;
        autoTest.AddButtonPressedHandlerNoButton(HandleAutoTestPressed);
        unlock.AddButtonPressedHandlerNoButton(HandleUnlockAllLevels);
    }

    void HandleAutoTestPressed()
    {
        Progress.AutoTestEnabled = !Progress.AutoTestEnabled;
        RequireButton("AutoTest").Label.Value = "AutoTest: " + (Progress.AutoTestEnabled ? "on" : "off");
        Services.NativeUtils.HasCameraRollAccessAndRequest(static () => { }, fail: null);
    }

    static void HandleUnlockAllLevels()
    {
        Progress.UnlockAllLevels = true;
        Progress.UnlockLevels();
    }

    public override void OnHideStart()
    {
        Services.Scene.OverrideBackButton(false);
        base.OnHideStart();
    }

    public override void OnHideComplete()
    {
        StopListeningToCrossPromotion();
        Music.OnAudioComplete.Remove(BGChannel_OnAudioComplete);
        base.OnHideComplete();
    }
}
