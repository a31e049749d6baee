namespace Zorvane.Core.Items;

partial class RequireInstructionOnEnter
{
    internal static SceneObject Template() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new RequireInstructionOnEnter(),
            LevelArt.SpriteObject("Object", "Marker", order: LevelArt.ItemOrder),
        };
}
