namespace Zorvane;

/// <summary>
/// The bar at the top of the game's screens. Each screen says which of its buttons it wants, and what back means there.
/// The back key is its business too: that closes popups first.
/// </summary>
public sealed partial class GameUIOverlay : AbstractView
{
    /// <summary>A key of a popup's data: it was opened anew, and not by another one that has closed.</summary>
    public const string FreshOpen = nameof(FreshOpen);

    const string Settings = "SettingsOverlay";
    const string ParentsGate = nameof(ParentsGate);

    /// <summary>What the back key closes, in this order.</summary>
    static readonly string[] _popups =
    [
        nameof(PauseOverlay),
        Settings,
        nameof(DownloadErrorOverlay),
        "AppInfoPopup",
        "HelpPopup",
        "AreYouSurePopup",
        "PullNotificationWarningPopup",
        "SignPostingShopPopup",
        nameof(DifficultyChangePopup),
        nameof(StageCompleteOverlay),
        nameof(LevelCompleteOverlay),
    ];

    AbstractButton _settingsButton = null!;
    AbstractButton _pauseButton = null!;
    AbstractButton _backButton = null!;
    AbstractButton _parentsButton = null!;
    SceneObject _leftButtonGroup = null!;
    SceneObject _rightButtonGroup = null!;
    Action? _backButtonOverride;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _settingsButton = RequireButton("SettingsButton");
        _pauseButton = RequireButton("PauseButton");
        _backButton = RequireButton("BackButton");
        _parentsButton = RequireButton("ParentsButton");
        _leftButtonGroup = Object.Require("UICanvas/SafeArea/LeftButtons");
        _rightButtonGroup = Object.Require("UICanvas/SafeArea/RightButtons");
        ShowButtons(back: false, pause: false, settings: false, backButtonOverride: null);
        SetupTitle();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _settingsButton.AddButtonPressedHandlerNoButton(HandleSettingsButtonPressed);
        _pauseButton.AddButtonPressedHandlerNoButton(HandlePauseButtonPressed);
        _backButton.AddButtonPressedHandlerNoButton(HandleBackButtonPressed);
        _parentsButton.AddButtonPressedHandlerNoButton(HandleParentsButtonPressed);
    }

    // What screens ask for. Where they give an action for the back button, it takes the place of the way back.

    public void EnteredGame(Action? backButtonOverride = null)
    {
        ShowButtons(back: true, pause: true, settings: false, backButtonOverride);
        _rightButtonGroup.Active = true;
        HideTitle();
    }

    public void EnteredGameComplete()
    {
        _leftButtonGroup.Active = _rightButtonGroup.Active = false;
        HideTitle();
    }

    public void EnteredStartMenu(string cmsKey, Action? backButtonOverride)
    {
        EnteredPackSelectMenu(backButtonOverride);
        SetTitle(cmsKey, animate: false);
    }

    public void EnteredMissionSelect(string cmsKey, Action? backButtonOverride)
    {
        EnteredStartMenu(cmsKey, backButtonOverride);
        ToggleButton(_pauseButton, true);
    }

    public void EnteredGeneralMenu() => EnteredPackSelectMenu(null);

    public void EnteredLevelSelect(string localisedText, Action? backButtonOverride)
    {
        EnteredPackSelectMenu(backButtonOverride);
        ShowTitle(localisedText);
    }

    public void EnteredPackSelectMenu(Action? backButtonOverride)
    {
        ShowButtons(back: true, pause: false, settings: true, backButtonOverride);
        HideTitle();
    }

    public void EnteredIntro()
    {
        ShowButtons(back: false, pause: false, settings: false, backButtonOverride: null);
        EnteredGameComplete();
    }

    public void EnteredShop()
    {
        ShowButtons(back: true, pause: false, settings: false, backButtonOverride: null);
        HideTitle();
    }

    public void EnteredTitle()
    {
        ShowButtons(back: false, pause: false, settings: true, _backButtonOverride);
        ToggleButton(_parentsButton, Popup(ParentsGate) is not null);
        _leftButtonGroup.Active = false;
    }

    public void ShowBackButton()
    {
        _leftButtonGroup.Active = true;
        EnableBackButton();
    }

    public void DisableBackButton() => ToggleButton(_backButton, false);

    public void EnableBackButton() => ToggleButton(_backButton, true);

    void ShowButtons(bool back, bool pause, bool settings, Action? backButtonOverride)
    {
        _leftButtonGroup.Active = true;
        ToggleButton(_backButton, back);
        ToggleButton(_pauseButton, pause);
        // A button that would open nothing stays away.
        ToggleButton(_settingsButton, settings && Popup(Settings) is not null);
        ToggleButton(_parentsButton, false);
        _backButtonOverride = backButtonOverride;
    }

    static void ToggleButton(AbstractButton button, bool on)
    {
        button.Object.Active = on;
        if (on)
            button.ToggleButtonInactive(true);
    }

    /// <summary>The class of the view of this name; none when the game has no such view.</summary>
    Type? Popup(string name) => World.Templates.Find(GameViews.Folder, name)?.Get<AbstractView>()?.GetType();

    // What the buttons do.

    void HandleSettingsButtonPressed()
    {
        if (Popup(Settings) is not { } settings || Services.View.IsOverlayShowing(settings))
            return;
        var data = new SObject();
        if (Services.Scene.GetCurrentItem(pop: false) == TWScene.GameScene)
            data.AddString("HomeButton", "");
        OpenOverPausedGame(settings, data);
    }

    void HandlePauseButtonPressed() => OpenOverPausedGame(typeof(PauseOverlay), new SObject());

    void OpenOverPausedGame(Type popup, SObject data)
    {
        Services.State.PauseGame(true);
        data.AddInt(FreshOpen, 1);
        SendDataToView(popup, data);
        RequestOverlay(popup);
    }

    void HandleParentsButtonPressed()
    {
        var gate = Popup(ParentsGate) ?? throw new InvalidOperationException($"There is no view {ParentsGate}.");
        RequestOverlay(gate, disableInputsOnScreen: true);
        Services.State.PauseGame(true);
    }

    void HandleBackButtonPressed()
    {
        if (Services.View.GetOverlay<StateCompleteTransitionOverlay>() is { Transitioning: true })
            return;
        Services.State.PauseGame(false);
        if (_backButtonOverride is { } goBack)
            goBack();
        else
            Services.Scene.GoBack(immediate: false);
    }

    /// <summary>Not in the game's loop, which stands still below the pause's popup.</summary>
    protected override void OnFrame()
    {
        if (World.Input.WentDown(Key.Escape) && !Close([ParentsGate]) && !Close(_popups) && _backButton.IsActive)
            HandleBackButtonPressed();
    }

    /// <summary>False when none of them is open.</summary>
    bool Close(string[] names)
    {
        var open = Services.View.GetCurrentOverlays().Keys.ToList();
        var closing = names.SelectMany(name => open.Where(overlay => overlay.Name == name)).ToList();
        closing.ForEach(RequestOverlayClose);
        return closing.Count > 0;
    }
}
