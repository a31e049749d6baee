using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Base class of visual effects, which callers play and stop without knowing how they are made.</summary>
public abstract class BaseVFX : Component
{
    /// <summary>
    /// If true, the sound comes from <see cref="AssetBundleSFX"/> in the level's bundle instead of
    /// <see cref="BaseSFX"/>.
    /// </summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    public abstract void Play();

    /// <param name="delay">Seconds of game time.</param>
    public abstract void Play(float delay);

    public abstract void Stop();

    /// <summary>Plays one of the effect's sound clips at random.</summary>
    public void PlaySFX() =>
        ItemSounds.Play(
            PlaySFXFromAssetBundle,
            AssetBundleSFX,
            BaseSFX,
            PlaySFXFromAssetBundle ? World.Find<GridManager>()?.CurrentAssetBundle : null
        );
}
