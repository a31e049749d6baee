namespace Zorvane;

/// <summary>Shows a sprite from an atlas that <see cref="SpriteAtlasService"/> loads on demand.</summary>
public interface IAtlasUser
{
    /// <summary>Called when the requested atlas is available, and again if it has been reloaded.</summary>
    void AtlasRegistered(Atlas atlas);
}
