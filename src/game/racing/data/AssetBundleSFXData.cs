namespace Zorvane.Racing;

/// <summary>A sound effect: clips of one bundle, of which one is picked at random each time.</summary>
public readonly record struct AssetBundleSFXData(string? AssetBundle, params string[]? SFX)
{
    const string CommonBundle = "resources";

    /// <summary>Refers to clips that <see cref="Sounds"/> names.</summary>
    public static AssetBundleSFXData Common(params string[] sounds) => new(CommonBundle, sounds);

    /// <summary>Picks a clip. Returns false if there is no bundle or no clip.</summary>
    public bool CanPlay(out string bundle, out string clip)
    {
        bundle = AssetBundle ?? "";
        clip = bundle == "" ? "" : SFX.Random() ?? "";
        return clip != "";
    }

    /// <summary>Plays a clip on the effects channel, if there is one.</summary>
    public void Play(float delay = 0)
    {
        if (!CanPlay(out var bundle, out var clip))
            return;
        if (bundle == CommonBundle)
            Services.Sound.SFXChannel.Play(clip, delay: delay);
        else
            Services.Sound.SFXChannel.PlayFromAssetBundle(clip, bundle, "", delay: delay);
    }
}
