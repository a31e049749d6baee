/*
 * Each call to Step accelerates the non-kinematic bodies, moves copies of their sphere centres in
 * sub-steps, and only then writes the results to the objects. Between Prepare and Place, a body's
 * position is its Center, while the solid colliders in its Nearby list stay where they are.
 * Contacts that begin on the way are queued, and listeners hear of them last, when all moving
 * bodies have been placed.
 */
using System.Numerics;

namespace Engine;

/// <summary>Moves the bodies at each physics step, and keeps them out of each other and of solid colliders.</summary>
sealed class Solver(World world, BroadPhase broadPhase)
{
    /// <summary>The gap beyond which a hard contact has ended.</summary>
    const float SeparationGap = 0.02f;

    const int MaxPushes = 4;
    const int MaxSubSteps = 64;

    readonly List<PhysicsBody> _bodies = [];
    readonly List<PhysicsBody> _moving = [];
    readonly List<(PhysicsBody Body, HardContact Contact)> _begun = new(16);

    public void SetRegistered(PhysicsBody body, bool on)
    {
        if (on)
            _bodies.Add(body);
        else
            _bodies.Remove(body);
        // A body that is enabled again thus reports the colliders it rests on as new contacts.
        body.Resting.Clear();
    }

    public void Step(float seconds)
    {
        var subSteps = Prepare(seconds);
        for (var step = 0; step < subSteps; step++)
        {
            foreach (var body in _moving)
                body.Center += body.Velocity * (seconds / subSteps);
            for (var i = 0; i < _moving.Count; i++)
            for (var j = i + 1; j < _moving.Count; j++)
                Part(_moving[i], _moving[j]);
            // Solid colliders come after the pairs, since parting two bodies can shove one of them
            // into a wall.
            foreach (var body in _moving)
                PushOut(body);
        }
        foreach (var body in _moving)
            Place(body, seconds);
        // This needs its own loop: the distance to another body's sphere is right only once that
        // body has been placed too.
        foreach (var body in _moving)
            RemoveEndedContacts(body);
        NotifyListeners();
    }

    /// <summary>
    /// Accelerates the bodies and finds what each can reach. Returns the number of sub-steps in which none of them
    /// moves more than half its radius.
    /// </summary>
    int Prepare(float seconds)
    {
        _moving.Clear();
        var (subSteps, reach) = (1, 0f);
        foreach (var body in _bodies)
        {
            body.Accelerate(world.Physics.Gravity, seconds);
            if (body.IsKinematic)
                continue;
            body.Sphere.Refresh();
            body.Center = body.Sphere.WorldCenter;
            _moving.Add(body);
            var distance = body.Velocity.Length() * seconds;
            reach = MathF.Max(reach, distance);
            // At speed 10, a step of 0.02 and a radius of 0.05, the distance is 0.2, and 2 * 0.2 /
            // 0.05 gives 8 sub-steps of 0.025.
            subSteps = Math.Max(subSteps, (int)MathF.Ceiling(2 * distance / body.Sphere.WorldRadius));
        }
        // A second loop, because reach is the longest distance of any body and is known only after
        // the first. Active non-kinematic bodies stay out of Nearby, as Part handles them;
        // kinematic ones go in as obstacles.
        foreach (var body in _moving)
        {
            body.Nearby.Clear();
            // Another body may shove this one by a radius, and lend it its speed.
            foreach (var other in broadPhase.Find(Box.Around(body.Center, 2 * body.Sphere.WorldRadius + reach)))
                if (
                    Blocks(body.Sphere, other)
                    && other.Object.Get<PhysicsBody>() is not { IsActive: true, IsKinematic: false }
                )
                    body.Nearby.Add(other);
        }
        return Math.Min(subSteps, MaxSubSteps);
    }

    static bool Blocks(Collider sphere, Collider other) =>
        !sphere.IsTrigger && !other.IsTrigger && sphere.IsActive && other.IsActive && sphere.Meets(other);

