using System.Numerics;

namespace Engine;

/// <summary>
/// A world's bodies and colliders. Queries see triggers too, and their results reflect the current state, even of
/// objects that were moved or activated earlier in the same frame.
/// </summary>
public sealed class Physics
{
    /// <summary>The layer that queries skip unless their mask includes it.</summary>
    public const int IgnoredLayer = 2;

    /// <summary>The default layer mask (one bit per layer): all layers except <see cref="IgnoredLayer"/>.</summary>
    public const uint DefaultLayers = ~(1u << IgnoredLayer);

    public const float DefaultContactOffset = 0.01f;

    readonly List<Hit> _hits = new(16);
    readonly ContactTracker _contacts;

    internal Physics(World world)
    {
        _contacts = new ContactTracker(world, BroadPhase);
        Solver = new Solver(world, BroadPhase);
    }

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>The gap within which a solid collider already stops a body that moves towards it.</summary>
    public float ContactOffset { get; set; } = DefaultContactOffset;

    internal BroadPhase BroadPhase { get; } = new();

    internal Solver Solver { get; }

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

    /// <summary>
    /// Returns the first hit of a sphere that moves along a ray, or null. Colliders that it touches at the start are
    /// ignored.
    /// </summary>
    public Hit? SphereCast(
        Vector3 from,
        float radius,
        Vector3 direction,
        float length = float.PositiveInfinity,
        uint layers = DefaultLayers
    )
    {
        SphereCast(from, radius, direction, _hits, length, layers);
        return FirstHit();
    }

    /// <summary>Clears the list and fills it with all hits of a sphere that moves along a ray, nearest first.</summary>
    public void SphereCast(
        Vector3 from,
        float radius,
        Vector3 direction,
        List<Hit> hits,
        float length = float.PositiveInfinity,
        uint layers = DefaultLayers
    )
    {
        hits.Clear();
        direction = Unit(direction);
        foreach (var collider in BroadPhase.Find(SweptBounds(from, direction, 0, length, radius)))
            if (IsSeen(collider, layers) && collider.IntersectSphere(from, radius, direction, length, out var hit))
                InsertByDistance(hits, hit);
    }

    /// <summary>Returns the number of colliders that overlap or touch a sphere.</summary>
    public int CountOverlaps(Vector3 center, float radius, uint layers = DefaultLayers)
    {
        var count = 0;
        radius += Collider.Epsilon;
        foreach (var collider in BroadPhase.Find(Box.Around(center, radius)))
            if (IsSeen(collider, layers) && collider.DistanceTo(center, out _) <= radius)
                count++;
        return count;
    }

    internal void SetRegistered(Collider collider, bool on)
    {
        if (on)
            BroadPhase.Add(collider);
        else
        {
            BroadPhase.Remove(collider);
            ContactTracker.Forget(collider);
        }
    }

    internal void Step(float seconds)
    {
        Solver.Step(seconds);
        _contacts.Step();
    }

    // A ray without a direction hits nothing.
    static Vector3 Unit(Vector3 direction) => direction == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(direction);

    Hit? NearestHit(Vector3 from, Vector3 direction, float after, float until, uint layers)
    {
        AllHits(from, direction, after, until, layers, _hits);
        return FirstHit();
    }

    Hit? FirstHit()
    {
        Hit? first = _hits.Count > 0 ? _hits[0] : null;
        _hits.Clear();
        return first;
    }

    void AllHits(Vector3 from, Vector3 direction, float after, float until, uint layers, List<Hit> hits)
    {
        hits.Clear();
        foreach (var collider in BroadPhase.Find(SweptBounds(from, direction, after, until, 0)))
            if (IsSeen(collider, layers) && collider.IntersectLine(from, direction, after, until, out var hit))
                InsertByDistance(hits, hit);
    }

    /// <summary>Returns the bounds of a sphere that moves along a part of a line, which may be endless.</summary>
    static Box SweptBounds(Vector3 from, Vector3 direction, float after, float until, float radius)
    {
        // Infinity times a direction's zero would not be a number.
        const float far = 1e30f;
        radius += Collider.Epsilon;
        return Box.Around(from + direction * MathF.Max(after, -far), radius)
            .Union(Box.Around(from + direction * MathF.Min(until, far), radius));
    }

    static void InsertByDistance(List<Hit> hits, Hit hit)
    {
        var index = hits.Count;
        while (index > 0 && hits[index - 1].Distance > hit.Distance)
            index--;
        hits.Insert(index, hit);
    }

    static bool IsSeen(Collider collider, uint layers) =>
        (layers & (1u << collider.Object.Layer)) != 0 && !collider.IsBeingDestroyed;
}
