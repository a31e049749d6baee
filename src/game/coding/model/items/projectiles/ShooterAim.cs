using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Rotates a shooter and its seed to the firing direction; the sprites face left. A horizontal shooter stands on legs,
/// and any other sits on a hovering disc.
/// </summary>
public sealed class ShooterAim : Component
{
    /// <summary>The body shown when the shooter fires horizontally.</summary>
    public SceneObject StandingBody = null!;

    /// <summary>The body shown, on <see cref="Disc"/>, when the shooter fires in any other direction.</summary>
    public SceneObject HoveringBody = null!;
    public SceneObject Disc = null!;
    public SceneObject SeedSprite = null!;

    protected override void OnCreated()
    {
        var fireable = Object.Require<Fireable>();
        var (x, y) = (fireable.MoveX, fireable.MoveY);
        var isStanding = y == 0;
        StandingBody.Active = isStanding;
        Disc.Active = HoveringBody.Active = !isStanding;

        var mirror = x < 0 ? -1 : 1;
        var angle = mirror * MathF.Atan2(y, MathF.Abs(x)) * 180 / MathF.PI;
        foreach (var part in (ReadOnlySpan<SceneObject>)[StandingBody, HoveringBody, SeedSprite])
        {
            part.LocalAngleZ = angle;
            part.LocalScale *= new Vector3(mirror, 1, 1);
        }
    }
}
