/*
 * Moves its object under the AnimateGroup's object on GameCelebrate, and back under its first
 * parent on LevelRewinding.
 */
namespace Zorvane.Core.Items;

/// <summary>Scenery that the backdrop's <see cref="AnimateGroup"/> carries along when the hero has reached the exit.</summary>
public sealed class GroupTogetherAndAnimate : PlayStateItem
{
    SceneObject? _parent;

    protected override void OnStarted()
    {
        base.OnStarted();
        // Must be read before any celebration changes the parent, since ResetParent returns the
        // object here.
        _parent = Object.Parent;
        if (World.Find<GameEngine>() is not { } engine)
            return;
        engine.GameCelebrate.Add(Reparent);
        engine.LevelRewinding.Add(ResetParent);
    }

    void Reparent()
    {
        if (World.Find<AnimateGroup>() is { } group)
            Object.SetParent(group.Object);
    }

    void ResetParent()
    {
        if (!_parent.Exists())
            return;
        Object.SetParent(_parent);
        // Resets the items on this object only; those on its children are not reached.
        foreach (var component in Object.Components)
            (component as PlayStateItem)?.Reset();
    }
}
