using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>An obstacle that actors and bullets can collide with.</summary>
public partial class Collidable : PlayStateItem
{
    /// <summary>Plays its first clip when an actor collides with the item.</summary>
    public ClipPlayer? CollisionAnimation;

    /// <summary>Animator trigger to set when an actor collides with the item; "" for none.</summary>
    public string AnimatorTriggerToPlay = "";

    Collider? _collider;
    Animator? _animator;
    Pose[] _poses = [];

    readonly record struct Pose(SceneObject Part, Vector3 Position, Quaternion Rotation);

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>();
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
        var poses = new List<Pose>();
        RecordPoses(Object, poses);
        _poses = [.. poses];
    }

    static void RecordPoses(SceneObject part, List<Pose> poses)
    {
        poses.Add(new Pose(part, part.LocalPosition, part.LocalRotation));
        foreach (var child in part.Children)
            RecordPoses(child, poses);
    }

    // Don't join the update loop: blocks need no updates, and there are many of them.
    public override void Setup() { }

    /// <summary>Plays the item's animation and sound when an actor collides with it.</summary>
    public virtual void Collision()
    {
        CollisionAnimation?.Play();
        if (AnimatorTriggerToPlay.Length > 0)
            _animator?.Trigger(AnimatorTriggerToPlay);
        PlaySFX();
    }

    public bool isEnabled() => _collider is { Enabled: true };

    /// <summary>Restores the original local position and rotation of the object and its descendants.</summary>
    public override void Reset()
    {
        foreach (var (part, position, rotation) in _poses)
        {
            if (!part.Exists())
                continue;
            if (part.LocalPosition != position)
                part.LocalPosition = position;
            if (part.LocalRotation != rotation)
                part.LocalRotation = rotation;
        }
    }
}

/// <summary>An obstacle that can't be stood on: it also fails an actor directly above it.</summary>
public sealed class CollidableFromAllSides : Collidable;
