using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Whatever an actor can run into and a bullet can hit.</summary>
public partial class Collidable : PlayStateItem
{
    /// <summary>Plays its first clip when an actor runs into the item.</summary>
    public ClipPlayer? CollisionAnimation;

    /// <summary>What the animator below is told then; "" for nothing.</summary>
    public string AnimatorTriggerToPlay = "";

    Collider? _collider;
    Animator? _animator;
    Pose[] _poses = [];

    readonly record struct Pose(SceneObject Part, Vector3 Position, Quaternion Rotation);

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>();
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
        var poses = new List<Pose>();
        TakePoses(Object, poses);
        _poses = [.. poses];
    }

    static void TakePoses(SceneObject part, List<Pose> poses)
    {
        poses.Add(new Pose(part, part.LocalPosition, part.LocalRotation));
        foreach (var child in part.Children)
            TakePoses(child, poses);
    }

    // Blocks do nothing by themselves, and there are many of them.
    public override void Setup() { }

    /// <summary>An actor has run into it.</summary>
    public virtual void Collision()
    {
        CollisionAnimation?.Play();
        if (AnimatorTriggerToPlay.Length > 0)
            _animator?.Trigger(AnimatorTriggerToPlay);
        PlaySFX();
    }

    public bool isEnabled() => _collider is { Enabled: true };

    /// <summary>All its parts stand again as they were made.</summary>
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

/// <summary>Hurts from above too: whoever is right over it fails.</summary>
public sealed class CollidableFromAllSides : Collidable;
