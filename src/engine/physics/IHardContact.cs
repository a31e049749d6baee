using System.Numerics;

namespace Engine;

/// <summary>A component on a <see cref="PhysicsBody"/>'s object that is notified when the body runs into something.</summary>
public interface IHardContact
{
    /// <summary>
    /// Called in the physics step in which a collider first pushes the body, and again only after they have separated.
    /// </summary>
    void OnHardContact(HardContact contact);
}

/// <summary>The beginning of a contact between a body and a solid collider.</summary>
/// <param name="Other">The collider that the body ran into.</param>
/// <param name="RelativeVelocity">The body's whole velocity before the push, relative to the other collider.</param>
/// <param name="Point">The contact point in world space.</param>
public readonly record struct HardContact(Collider Other, Vector3 RelativeVelocity, Vector3 Point);
