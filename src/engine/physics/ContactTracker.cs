namespace Engine;

/// <summary>
/// Finds the colliders that have come into contact at each physics step, and notifies their listeners.
/// </summary>
sealed class ContactTracker(World world, List<Collider> colliders)
{
    readonly List<Collider> _moved = [];
    readonly List<(Collider, Collider)> _entered = [];

    public void Step()
    {
        foreach (var collider in colliders)
        {
            collider.Refresh();
            if (!collider.HasMoved)
                continue;
            collider.HasMoved = false;
            _moved.Add(collider);
        }
        // Contacts between colliders that haven't moved can't have changed.
        foreach (var collider in _moved)
        {
            RemoveEndedContacts(collider);
            AddNewContacts(collider);
        }
        _moved.Clear();

        // Listeners are notified last, since they may move, deactivate and destroy objects.
        foreach (var (one, other) in _entered)
            if (one.Touching.Contains(other) && !one.IsBeingDestroyed && !other.IsBeingDestroyed)
                Notify(one, other);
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

    static void RemoveEndedContacts(Collider collider)
    {
        for (var i = collider.Touching.Count - 1; i >= 0; i--)
        {
            var other = collider.Touching[i];
            if (collider.ContactBounds.Intersects(other.ContactBounds) && collider.Touches(other))
                continue;
            collider.Touching.RemoveAt(i);
            other.Touching.Remove(collider);
        }
    }

    void AddNewContacts(Collider collider)
    {
        var bounds = collider.ContactBounds;
        foreach (var other in colliders)
        {
            if (!bounds.Intersects(other.ContactBounds) || other == collider || collider.Touching.Contains(other))
                continue;
            if (!collider.Touches(other))
                continue;
            collider.Touching.Add(other);
            other.Touching.Add(collider);
            _entered.Add((collider, other));
        }
    }

    void Notify(Collider one, Collider other)
    {
        // Both listeners are looked up first: the first may destroy or reparent the other's collider.
        var first = one.Object.GetInParents<IContact>();
        var second = other.Object.GetInParents<IContact>();
        if (first == second)
            return;
        Notify(first, other);
        Notify(second, one);
    }

    void Notify(IContact? listener, Collider other)
    {
        if (listener is null or EngineObject { IsDestroyed: true })
            return;
        try
        {
            listener.OnContactEntered(other);
        }
        catch (Exception failure)
        {
            world.Log.Error($"{listener} (contact)", failure);
        }
    }
}
