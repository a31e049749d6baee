using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Fires downwards when its column's zap instruction runs, and fills the tank that it hits.</summary>
public sealed partial class Zapper : ExecutableItem
{
    public BaseVFX? ZapVFX;

    /// <summary>Animator trigger to set on each zap; "" for none.</summary>
    public string AnimationTriggerOnZap = "";

    Animator? _animtor;

    public Signal OnZap { get; } = new();

    protected override void OnCreated()
    {
        base.OnCreated();
        _animtor = Object.GetInChildren<Animator>(includeInactive: true);
    }

    public override void Execute()
    {
        World.Physics.Raycast(Object.Position, -Vector3.UnitY)?.Object.Get<Fillable>()?.Fill();
        ZapVFX?.Play(0);
        OnZap.Raise();
        _animtor?.Trigger(AnimationTriggerOnZap);
    }

    public override void Reset() => _animtor?.ClearTrigger(AnimationTriggerOnZap);
}
