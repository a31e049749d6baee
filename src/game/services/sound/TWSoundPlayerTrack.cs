namespace Zorvane;

/// <summary>What a clip of a <see cref="TWSoundPlayerTrack"/> plays.</summary>
/// <param name="Sound">One of <see cref="Sounds"/>.</param>
/// <param name="isVO">It is spoken: it takes the place of whatever the game's voice is saying.</param>
public sealed record TWSoundPlayerBehaviour(string Sound, bool isVO = false);

/// <summary>Plays a sound where a timeline comes to a clip. Clips that touch or overlap are one, with the first one's sound.</summary>
public sealed class TWSoundPlayerTrack : TimelineTrack<TWSoundPlayerBehaviour>
{
    bool _isOnClip;

    protected override void Evaluate(ReadOnlySpan<ClipSample<TWSoundPlayerBehaviour>> clips)
    {
        var wasOnClip = _isOnClip;
        _isOnClip = false;
        foreach (var clip in clips)
        {
            if (clip.Weight <= 0)
                continue;
            _isOnClip = true;
            if (!wasOnClip)
                Play(clip.Content);
            return;
        }
    }

    static void Play(TWSoundPlayerBehaviour clip)
    {
        if (clip.isVO)
            Services.Sound.VOChannel.Stop();
        (clip.isVO ? Services.Sound.VOChannel : Services.Sound.SFXChannel).Play(clip.Sound);
    }
}
