using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Rotates a shooter and its seed to the firing direction; the sprites face left. A horizontal shooter stands on legs,
/// and any other sits on a hovering disc.
/// </summary>
public sealed class ShooterAim : Component
{
    protected override void OnCreated()
    {
        var fireable = Object.Get<Fireable>()!;
        var (x, y) = (fireable.MoveX, fireable.MoveY);
        var stands = y == 0;
        Object.Find("standing")!.Active = stands;
        Object.Find("disc")!.Active = Object.Find("turning")!.Active = !stands;

        var mirror = x < 0 ? -1 : 1;
        var turn = mirror * MathF.Atan2(y, MathF.Abs(x)) * 180 / MathF.PI;
        foreach (var path in (ReadOnlySpan<string>)["standing", "turning", "seed/picture"])
        {
            var part = Object.Find(path)!;
            part.Turn = turn;
            part.LocalScale *= new Vector3(mirror, 1, 1);
        }
    }
}
