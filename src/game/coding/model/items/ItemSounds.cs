namespace Zorvane.Core.Items;

/// <summary>Plays the sound effects of items, bullets and visual effects.</summary>
public static class ItemSounds
{
    /// <summary>Plays a random sound from one of two lists; does nothing if that list is empty.</summary>
    /// <param name="fromBundle">True to choose from the level's clips, false to choose from the shared sounds.</param>
    /// <param name="clips">Names of clips in the level's bundle.</param>
    /// <param name="sounds">Names of shared sounds.</param>
    /// <param name="bundle">Name of the level's bundle.</param>
    public static void Play(bool fromBundle, List<string> clips, List<string> sounds, string? bundle)
    {
        if ((fromBundle ? clips : sounds) is not { Count: > 0 } names)
            return;
        var name = names.Random();
        if (!fromBundle)
            Services.Sound.SFXChannel.Play(name);
        else if (bundle is not null)
            Services.Sound.SFXChannel.PlayFromAssetBundle(name, bundle, variant: "");
    }
}
