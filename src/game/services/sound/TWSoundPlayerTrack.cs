namespace Zorvane;

/// <summary>The sound that a clip of a <see cref="TWSoundPlayerTrack"/> plays.</summary>
/// <param name="Sound">One of <see cref="Sounds"/>.</param>
/// <param name="isVO">True for a voice line, which replaces the line that is playing.</param>
public sealed record TWSoundPlayerBehaviour(string Sound, bool isVO = false);

/// <summary>
/// Plays a sound when the timeline enters a clip. Of clips that touch or overlap, only the first plays its sound.
/// </summary>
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
