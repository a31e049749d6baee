namespace Zorvane.Racing;

/// <summary>A sound effect: clips of one bundle, of which one is picked at random each time.</summary>
public readonly record struct AssetBundleSFXData(string? AssetBundle, params string[]? SFX)
{
    const string CommonBundle = "resources";

    /// <summary>Refers to clips that <see cref="Sounds"/> names.</summary>
    public static AssetBundleSFXData Common(params string[] sounds) => new(CommonBundle, sounds);

    /// <summary>Refers to clips of the bundle that all races share.</summary>
    public static AssetBundleSFXData Shared(params string[] clips) => new(ZVRacingData.SharedBundle, clips);

    /// <summary>Picks a clip. Returns false if there is no bundle or no clip.</summary>
    public bool CanPlay(out string bundle, out string clip)
    {
        bundle = AssetBundle ?? "";
        clip = bundle == "" ? "" : SFX.Random() ?? "";
        return clip != "";
    }

    /// <summary>Plays a clip on the effects channel, if there is one.</summary>
    public void Play(float delay = 0) => PlayOn(Services.Sound.SFXChannel, delay: delay);

    /// <summary>Plays a clip and returns its name, or null if there is none.</summary>
    public string? PlayOn(AudioChannel channel, float volume = 1, bool loop = false, float delay = 0)
    {
        if (!CanPlay(out var bundle, out var clip))
            return null;
        if (bundle == CommonBundle)
            channel.Play(clip, volume, loop, delay);
        else
            channel.PlayFromAssetBundle(clip, bundle, "", volume, loop, delay);
        return clip;
    }
}
