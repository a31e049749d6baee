using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>An effect that is started and stopped by others, who needn't know what it is made of.</summary>
public abstract class BaseVFX : Component
{
    /// <summary>Its sounds are clips of the level's bundle instead of shared ones.</summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    public abstract void Play();

    /// <param name="delay">Seconds of game time.</param>
    public abstract void Play(float delay);

    public abstract void Stop();

    /// <summary>One of its sounds, by chance.</summary>
    public void PlaySFX() =>
        ItemSounds.Play(
            PlaySFXFromAssetBundle,
            AssetBundleSFX,
            BaseSFX,
            PlaySFXFromAssetBundle ? World.Find<GridManager>()?.CurrentAssetBundle : null
        );
}
