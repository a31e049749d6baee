namespace Engine;

/// <summary>
/// Finds the colliders that have come into or out of contact at each physics step, and notifies their listeners.
/// </summary>
sealed class ContactTracker(World world, BroadPhase broadPhase)
{
    readonly List<Collider> _moved = new(64);
    readonly List<(Collider, Collider)> _entered = new(16);
    readonly List<(Collider, Collider)> _exited = new(16);

    public void Step()
    {
        broadPhase.TakeMoved(_moved);
        // Contacts between colliders that haven't moved can't have changed.
        foreach (var collider in _moved)
        {
            RemoveEndedContacts(collider);
            AddNewContacts(collider);
        }
        _moved.Clear();

        // Listeners are notified last, since they may move, deactivate and destroy objects.
        foreach (var (one, other) in _exited)
            if (!one.IsBeingDestroyed && !other.IsBeingDestroyed)
                Notify(one, other, entered: false);
        _exited.Clear();
        foreach (var (one, other) in _entered)
            if (one.Touching.Contains(other) && !one.IsBeingDestroyed && !other.IsBeingDestroyed)
                Notify(one, other, entered: true);
        _entered.Clear();
    }

    /// <summary>
    /// Removes a disabled collider's contacts, so that they are reported anew when it is enabled again.
    /// </summary>
    public static void Forget(Collider collider)
    {
        foreach (var other in collider.Touching)
            other.Touching.Remove(collider);
        collider.Touching.Clear();
    }

    void RemoveEndedContacts(Collider collider)
    {
        for (var i = collider.Touching.Count - 1; i >= 0; i--)
        {
            var other = collider.Touching[i];
            if (AreInContact(collider, other))
                continue;
            collider.Touching.RemoveAt(i);
            other.Touching.Remove(collider);
            _exited.Add((collider, other));
        }
    }

    void AddNewContacts(Collider collider)
    {
        foreach (var other in broadPhase.Find(collider.ContactBounds))
        {
            if (other == collider || collider.Touching.Contains(other) || !AreInContact(collider, other))
                continue;
            collider.Touching.Add(other);
            other.Touching.Add(collider);
            _entered.Add((collider, other));
        }
    }

    static bool AreInContact(Collider one, Collider other) =>
        one.Meets(other) && one.ContactBounds.Intersects(other.ContactBounds) && one.Touches(other);

    void Notify(Collider one, Collider other, bool entered)
    {
        // Both listeners are looked up first: the first may destroy or reparent the other's collider.
        var first = one.Object.GetInParents<IContact>();
        var second = other.Object.GetInParents<IContact>();
        if (first == second)
            return;
        Notify(first, other, entered);
        Notify(second, one, entered);
    }

    void Notify(IContact? listener, Collider other, bool entered)
    {
        if (listener is null or EngineObject { IsDestroyed: true })
            return;
        try
        {
            if (entered)
                listener.OnContactEntered(other);
            else
                listener.OnContactExited(other);
        }
        catch (Exception failure)
        {
            world.Log.Error($"{listener} (contact)", failure);
        }
    }
}
