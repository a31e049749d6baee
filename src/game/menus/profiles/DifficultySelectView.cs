/*
 * Turns a press on an age into a difficulty and moves on to CarvollSelectView. Setup requests the
 * top bar, and OnShowComplete then gives it the title and back action and attaches the age
 * buttons. Choose and OverrideBackButton both leave the screen, and both do nothing once it is
 * hiding.
 */
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>Asks a new player's age and sets the coding difficulty from it. The age itself is not stored.</summary>
public sealed partial class DifficultySelectView : HQScreenMenuView
{
    /// <summary>
    /// Seconds after the screen is shown before going back works and auto play may choose.
    /// </summary>
    const double BackDelay = 1;

    /// <summary>The ages on offer. Each has a button with its number as the name.</summary>
    static readonly (int Age, Difficulty Difficulty)[] _ages =
    [
        (3, Difficulty.Easy),
        (4, Difficulty.Easy),
        (5, Difficulty.Medium),
        (6, Difficulty.Medium),
        (7, Difficulty.Hard),
    ];

    ZVRobotController _zvRobot = null!;
    GameUIOverlay _topBar = null!;
    /// <summary>
    /// False until ReEnableButton runs, so a back press in the first second is ignored.
    /// </summary>
    bool _canGoBack;

    protected override int MenuDepth => 1;

    static ZVData Progress => GameService.Data.ZVData;

    public override void Setup(ViewManagerBase manager)
    {
        _zvRobot = ZVRobotController.InScene();
        Services.Tracking.TrackEvent(EVENT_SCREEN_CHANGE, PARAM_SCREEN_NAME, "DifficultySelect");
        base.Setup(manager);
        // Must be requested before OnShowComplete, which uses the bar at once.
        _topBar = RequestOverlay<GameUIOverlay>();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _topBar.EnteredStartMenu(Strings.ageSelect_title, OverrideBackButton);
        // Also a long press counts, which a button's pressed handlers would ignore.
        foreach (var (age, difficulty) in _ages)
            RequireButton($"{age}").Button.Clicked.Add(() => Choose(difficulty));
        PlayIntroVO(VOData.AgeSelectIntro);
        SetIdleVO(VOData.AgeSelectIdle);
        BeginIdle = true;
        CallLater(ReEnableButton, BackDelay);
        CallLater(StartAutoPlay, BackDelay);
    }

    void ReEnableButton() => _canGoBack = true;

    void StartAutoPlay()
    {
        // The pattern also fails if there is no progress data, and then nothing is chosen.
        if (Progress is { AutoTestEnabled: true, AutoPlayDifficulty: <= (int)Difficulty.Hard })
            Choose(Difficulty.Easy);
    }

    void Choose(Difficulty difficulty)
    {
        // A second press, or auto play firing after a choice, would otherwise set the difficulty
        // and request a view again.
        if (IsHiding)
            return;
        // Stored before the next view is requested, so that view can already read the new
        // difficulty.
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        RequestView<CarvollSelectView>();
        _topBar.DisableBackButton();
    }

    void OverrideBackButton()
    {
        if (!_canGoBack || IsHiding)
            return;
        World.Log.Info("GO BACK --> Profile Select");
        RequestView<ProfileSelectView>();
        _topBar.DisableBackButton();
    }

    public override void UpdateLoop() => UpdateIdle();

    public override void OnHideStart()
    {
        // Cuts off the intro or idle line, so it doesn't run on into the next screen.
        VoiceOver.StopAll();
        _zvRobot.Hide();
        base.OnHideStart();
    }
}
