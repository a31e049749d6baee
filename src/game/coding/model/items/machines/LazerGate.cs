using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// One of two posts with a laser beam between them. The beam is an obstacle until either post is broken.
/// </summary>
public sealed partial class LazerGate : PlayStateItem
{
    const float BeamWidth = 10;

    /// <summary>The beam's line, on a child object. Only the upper or left post of a pair draws it.</summary>
    public LineRenderer? LazerBeam;

    LazerGate? _otherLazerGate;
    bool _hasSearched;
    bool _drawsBeam;

    public override void Reset()
    {
        // Search on the first reset: in OnCreated the other cells may not be active yet, and later items may move.
        if (!_hasSearched)
            FindOther();
        if (_otherLazerGate is null)
            return;
        Face(_otherLazerGate);
        if (_drawsBeam)
            SetUpBeam(_otherLazerGate);
    }

    void FindOther()
    {
        _hasSearched = true;
        var above = FindPost(Vector3.UnitY);
        var below = above is null ? FindPost(-Vector3.UnitY) : null;
        var left = above is null && below is null ? FindPost(-Vector3.UnitX) : null;
        _otherLazerGate = above ?? below ?? left ?? FindPost(Vector3.UnitX);
        _drawsBeam = _otherLazerGate is not null && above is null && left is null;
        if (!_drawsBeam)
            return;
        Object.Get<Destructable>()?.OnDestroyed.Add(DisableBeam);
        _otherLazerGate!.Object.Get<Destructable>()?.OnDestroyed.Add(DisableBeam);
    }

    /// <summary>
    /// Returns the first solid object in a direction if it is a post, otherwise null. Triggers such as stars are
    /// ignored.
    /// </summary>
    LazerGate? FindPost(Vector3 direction)
    {
        var hits = new List<Hit>();
        World.Physics.Raycast(Object.Position, direction, hits);
        return hits.Find(static hit => !hit.Collider.IsTrigger).Collider?.Object.Get<LazerGate>();
    }

    /// <summary>Rotates the post so that its emitter, at the bottom of the sprite, points at the other post.</summary>
    void Face(LazerGate other)
    {
        var offset = other.Object.Position - Object.Position;
        Object.LocalAngleZ = MathF.Atan2(offset.Y, offset.X) * 180 / MathF.PI + 90;
    }

    void SetUpBeam(LazerGate other)
    {
        if (LazerBeam is null)
            return;
        LazerBeam.Points = [Object.Position, other.Object.Position];
        LazerBeam.Width = BeamWidth;

        // The collider is as wide as the line, so that only touching the beam counts.
        var beam = LazerBeam.Object;
        beam.LocalScale = new Vector3(BeamWidth / Object.WorldScale.X, 1, 1);
        var box = beam.GetOrAdd<BoxCollider>();
        box.Center = beam.PointFromWorld(other.Object.Position) / 2;
        box.Size = new Vector3(1, box.Center.Length() * 2, 1);
        beam.GetOrAdd<Collidable>();
        beam.Active = true;
    }

    void DisableBeam()
    {
        if (LazerBeam is not null)
            LazerBeam.Object.Active = false;
    }
}
