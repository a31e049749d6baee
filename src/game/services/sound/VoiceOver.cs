namespace Zorvane;

/// <summary>Plays a random voice line from a list, in the current language.</summary>
public static class VoiceOver
{
    /// <summary>The shortest silence between two lines, in seconds. Without it they run into each other.</summary>
    const float Gap = 0.4f;

    const float FadeSeconds = 0.15f;

    /// <summary>The voice-over bundle's variant for the current language, such as ".fr".</summary>
    public static string Variant => "." + Services.CMS.GetCurrentShortenedLanguage();

    /// <summary>True while a line is playing, waiting to start or queued.</summary>
    public static bool IsBusy => Services.Sound.VoiceIsPlaying || Channel.HasQueuedSound;

    /// <summary>The seconds until the current line ends, or 0 if nothing is being said.</summary>
    public static float SecondsLeft =>
        Channel.GetFirstPlayingVO()?.Source?.Voice is { IsPlaying: true, Clip: { } clip } voice
            ? (float)(clip.Length - voice.Position)
            : 0;

    /// <summary>What is missing of the gap after a line that has just ended.</summary>
    static float MissingGap => MathF.Max(0, Gap - (float)Channel.SecondsSinceEnd);

    static AudioChannel Channel => Services.Sound.VOChannel;

    /// <summary>Plays a random one of the lines, interrupting the current line. An empty list does nothing.</summary>
    /// <param name="lines">The clip names to choose from.</param>
    /// <param name="onStarted">Called when the line starts, or at once if the list is empty.</param>
    public static void Say(List<string> lines, Action? onStarted = null)
    {
        if (lines.Count > 0)
            Say(VoiceLines.Choose(lines), onStarted);
        else
            onStarted?.Invoke();
    }

    /// <summary>Plays one clip, interrupting the current line.</summary>
    public static void Say(string clip, Action? onStarted = null) =>
        Channel.PlayFromAssetBundle(
            clip,
            ZVData.VOICE_OVER_ASSET_BUNDLE,
            Variant,
            delay: IsBusy ? 0 : MissingGap,
            onPlay: onStarted
        );

    /// <summary>Queues a random one of the lines after all earlier requests.</summary>
    /// <param name="lines">The clip names to choose from; may be empty.</param>
    /// <param name="onStarted">Called when the line starts, or at once if the list is empty.</param>
    /// <param name="delay">Seconds of silence before the line. After another line it is at least 0.4.</param>
    /// <returns>The name of the chosen clip, or null if the list is empty.</returns>
    public static string? Queue(List<string> lines, Action? onStarted = null, float delay = 0)
    {
        if (lines.Count == 0)
        {
            onStarted?.Invoke();
            return null;
        }
        var clip = VoiceLines.Choose(lines);
        Queue(clip, onStarted, delay);
        return clip;
    }

    /// <summary>Queues one clip after all earlier requests.</summary>
    public static void Queue(string clip, Action? onStarted = null, float delay = 0)
    {
        delay = MathF.Max(delay, IsBusy ? Gap : MissingGap);
        var line = Channel.PlayQueuedFromAssetBundle(clip, ZVData.VOICE_OVER_ASSET_BUNDLE, Variant, delay: delay);
        if (onStarted is not null)
            line.OnPlay(onStarted);
    }

    /// <summary>Plays all of the lines in order, in place of the current and the queued ones.</summary>
    public static void SayInOrder(List<string> lines)
    {
        if (lines.Count == 0)
            return;
        Channel.ClearQueue();
        Say(lines[0]);
        foreach (var line in lines.Skip(1))
            Queue(line);
    }

    /// <summary>Fades out the current voice line and drops all waiting and queued lines.</summary>
    public static void FadeOut()
    {
        Channel.ClearQueue();
        Channel.FadeOutAndStop(FadeSeconds);
    }

    /// <summary>
    /// Returns a routine that calls back once nothing is being said and the game is running. Unlike waiting for the end
    /// of one clip, this also ends if the clip is missing, stopped or replaced.
    /// </summary>
    public static IEnumerator<Wait> WhenSilent(Action callback)
    {
        yield return Wait.Until(static () => !IsBusy && !Services.State.IsPaused());
        callback();
    }

    /// <summary>Stops the current voice line and drops all waiting and queued lines.</summary>
    public static void StopAll()
    {
        Channel.StopAll();
        Channel.ClearQueue();
    }
}
