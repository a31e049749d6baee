namespace Zorvane.Racing;

/// <summary>Sits on a vehicle's sphere and reports when it hits a wall hard.</summary>
public sealed class RacingVehicleCollisionArea : Component, IHardContact
{
    /// <summary>The speed up to which a vehicle merely slides along a wall.</summary>
    const float KnockSpeed = 6;

    public Signal<HardContact> HitObject { get; } = new();

    public float Radius => Object.Require<SphereCollider>().Radius;

    public void OnHardContact(HardContact contact)
    {
        if (
            contact.Other.Name.Contains("wall", StringComparison.OrdinalIgnoreCase)
            && contact.RelativeVelocity.Length() > KnockSpeed
        )
            HitObject.Raise(contact);
    }
}
