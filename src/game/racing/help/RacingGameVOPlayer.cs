namespace Zorvane.Racing;

/// <summary>Comments on the race of the controller on its object. The effects are quieter while it speaks.</summary>
public sealed class RacingGameVOPlayer : Component
{
    const float DuckedVolume = 0.95f;

    /// <summary>The seconds by which a comment follows the sound of what happened.</summary>
    const float ReactionDelay = 0.66f;

    /// <summary>The seconds that a comment needs before the finish, which cuts it off.</summary>
    const float ShortestComment = 1;

    /// <summary>The seconds for which the same kind of event gets no second comment.</summary>
    const float CooldownSeconds = 4;

    enum Lesson
    {
        NotSaid,
        BeingSaid,
        Said,
    }

    public RacingGameVOData VOData = new();

    RacingGameEngine _engine = null!;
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
        _engine = Object.Require<RacingGameEngine>();
        _engine.OnReadyToPlay.Add(() => Say(VOData.ReadyToPlayVO));
        _engine.OnRaceStart.Add(HandleRaceStart);
        _engine.OnCrossedFinish.Add(HandleCrossedFinish);
        _engine.OnTutorialTriggered.Add(HandleTutorialTriggered);
        _engine.OnInteracted.Add(HandleInteracted);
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

    /// <summary>Teaches after the end of the running line. A comment that hasn't begun is dropped.</summary>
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
        Channel.DropPending();
        TurnEffectsDown();
        foreach (var line in lines)
            VoiceOver.Queue(_lastVO = line);
    }

    void HandleInteracted(RacingInteractable interactable)
    {
        var entry = VOData.GetVOForInteraction(interactable);
        var isRepeat = World.Time.Now < _cooldownEnd && interactable == _lastInteracted.Interaction;
        var isOutranked = _lastInteracted.Priority >= entry.Priority && Services.Sound.VoiceIsPlaying;
        var isTooLate = _engine.SecondsToFinish < ReactionDelay + ShortestComment;
        if (_lesson == Lesson.BeingSaid || isRepeat || isOutranked || isTooLate)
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
        TurnEffectsDown();
        Channel.PlayFromAssetBundle(_lastVO = clip, ZVData.VOICE_OVER_ASSET_BUNDLE, VoiceOver.Variant, delay: delay);
    }

    static void TurnEffectsDown() => Services.Sound.SFXChannel.SetVolume(DuckedVolume, seconds: 0.5f);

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
