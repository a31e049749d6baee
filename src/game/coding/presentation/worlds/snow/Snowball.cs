using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>An obstacle that stops a hero of normal size or less, and bursts when a grown hero walks into it.</summary>
public sealed class Snowball : PlayStateItem
{
    /// <summary>Distance in cells between the centres of hero and ball at which the ball bursts.</summary>
    const float BurstDistance = 0.9f;

    public SceneObject Ball = null!;
    public BaseVFX BurstVFX = null!;

    Collider _collider = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Object.Require<Collider>();
    }

    public override void UpdateLoop()
    {
        if (!Enabled || !Ball.Active || _actor is not { IsGhost: false, Rewinding: false } hero)
            return;
        _collider.Enabled = hero.CurrentScaleModifier <= 1;
        if (
            _collider.Enabled
            || Vector3.Distance(hero.Object.Position, Object.Position) > BurstDistance * hero.CellHeight
        )
            return;
        Ball.Active = false;
        BurstVFX.Play(0);
        PlaySFX();
    }

    public override void Reset() => Ball.Active = _collider.Enabled = true;
}
