namespace Zorvane;

/// <summary>
/// A full screen of the game: brings the top bar, takes no input while the game is paused, and speaks: some lines when it
/// opens, and one now and then when nobody touches anything.
/// </summary>
public abstract class BaseTarnwickView : AbstractView
{
    /// <summary>Seconds without a touch until it says something.</summary>
    const float IdleTime = 8;

    List<string> _idleVO = [];
    int _idleVOIndex;

    public bool ShowUIOverlayOnLoad { get; set; } = true;

    /// <summary>Speaks when idle. The screen has to count the time, with <see cref="VelmoBehaviour.UpdateIdle"/>.</summary>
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

    public override void OnHideStart()
    {
        Services.State.GamePaused.Remove(HandleGamePaused);
        Services.State.GameResumed.Remove(HandleGameResumed);
        Services.Sound.SFXChannel.StopAll();
        base.OnHideStart();
    }

    /// <summary>The lines for when it is idle: first any of them, then on in their order.</summary>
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

    /// <param name="interrupt">Also while somebody speaks.</param>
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

    /// <summary>Says these lines one after the other, in place of whatever is being said.</summary>
    protected void PlayIntroVO(List<string> clips)
    {
        if (clips.Count == 0)
            return;
        var channel = Services.Sound.VOChannel;
        VoiceOver.Hush();
        channel.PlayFromAssetBundle(clips[0], ZVData.VOICE_OVER_ASSET_BUNDLE, VoiceOver.Variant);
        foreach (var clip in clips.Skip(1))
            channel.PlayQueuedFromAssetBundle(clip, ZVData.VOICE_OVER_ASSET_BUNDLE, VoiceOver.Variant);
    }
}
