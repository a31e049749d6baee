namespace Engine;

/// <summary>
/// A component that is told when a collider of its object, or of one below without an own listener, meets another.
/// There is one for an object. Its own switch doesn't matter, only the colliders' do.
/// </summary>
public interface IContact
{
    /// <summary>
    /// At the physics step, once for each pair; again only when they have been apart, or one was switched off, hidden or
    /// destroyed. Neighbours that only share a face don't meet.
    /// </summary>
    void Entered(Collider other);
}
