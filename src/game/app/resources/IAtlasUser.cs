namespace Zorvane;

/// <summary>Shows a picture from an atlas that is loaded when somebody needs it; see <see cref="SpriteAtlasService"/>.</summary>
public interface IAtlasUser
{
    /// <summary>The atlas is there.</summary>
    void AtlasRegistered(Atlas atlas);
}
