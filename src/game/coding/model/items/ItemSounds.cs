namespace Zorvane.Core.Items;

/// <summary>How items, bullets and effects sound: one of several clips, by chance.</summary>
public static class ItemSounds
{
    /// <param name="fromBundle">Takes a clip of the level's own bundle.</param>
    /// <param name="clips">The names to choose from there.</param>
    /// <param name="sounds">The shared sounds to choose from otherwise.</param>
    /// <param name="bundle">The level's.</param>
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
