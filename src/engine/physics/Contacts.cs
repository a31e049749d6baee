namespace Engine;

/// <summary>Notices at each physics step which colliders have come to touch, and tells their objects. Part of Physics.</summary>
sealed class Contacts(World world, List<Collider> colliders)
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
        // Two that rest stay as they are to each other.
        foreach (var collider in _moved)
        {
            Leave(collider);
            Enter(collider);
        }
        _moved.Clear();

        // Told only when all is worked out, as those who are told move, hide and destroy things.
        foreach (var (one, other) in _entered)
            if (one.Touching.Contains(other) && !one.IsLeaving && !other.IsLeaving)
                Tell(one, other);
        _entered.Clear();
    }

    /// <summary>A collider that is off touches nothing, and enters again when it comes back.</summary>
    public static void Forget(Collider collider)
    {
        foreach (var other in collider.Touching)
            other.Touching.Remove(collider);
        collider.Touching.Clear();
    }

    static void Leave(Collider collider)
    {
        for (var i = collider.Touching.Count - 1; i >= 0; i--)
        {
            var other = collider.Touching[i];
            if (collider.Core.Meets(other.Core) && collider.Touches(other))
                continue;
            collider.Touching.RemoveAt(i);
            other.Touching.Remove(collider);
        }
    }

    void Enter(Collider collider)
    {
        var core = collider.Core;
        foreach (var other in colliders)
        {
            if (!core.Meets(other.Core) || other == collider || collider.Touching.Contains(other))
                continue;
            if (!collider.Touches(other))
                continue;
            collider.Touching.Add(other);
            other.Touching.Add(collider);
            _entered.Add((collider, other));
        }
    }

    void Tell(Collider one, Collider other)
    {
        // Both are looked up first: the one that is told first may take the other's collider away.
        var first = one.Object.GetAbove<IContact>();
        var second = other.Object.GetAbove<IContact>();
        if (first == second)
            return;
        Tell(first, other);
        Tell(second, one);
    }

    void Tell(IContact? listener, Collider other)
    {
        if (listener is null or Thing { IsDestroyed: true })
            return;
        try
        {
            listener.Entered(other);
        }
        catch (Exception failure)
        {
            world.Log.Error($"{listener} (contact)", failure);
        }
    }
}
