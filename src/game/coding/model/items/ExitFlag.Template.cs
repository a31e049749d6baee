namespace Zorvane.Core.Items;

partial class ExitFlag
{
    internal static SceneObject Template()
    {
        var collected = new SpriteAnimationVFX();
        return new SceneObject
        {
            new ExitFlag { CollectedVFX = collected },
            LevelArt.Picture("Sprite", "Flag", order: LevelArt.Things),
            new SceneObject("collected", active: false) { collected },
        };
    }
}
