using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Scenery that becomes a child of the backdrop's <see cref="AnimateGroup"/> when the hero reaches the exit.
/// </summary>
public sealed class GroupTogetherAndAnimate : PlayStateItem
{
    SceneObject? _parent;

    /// <summary>The object's local transform before it joined the group.</summary>
    (Vector3 Position, Quaternion Rotation, Vector3 Scale) _originalTransform;

    protected override void OnStarted()
    {
        base.OnStarted();
        _parent = Object.Parent;
        if (World.Find<GameEngine>() is not { } engine)
            return;
        engine.GameCelebrate.Add(Reparent);
        engine.LevelRewinding.Add(ResetParent);
    }

    void Reparent()
    {
        if (World.Find<AnimateGroup>() is not { } group)
            return;
        _originalTransform = (Object.LocalPosition, Object.LocalRotation, Object.LocalScale);
        Object.SetParent(group.Object);
    }

    void ResetParent()
    {
        if (!_parent.Exists())
            return;
        if (Object.Parent != _parent)
        {
            Object.SetParent(_parent);
            (Object.LocalPosition, Object.LocalRotation, Object.LocalScale) = _originalTransform;
        }
        foreach (var component in Object.Components)
            (component as PlayStateItem)?.Reset();
    }
}
