namespace Zorvane.Racing;

/// <summary>Comments on the race of the controller on its object. The effects are quieter while it speaks.</summary>
public sealed class RacingGameVOPlayer : Component
{
    const float DuckedVolume = 0.95f;

    /// <summary>The seconds by which a comment follows the sound of what happened.</summary>
    const float ReactionDelay = 0.66f;

    /// <summary>The seconds for which the same kind of event gets no second comment.</summary>
    const float CooldownSeconds = 4;

    enum Lesson
    {
        NotSaid,
        BeingSaid,
        Said,
    }

    public RacingGameVOData VOData = new();

    Lesson _lesson;
    RacingInteractionVO _lastInteracted;
    double _cooldownEnd;

    /// <summary>The clip whose end restores the effects' volume; null while they aren't turned down.</summary>
    string? _lastVO;

    static AudioChannel Channel => Services.Sound.VOChannel;

    protected override void OnCreated()
    {
        VoiceOver.StopAll();
        Channel.OnAudioComplete.Add(HandleAudioComplete);
        var engine = Object.Require<RacingGameEngine>();
        engine.OnReadyToPlay.Add(() => Say(VOData.ReadyToPlayVO));
        engine.OnRaceStart.Add(HandleRaceStart);
        engine.OnCrossedFinish.Add(HandleCrossedFinish);
        engine.OnTutorialTriggered.Add(HandleTutorialTriggered);
        engine.OnInteracted.Add(HandleInteracted);
    }

    /// <summary>A lesson that began in the countdown is said only once, so it isn't cut off.</summary>
    void HandleRaceStart()
    {
        if (_lesson != Lesson.BeingSaid)
            Say(VOData.RaceStartVO);
    }

    void HandleCrossedFinish()
    {
        Channel.ClearQueue();
        Say(VOData.CompleteVO);
    }

    void HandleTutorialTriggered(int index)
    {
        var lines = index switch
        {
            0 => VOData.TutorialStep1,
            1 => VOData.TutorialStep2,
            _ => [],
        };
        if (_lesson != Lesson.NotSaid || lines.Count == 0)
            return;
        _lesson = Lesson.BeingSaid;
        Play(lines[0], delay: 0);
        foreach (var line in lines.Skip(1))
            VoiceOver.Queue(_lastVO = line);
    }

    void HandleInteracted(RacingInteractable interactable)
    {
        var entry = VOData.GetVOForInteraction(interactable);
        var isRepeat = World.Time.Now < _cooldownEnd && interactable == _lastInteracted.Interaction;
        var isOutranked = _lastInteracted.Priority >= entry.Priority && Services.Sound.VoiceIsPlaying;
        if (_lesson == Lesson.BeingSaid || isRepeat || isOutranked)
            return;
        Say(entry.InteractVO, ReactionDelay);
        (_lastInteracted, _cooldownEnd) = (entry, World.Time.Now + CooldownSeconds);
    }

    void Say(List<string>? lines, float delay = 0)
    {
        if (lines is { Count: > 0 })
            Play(VoiceLines.Choose(lines), delay);
    }

    void Play(string clip, float delay)
    {
        Services.Sound.SFXChannel.SetVolume(DuckedVolume, seconds: 0.5f);
        Channel.PlayFromAssetBundle(_lastVO = clip, ZVData.VOICE_OVER_ASSET_BUNDLE, VoiceOver.Variant, delay: delay);
    }

    void HandleAudioComplete(string clip)
    {
        if (clip != _lastVO)
            return;
        if (_lesson == Lesson.BeingSaid)
            _lesson = Lesson.Said;
        RestoreEffects();
    }

    void RestoreEffects()
    {
        _lastVO = null;
        Services.Sound?.SFXChannel.SetVolume(1, seconds: 1);
    }

    protected override void OnDestroyed()
    {
        if (_lastVO is not null)
            RestoreEffects();
    }
}
