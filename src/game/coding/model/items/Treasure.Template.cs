namespace Zorvane.Core.Items;

partial class Treasure
{
    /// <summary>
    /// Created inactive, so the effect stays hidden until something activates it.
    /// </summary>
    protected static SceneObject Effect(string name) => new(name, active: false) { new SpriteAnimationVFX() };
}
