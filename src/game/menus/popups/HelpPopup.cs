namespace Zorvane;

/// <summary>
/// Explains the current screen with a loop of pictures and spoken lines, over the paused game. The pause popup opens
/// it, and comes back when it closes.
/// </summary>
public sealed partial class HelpPopup : BaseHalvernPopup
{
    public const string PictureBundle = "help";

    const double SecondsWithoutClip = 2;
    const double SecondsBetweenSteps = 1;

    static readonly Motion _pageTurn = new(0.25f, Ease.OutBack) { RealTime = true };

    [Authored]
    RawImage _helpSprite = null!;

    /// <summary>The row that gets a dot for each step.</summary>
    [Authored]
    SceneObject _dots = null!;

    /// <summary>The clip that is being said, or null.</summary>
    string? _currentVO;

    /// <summary>The script to show. If it isn't set before the popup shows, the current screen's is used.</summary>
    [NotAuthored]
    public HelpPopupData? CurrentHelpData { get; set; }

    static AudioChannel Channel => Services.Sound.HelpVOChannel;

    /// <summary>Returns the resource path of the script for a scene of a game mode.</summary>
    public static string ScriptFor(GameData.GameModes mode, string scene) =>
        (mode, scene) switch
        {
            (not GameData.GameModes.Racing, _) => "Help/CodingHelpPopupData",
            (_, TWScene.TrackDesigner) => "Help/RacingTrackDesignerHelpPopupData",
            (_, TWScene.VehicleSelector) => "Help/RacingVehicleSelectorHelpPopupData",
            _ => "Help/RacingHelpPopupData",
        };

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        Channel.OnAudioComplete.Add(HandleAudioComplete);
    }

    public override void OnShowStart(SObject? data)
    {
        CurrentHelpData ??= World.Resource<HelpPopupData>(
            ScriptFor(GameService.Data.CurrentGameMode, Services.Scene.GetCurrentItem(pop: false))
        );
        base.OnShowStart(data);
        // A line that was running when the game was paused goes on after the help.
        Services.Sound.VOChannel.PauseAudio();
        Run(PlaySteps(CurrentHelpData ?? new()));
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<HelpPopup>);
        AddButtonPressedHandler("Overlay", RequestOverlayClose<HelpPopup>);
    }

    IEnumerator<Wait> PlaySteps(HelpPopupData script)
    {
        foreach (var _ in script.VOForStep)
            _dots.Add(Widgets.PaginationDot("Dot", 0, 0));
        for (var step = 0; ; step = (step + 1) % script.VOForStep.Count)
        {
            ShowStep(script, step);
            if (script.VOForStep.ElementAtOrDefault(step) is not { } clip)
                yield break;
            if (VoiceLines.Exists(clip))
            {
                Channel.PlayFromAssetBundle(_currentVO = clip, ZVData.VOICE_OVER_ASSET_BUNDLE, VoiceOver.Variant);
                yield return Wait.Until(() => _currentVO is null);
            }
            else
            {
                yield return Wait.RealSeconds(SecondsWithoutClip);
            }
            yield return Wait.RealSeconds(SecondsBetweenSteps);
        }
    }

    void ShowStep(HelpPopupData script, int step)
    {
        if (script.SpritesForStep.ElementAtOrDefault(step) is { } picture)
        {
            _helpSprite.Texture = GameService.Resources.Load<Texture>(PictureBundle, picture);
            _helpSprite.Object.LocalScale = new(0.94f);
            _helpSprite.Object.ScaleTo(1, _pageTurn);
        }
        _helpSprite.Enabled = _helpSprite.Texture is not null;
        foreach (var (index, dot) in _dots.GetAllInChildren<PaginationDot>().Index())
            if (index == step)
                dot.On();
            else
                dot.Off();
    }

    void HandleAudioComplete(string clip)
    {
        if (clip == _currentVO)
            _currentVO = null;
    }

    public override void OnHideStart()
    {
        RequestOverlay<PauseOverlay>();
        StopSteps();
        base.OnHideStart();
    }

    /// <summary>A scene change closes the popup without <see cref="OnHideStart"/>.</summary>
    public override void OnHideComplete()
    {
        StopSteps();
        base.OnHideComplete();
    }

    void StopSteps()
    {
        StopRoutines();
        Channel.StopAll();
        Services.Sound.VOChannel.ResumeAudio();
        Channel.OnAudioComplete.Remove(HandleAudioComplete);
    }
}
