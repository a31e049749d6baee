using System.Numerics;

namespace Zorvane;

/// <summary>
/// Lets the player choose easy, medium or hard. The current difficulty is highlighted, and an arrow points towards the
/// proposed one. Unless it was opened from the settings, closing it in any way moves to the next scene.
/// </summary>
public sealed partial class DifficultyChangePopup : BaseZVPopup
{
    // Data keys. For the last two only their presence matters.
    public const string SceneToMoveTo = nameof(SceneToMoveTo);
    public const string OpenedFromSettings = nameof(OpenedFromSettings);
    public const string ManuallyChangeDifficulty = nameof(ManuallyChangeDifficulty);

    public VOData VOData = new();

    bool _manuallyChangingDifficulty;
    bool _openedFromSettings;

    /// <summary>True once the popup has requested the next scene.</summary>
    bool _manualClose;
    string? _sceneToMoveTo;

    static ZVData Progress => GameService.Data.ZVData;

    static bool IsRacing => GameService.Data.CurrentGameMode == GameData.GameModes.Racing;

    /// <summary>
    /// Returns the scene that follows a level: the level list, or the pack list once the tutorial is complete. In that
    /// case it also sets <see cref="ZVData.LoadPackSelect"/>.
    /// </summary>
    internal static string SceneAfterLevel()
    {
        if (IsRacing || !Progress.HasTutorialLevelBeenFullyCompleted)
            return PauseOverlay.HomeScene;
        Progress.LoadPackSelect = true;
        return TWScene.GameMenu;
    }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        foreach (var arrow in (string[])["UpArrow", "DownArrow"])
            Card(difficulty).Find(arrow)?.Active = false;
    }

    SceneObject Card(Difficulty difficulty) => RequireButton($"{difficulty}").Object;

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        data ??= new SObject();
        _sceneToMoveTo = data.HasKey(SceneToMoveTo) ? data.GetString(SceneToMoveTo) : null;
        _openedFromSettings = data.HasKey(OpenedFromSettings);
        _manuallyChangingDifficulty = data.HasKey(ManuallyChangeDifficulty);
        SetCurrentDifficultyHighlight();
    }

    void SetCurrentDifficultyHighlight()
    {
        var card = Card(Progress.SelectedDifficulty);
        card.Require<Image>("Sprite").Sprite = Widgets.GetSprite("rounded_box_highlight");
        card.Require<Image>("TextBox").Sprite = Widgets.GetSprite("pack_title_box_highlight");
        var side = Math.Sign(Progress.DifficultyToChangeTo - Progress.SelectedDifficulty);
        if (_openedFromSettings || side == 0)
            return;
        var arrow = card.Require<UiRect>(side > 0 ? "UpArrow" : "DownArrow");
        arrow.Object.Active = true;
        arrow.MoveTo(
            arrow.AnchoredPosition + side * new Vector2(9, 3),
            new Motion(0.4f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true }
        );
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        foreach (var difficulty in Enum.GetValues<Difficulty>())
            AddButtonPressedHandler($"{difficulty}", () => HandleDifficultyPressed(difficulty));
        AddButtonPressedHandler("CloseButton", HandleClosePressed);
        AddButtonPressedHandler("Overlay", HandleClosePressed);
        if (_openedFromSettings)
            return;
        (_canPlayIdle, _idleTime) = (true, 10);
        ShowZVRobotHelp();
        VoiceOver.Queue(
            Progress.DifficultyToChangeTo.CompareTo(Progress.SelectedDifficulty) switch
            {
                > 0 => VOData.DifficultyChangeTryHarder,
                < 0 => VOData.DifficultyChangeTryEasier,
                0 => VOData.DifficultyChangeIdle,
            }
        );
    }

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        ShowZVRobotHelp();
        VoiceOver.Queue(VOData.DifficultyChangeIdle);
    }

    void ShowZVRobotHelp() => ZVRobotController.InScene().TapOn(GetButtonForName($"{Progress.DifficultyToChangeTo}"));

    void HandleDifficultyPressed(Difficulty difficulty)
    {
        if (_manualClose)
            return;
        if (difficulty != Progress.SelectedDifficulty)
            Progress.SetDifficulty(difficulty, track: true, _manuallyChangingDifficulty);
        Close(difficultyChanged: true);
    }

    void HandleClosePressed() => Close(difficultyChanged: false);

    void Close(bool difficultyChanged)
    {
        // The level list shows one difficulty, so it has to be reloaded.
        var isListStale = difficultyChanged && Services.Scene.GetCurrentItem(pop: false) == TWScene.LevelSelect;
        if (_openedFromSettings && !isListStale)
            RequestOverlayClose<DifficultyChangePopup>();
        else if (!_openedFromSettings && !IsRacing && _manuallyChangingDifficulty && difficultyChanged)
            CodingTriggers.Send("CodingLevelContinueChangeDifficulty", ContinueAfterAd);
        else
            ContinueAfterAd(true);
    }

    void ContinueAfterAd(bool success)
    {
        if (!success || _manualClose)
            return;
        _manualClose = true;
        VoiceOver.FadeOut();
        Services.Scene.MoveToScene(
            _sceneToMoveTo ?? SceneAfterLevel(),
            immediateLoad: false,
            manuallyHideLoadingOverlay: false
        );
    }

    public override void OnHideStart()
    {
        // The solved level behind the popup has no buttons, so the player must not be left there.
        if (!_openedFromSettings)
            ContinueAfterAd(true);
        base.OnHideStart();
    }
}
