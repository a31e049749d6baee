namespace Engine;

/// <summary>
/// A component that is notified when a collider comes into contact with another. A collider's listener is the first one
/// on its object or on the nearest ancestor that has one. A disabled listener is notified too.
/// </summary>
public interface IContact
{
    /// <summary>
    /// Called in the physics step in which a contact begins. It is called again for the same pair only after they have
    /// separated, or one was disabled or deactivated. Colliders that only share a face aren't in contact.
    /// </summary>
    void OnContactEntered(Collider other);

    /// <summary>
    /// Called in the physics step in which the colliders have moved apart. A contact that ends because one of them was
    /// disabled or destroyed ends silently.
    /// </summary>
    void OnContactExited(Collider other) { }
}
