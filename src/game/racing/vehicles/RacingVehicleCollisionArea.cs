using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Sits on a vehicle's sphere and reports when it hits a wall hard.</summary>
public sealed class RacingVehicleCollisionArea : Component, IHardContact
{
    /// <summary>The speed up to which a vehicle merely slides along a wall.</summary>
    const float KnockSpeed = 6;

    /// <summary>The part of the speed that must go into the wall, so that a fast vehicle may brush along it.</summary>
    const float HeadOnSpeed = 6;

    public Signal<HardContact> HitObject { get; } = new();

    public float Radius => Object.Require<SphereCollider>().Radius;

    public void OnHardContact(HardContact contact)
    {
        var intoWall = (contact.Point - Object.Position).Unit();
        if (
            contact.Other.Name.Contains("wall", StringComparison.OrdinalIgnoreCase)
            && contact.RelativeVelocity.Length() > KnockSpeed
            && Vector3.Dot(contact.RelativeVelocity, intoWall) > HeadOnSpeed
        )
            HitObject.Raise(contact);
    }
}
