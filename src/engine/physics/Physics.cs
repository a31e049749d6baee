using System.Numerics;

namespace Engine;

/// <summary>
/// Raycasts and point queries against a world's colliders, triggers included. Results reflect the current state, even
/// of objects that were moved or activated earlier in the same frame.
/// </summary>
public sealed class Physics
{
    /// <summary>The layer that queries skip unless their mask includes it.</summary>
    public const int IgnoredLayer = 2;

    /// <summary>The default layer mask (one bit per layer): all layers except <see cref="IgnoredLayer"/>.</summary>
    public const uint DefaultLayers = ~(1u << IgnoredLayer);

    readonly List<Collider> _colliders = [];
    readonly ContactTracker _contacts;

    internal Physics(World world) => _contacts = new ContactTracker(world, _colliders);

    /// <summary>
    /// Returns the nearest hit along a ray, or null. Colliders that contain or touch the ray's origin are ignored.
    /// </summary>
    public Hit? Raycast(
        Vector3 from,
        Vector3 direction,
        float length = float.PositiveInfinity,
        uint layers = DefaultLayers
    ) => NearestHit(from, Unit(direction), 0, length + Collider.Epsilon, layers);

    /// <summary>Clears the list and fills it with all hits along a ray, nearest first.</summary>
    public void Raycast(
        Vector3 from,
        Vector3 direction,
        List<Hit> hits,
        float length = float.PositiveInfinity,
        uint layers = DefaultLayers
    ) => AllHits(from, Unit(direction), 0, length + Collider.Epsilon, layers, hits);

    /// <summary>Returns the frontmost collider at a world point, looking along z at any depth, or null.</summary>
    public Hit? OverlapPoint(Vector2 point, uint layers = DefaultLayers) =>
        NearestHit(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, layers);

    /// <summary>Clears the list and fills it with all colliders at a world point, from front to back.</summary>
    public void OverlapPoint(Vector2 point, List<Hit> hits, uint layers = DefaultLayers) =>
        AllHits(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, layers, hits);

    internal void SetRegistered(Collider collider, bool on)
    {
        if (on)
        {
            _colliders.Add(collider);
            collider.HasMoved = true;
        }
        else
        {
            _colliders.Remove(collider);
            ContactTracker.Forget(collider);
        }
    }

    internal void Step() => _contacts.Step();

    // A ray without a direction hits nothing.
    static Vector3 Unit(Vector3 direction) => direction == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(direction);

    Hit? NearestHit(Vector3 from, Vector3 direction, float after, float until, uint layers)
    {
        Hit? first = null;
        foreach (var collider in _colliders)
        {
            if (!IsHit(collider, from, direction, after, until, layers, out var hit))
                continue;
            if (first is not { } nearest || hit.Distance < nearest.Distance)
                first = hit;
        }
        return first;
    }

    void AllHits(Vector3 from, Vector3 direction, float after, float until, uint layers, List<Hit> hits)
    {
        hits.Clear();
        foreach (var collider in _colliders)
        {
            if (!IsHit(collider, from, direction, after, until, layers, out var hit))
                continue;
            var index = hits.Count;
            while (index > 0 && hits[index - 1].Distance > hit.Distance)
                index--;
            hits.Insert(index, hit);
        }
    }

    static bool IsHit(
        Collider collider,
        Vector3 from,
        Vector3 direction,
        float after,
        float until,
        uint layers,
        out Hit hit
    ) =>
        collider.IntersectLine(from, direction, after, until, out hit)
        && (layers & (1u << collider.Object.Layer)) != 0
        && !collider.IsBeingDestroyed;
}