    /// <summary>Parts two overlapping bodies by halves, and evens out the speed at which they close.</summary>
    void Part(PhysicsBody one, PhysicsBody other)
    {
        var offset = one.Center - other.Center;
        var distance = offset.Length();
        var depth = one.Sphere.WorldRadius + other.Sphere.WorldRadius - distance;
        if (depth <= 0 || !Blocks(one.Sphere, other.Sphere))
            return;
        // Bodies with the same centre have no direction between them, so one is picked to avoid
        // dividing by zero.
        var normal = distance > 0 ? offset / distance : Vector3.UnitX;
        var relative = one.Velocity - other.Velocity;
        var point = other.Center + normal * other.Sphere.WorldRadius;
        Begin(one, new HardContact(other.Sphere, relative, point));
        Begin(other, new HardContact(one.Sphere, -relative, point));

        one.Center += normal * (depth / 2);
        other.Center -= normal * (depth / 2);
        // Negative only while they approach. With speeds of -3 and 1 along the normal, closing is
        // -4 and both end at -1; bodies that already separate keep their speeds.
        var closing = MathF.Min(Vector3.Dot(relative, normal), 0);
        one.Velocity -= normal * (closing / 2);
        other.Velocity += normal * (closing / 2);
    }

    /// <summary>
    /// Pushes a body out of one collider at a time, the deepest overlap first. Resolving all overlaps at once would
    /// make it hop on the hidden edges where two slabs meet.
    /// </summary>
    void PushOut(PhysicsBody body)
    {
        var radius = body.Sphere.WorldRadius;
        for (var push = 0; push < MaxPushes; push++)
        {
            Collider? deepest = null;
            // Starting below zero lets a collider within the contact offset count before it
            // overlaps. At an offset of 0.01, a gap of 0.005 is a depth of -0.005 and is chosen.
            var (depth, normal) = (-world.Physics.ContactOffset, Vector3.Zero);
            foreach (var other in body.Nearby)
            {
                var overlap = radius - other.DistanceTo(body.Center, out var outwards);
                if (overlap > depth)
                    (deepest, depth, normal) = (other, overlap, outwards);
            }
            if (deepest is null)
                return;
            Begin(body, new HardContact(deepest, body.Velocity, body.Center - normal * (radius - depth)));
            body.Velocity -= normal * MathF.Min(Vector3.Dot(body.Velocity, normal), 0);
            // Within the gap only the inward speed is taken away. As this was the deepest, no
            // other collider overlaps either.
            if (depth <= 0)
                return;
            body.Center += normal * depth;
        }
    }

    void Begin(PhysicsBody body, HardContact contact)
    {
        if (body.Resting.Contains(contact.Other))
            return;
        body.Resting.Add(contact.Other);
        _begun.Add((body, contact));
    }

    static void Place(PhysicsBody body, float seconds)
    {
        var target = body.Object;
        if (body.AngularVelocity.Length() is > 0.001f and var spin)
            target.Rotation = Quaternion.Normalize(
                Quaternion.CreateFromAxisAngle(body.AngularVelocity / spin, spin * seconds) * target.Rotation
            );
        // The rotation must be set before this, because the offset of an off-centre sphere turns
        // with the object.
        target.Position = body.Center - Vector3.TransformNormal(body.Sphere.Center, target.LocalToWorld);
    }

    static void RemoveEndedContacts(PhysicsBody body)
    {
        for (var i = body.Resting.Count - 1; i >= 0; i--)
        {
            var other = body.Resting[i];
            if (other.IsActive)
                other.Refresh();
            // With the default contact offset, a contact begins within 0.01 but ends only beyond
            // 0.02, so small jitter doesn't begin it again.
            if (!other.IsActive || other.DistanceTo(body.Center, out _) > body.Sphere.WorldRadius + SeparationGap)
                body.Resting.RemoveAt(i);
        }
    }

    void NotifyListeners()
    {
        foreach (var (body, contact) in _begun)
        {
            // An earlier listener may have disabled this body.
            if (!body.IsActive || body.Object.Get<IHardContact>() is not { } listener)
                continue;
            try
            {
                listener.OnHardContact(contact);
            }
            catch (Exception failure)
            {
                world.Log.Error($"{listener} (hard contact)", failure);
            }
        }
        _begun.Clear();
    }
}
