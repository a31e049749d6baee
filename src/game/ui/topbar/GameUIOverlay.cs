/*
 * Keeps the top bar in step with the current screen and handles its button presses. Setup finds
 * the buttons and their two groups and hides the buttons; after that each "Entered" method picks a
 * layout, mostly through ShowButtons, which also replaces the back action. A button has its own
 * active flag inside a group that has one too, so both must be on for it to be seen. The press
 * handlers pause or resume the game and then open a popup or leave the screen.
 */
namespace Zorvane;

/// <summary>
/// The top bar, with the back, pause, settings and parents buttons and a title. Each screen calls one of the "Entered"
/// methods to choose its buttons and its back action.
/// </summary>
public sealed partial class GameUIOverlay : AbstractView
{
    /// <summary>
    /// Data key that marks a popup as opened by the player, not reopened by another popup that closed.
    /// </summary>
    public const string FreshOpen = nameof(FreshOpen);

    AbstractButton _settingsButton = null!;
    AbstractButton _pauseButton = null!;
    AbstractButton _backButton = null!;
    AbstractButton _parentsButton = null!;
    SceneObject _leftButtonGroup = null!;
    SceneObject _rightButtonGroup = null!;
    /// <summary>
    /// Null means that the back button goes back in the scene history. ShowButtons overwrites it,
    /// so an override lasts only until the next layout that passes another value.
    /// </summary>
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
        // This needs the buttons and the left group, so it comes after the lookups above.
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

    // Layouts for the screens. A back button override runs instead of going back in the scene history.

    public void EnteredGame(Action? backButtonOverride = null)
    {
        ShowButtons(back: true, pause: true, settings: false, backButtonOverride);
        // ShowButtons turns on only the left group, so the right one, which EnteredGameComplete
        // hides, is turned on here.
        _rightButtonGroup.Active = true;
        HideTitle();
    }

    public void EnteredGameComplete()
    {
        // Only the groups are hidden. The buttons' own flags and the back action stay as they
        // were.
        _leftButtonGroup.Active = _rightButtonGroup.Active = false;
        HideTitle();
    }

    public void EnteredStartMenu(string cmsKey, Action? backButtonOverride)
    {
        EnteredPackSelectMenu(backButtonOverride);
        // The title has to come second, because EnteredPackSelectMenu hides the banner.
        SetTitle(cmsKey, animate: false);
    }

    public void EnteredMissionSelect(string cmsKey, Action? backButtonOverride)
    {
        EnteredStartMenu(cmsKey, backButtonOverride);
        // ShowButtons has just hidden the pause button through the calls above, so it is shown
        // afterwards.
        ToggleButton(_pauseButton, true);
    }

    public void EnteredGeneralMenu() => EnteredPackSelectMenu(null);

    public void EnteredLevelSelect(string localisedText, Action? backButtonOverride)
    {
        EnteredPackSelectMenu(backButtonOverride);
        // The text is already translated, so it skips the lookup in SetTitle. The title kept for
        // SetPreviousTitle doesn't change either.
        ShowTitle(localisedText);
    }

    public void EnteredPackSelectMenu(Action? backButtonOverride)
    {
        ShowButtons(back: true, pause: false, settings: true, backButtonOverride);
        HideTitle();
    }

    public void EnteredIntro()
    {
        // ShowButtons clears the flags and the back action, but turns the left group on, so the
        // groups are hidden after it.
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
        // Passing the field to itself keeps the current back action. The lines below must follow,
        // because ShowButtons hides the parents button and turns the left group on.
        ShowButtons(back: false, pause: false, settings: true, _backButtonOverride);
        ToggleButton(_parentsButton, true);
        _leftButtonGroup.Active = false;
        _rightButtonGroup.Active = true;
    }

    public void ShowBackButton()
    {
        // After EnteredGameComplete, EnteredIntro or EnteredTitle the left group is off, and the
        // button's own flag wouldn't be enough to show it.
        _leftButtonGroup.Active = true;
        EnableBackButton();
    }

    public void DisableBackButton() => ToggleButton(_backButton, false);

    public void EnableBackButton() => ToggleButton(_backButton, true);

    /// <summary>
    /// Sets the flag of each button, with the parents button always off, and leaves the right group
    /// as it is.
    /// </summary>
    void ShowButtons(bool back, bool pause, bool settings, Action? backButtonOverride)
    {
        _leftButtonGroup.Active = true;
        ToggleButton(_backButton, back);
        ToggleButton(_pauseButton, pause);
        ToggleButton(_settingsButton, settings);
        ToggleButton(_parentsButton, false);
        _backButtonOverride = backButtonOverride;
    }

    static void ToggleButton(AbstractButton button, bool visible)
    {
        button.Object.Active = visible;
        if (visible)
            button.ToggleButtonInactive(true);
    }

    // Button handlers.

    void HandleSettingsButtonPressed()
    {
        // A second press while the settings are showing neither pauses again nor sends new data.
        if (Services.View.IsOverlayShowing<SettingsOverlay>())
            return;
        var data = new SObject();
        // The popup gets the home button key only when the current scene is the game itself.
        if (Services.Scene.GetCurrentItem(pop: false) == TWScene.GameScene)
            data.AddString(SettingsOverlay.HomeButton, "");
        OpenOverPausedGame(typeof(SettingsOverlay), data);
    }

    void HandlePauseButtonPressed() => OpenOverPausedGame(typeof(PauseOverlay), new SObject());

    /// <summary>
    /// Pauses first, then sends the data ahead of the request for the popup that is to read it.
    /// FreshOpen is added here, so both callers' popups are marked as opened by the player.
    /// </summary>
    void OpenOverPausedGame(Type popup, SObject data)
    {
        Services.State.PauseGame(true);
        data.AddInt(FreshOpen, 1);
        SendDataToView(popup, data);
        RequestOverlay(popup);
    }

    void HandleParentsButtonPressed()
    {
        RequestOverlay<ParentsGate>(disableInputsOnScreen: true);
        Services.State.PauseGame(true);
    }

    void HandleBackButtonPressed()
    {
        // A press during the transition is dropped, before the pause state or the scene changes.
        if (Services.View.GetOverlay<StateCompleteTransitionOverlay>() is { Transitioning: true })
            return;
        // Resumes before leaving, so that neither the override nor the scene history starts from a
        // paused game.
        Services.State.PauseGame(false);
        if (_backButtonOverride is { } goBack)
            goBack();
        else
            Services.Scene.GoBack(immediate: false);
    }

    /// <summary>
    /// Takes the same path as a press on the button, including the check for a running transition.
    /// Does nothing while the button isn't active.
    /// </summary>
    public void PressBackButtonIfShown()
    {
        if (_backButton.IsActive)
            HandleBackButtonPressed();
    }
}
