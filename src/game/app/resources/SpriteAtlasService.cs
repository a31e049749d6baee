namespace Zorvane;

/// <summary>Loads the atlases that pictures on the screen name, and lets go of them with their last user.</summary>
public sealed class SpriteAtlasService : AbstractService
{
    public override void Setup() { }
}
