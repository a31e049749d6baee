using System.Numerics;

namespace Engine;

/// <summary>
/// The colliders of a world and what can be asked about them. Answers are as things stand now, also when they were
/// moved, shown or hidden a moment ago. Triggers are found too.
/// </summary>
public sealed class Physics
{
    /// <summary>Objects on this layer are found only by those who ask for it.</summary>
    public const int IgnoredLayer = 2;

    /// <summary>One bit for each layer, all but the ignored one.</summary>
    public const uint UsualLayers = ~(1u << IgnoredLayer);

    readonly List<Collider> _colliders = [];
    readonly Contacts _contacts;

    internal Physics(World world) => _contacts = new Contacts(world, _colliders);

    /// <summary>The first collider on the way. Those that hold the start, faces included, aren't in the way.</summary>
    public Hit? Ray(
        Vector3 from,
        Vector3 direction,
        float length = float.PositiveInfinity,
        uint layers = UsualLayers
    ) => First(from, Unit(direction), 0, length + Collider.Rounding, layers);

    /// <summary>All colliders on the way, the nearest first, into a list that the caller keeps.</summary>
    public void Ray(
        Vector3 from,
        Vector3 direction,
        List<Hit> hits,
        float length = float.PositiveInfinity,
        uint layers = UsualLayers
    ) => All(from, Unit(direction), 0, length + Collider.Rounding, layers, hits);

    /// <summary>The collider seen at this point when looking along z, whatever its depth: the one in front.</summary>
    public Hit? At(Vector2 point, uint layers = UsualLayers) =>
        First(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, layers);

    /// <summary>All colliders at this point, from front to back, into a list that the caller keeps.</summary>
    public void At(Vector2 point, List<Hit> hits, uint layers = UsualLayers) =>
        All(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, layers, hits);

    internal void Switch(Collider collider, bool on)
    {
        if (on)
        {
            _colliders.Add(collider);
            collider.HasMoved = true;
        }
        else
        {
            _colliders.Remove(collider);
            Contacts.Forget(collider);
        }
    }

    internal void Step() => _contacts.Step();

    // A ray without a direction meets nothing.
    static Vector3 Unit(Vector3 direction) => direction == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(direction);

    Hit? First(Vector3 from, Vector3 direction, float after, float until, uint layers)
    {
        Hit? first = null;
        foreach (var collider in _colliders)
        {
            if (!IsMet(collider, from, direction, after, until, layers, out var hit))
                continue;
            if (first is not { } nearest || hit.Distance < nearest.Distance)
                first = hit;
        }
        return first;
    }

    void All(Vector3 from, Vector3 direction, float after, float until, uint layers, List<Hit> hits)
    {
        hits.Clear();
        foreach (var collider in _colliders)
        {
            if (!IsMet(collider, from, direction, after, until, layers, out var hit))
                continue;
            var place = hits.Count;
            while (place > 0 && hits[place - 1].Distance > hit.Distance)
                place--;
            hits.Insert(place, hit);
        }
    }

    static bool IsMet(
        Collider collider,
        Vector3 from,
        Vector3 direction,
        float after,
        float until,
        uint layers,
        out Hit hit
    ) =>
        collider.IsCrossed(from, direction, after, until, out hit)
        && (layers & (1u << collider.Object.Layer)) != 0
        && !collider.IsLeaving;
}
