namespace Zorvane;

/// <summary>
/// Base class of the game's full screens. It opens the top bar, disables input while the game is paused, and plays
/// intro and idle voice lines.
/// </summary>
public abstract class BaseTarnwickView : AbstractView
{
    /// <summary>Seconds without a touch before an idle voice line plays.</summary>
    const float IdleTime = 8;

    public VOData VOData = new();

    List<string> _idleVO = [];
    int _idleVOIndex;

    public bool ShowUIOverlayOnLoad { get; set; } = true;

    /// <summary>
    /// True to play idle voice lines. The screen must also call <see cref="VelmoBehaviour.UpdateIdle"/> every frame.
    /// </summary>
    [NotAuthored]
    public bool BeginIdle
    {
        get => _canPlayIdle;
        set => _canPlayIdle = value;
    }

    public override void Setup(ViewManagerBase manager)
    {
        _idleTime = IdleTime;
        base.Setup(manager);
        if (ShowUIOverlayOnLoad)
            RequestOverlay<GameUIOverlay>();
        Services.State.GamePaused.Add(HandleGamePaused);
        Services.State.GameResumed.Add(HandleGameResumed);
    }

    protected virtual void HandleGamePaused() => ToggleEnabledInputs(false);

    protected virtual void HandleGameResumed() => ToggleEnabledInputs(true);

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        ResetIdle();
    }

    /// <summary>By default the back key acts as the top bar's back button, if that is shown.</summary>
    public override void OnBackKey() => Services.View.GetOverlay<GameUIOverlay>()?.PressBackButtonIfShown();

    public override void OnHideStart()
    {
        Services.State.GamePaused.Remove(HandleGamePaused);
        Services.State.GameResumed.Remove(HandleGameResumed);
        Services.Sound.SFXChannel.StopAll();
        base.OnHideStart();
    }

    /// <summary>Sets the idle voice lines. They play in order, starting at a random one.</summary>
    public virtual void SetIdleVO(List<string> clips)
    {
        _idleVO = clips;
        _idleVOIndex = World.Random.Next(clips.Count);
    }

    public override void PlayIdle()
    {
        base.PlayIdle();
        if (!Services.Sound.VoiceIsPlaying)
            PlayIdleVO(interrupt: false);
    }

    /// <summary>Plays the next idle voice line.</summary>
    /// <param name="interrupt">True to play it even while another voice line is playing.</param>
    public virtual void PlayIdleVO(bool interrupt)
    {
        if (_idleVO.Count == 0 || !interrupt && Services.Sound.VoiceIsPlaying)
            return;
        Services.Sound.VOChannel.PlayFromAssetBundle(
            _idleVO[_idleVOIndex],
            ZVData.VOICE_OVER_ASSET_BUNDLE,
            VoiceOver.Variant
        );
        _idleVOIndex = (_idleVOIndex + 1) % _idleVO.Count;
    }

    /// <summary>Stops all voice-over and plays these voice lines in order. An empty list does nothing.</summary>
    protected void PlayIntroVO(List<string> clips)
    {
        if (clips.Count == 0)
            return;
        VoiceOver.StopAll();
        VoiceOver.SayInOrder(clips);
    }
}
