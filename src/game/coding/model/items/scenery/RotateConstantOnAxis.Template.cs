using System.Numerics;

namespace Zorvane.Core.Items;

partial class RotateConstantOnAxis
{
    /// <summary>Template for the spinning rotor of a hovering item.</summary>
    internal static SceneObject Rotor(Vector3 at, int order) =>
        new("rotor", at)
        {
            new RotateConstantOnAxis { RotationSpeed = 800, RotateOnYAxis = true },
            LevelArt.SpriteObject("picture", "Rotor", order: order),
        };
}
