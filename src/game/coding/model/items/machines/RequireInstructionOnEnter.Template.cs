using Zorvane.Instructions;

namespace Zorvane.Core.Items;

partial class RequireInstructionOnEnter
{
    /// <summary>
    /// Template for the spot under a zapper. It requires a zap: a hero who never uses the zapper would otherwise pass.
    /// </summary>
    internal static SceneObject ZapSpot() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new RequireInstructionOnEnter { InstructionRequired = InstructionManifest.ZappingInstruction },
            OutsideBody.Mark(LevelArt.SpriteObject("picture", "ZapSpot", order: LevelArt.ItemOrder - 1)),
        };

    internal static SceneObject Template() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new RequireInstructionOnEnter(),
            LevelArt.SpriteObject("Object", "Marker", order: LevelArt.ItemOrder),
        };
}
