namespace Zorvane;

/// <summary>How screens speak: one line of a list, by chance, in the child's language.</summary>
public static class VoiceOver
{
    /// <summary>Ends the name of the bundle with the lines in this language.</summary>
    public static string Variant => "." + Services.CMS.GetCurrentShortenedLanguage();

    static AudioChannel Channel => Services.Sound.VOChannel;

    /// <summary>In place of whatever is being said.</summary>
    public static void Say(List<string> lines)
    {
        if (lines.Count > 0)
            Channel.PlayFromAssetBundle(lines.Random(), ZVData.VOICE_OVER_ASSET_BUNDLE, Variant);
    }

    /// <summary>After all that was asked for before it.</summary>
    /// <param name="lines">May be empty.</param>
    /// <param name="begins">What goes with the line; at once when there is none.</param>
    /// <param name="delay">Seconds of silence before it.</param>
    public static void Queue(List<string> lines, Action? begins = null, float delay = 0)
    {
        if (lines.Count == 0)
        {
            begins?.Invoke();
            return;
        }
        var line = Channel.PlayQueuedFromAssetBundle(
            lines.Random(),
            ZVData.VOICE_OVER_ASSET_BUNDLE,
            Variant,
            delay: delay
        );
        if (begins is not null)
            line.OnPlay(begins);
    }

    /// <summary>Nothing more is said, not even what waits for its turn.</summary>
    public static void Hush()
    {
        Channel.StopAll();
        Channel.ClearQueue();
    }
}
