using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>Sucks up missed presents. A section with presents should have one.</summary>
public sealed partial class Vacuum : PlayStateItem
{
    const float IdleVolume = 0.3f;

    public string VacuumUpAnimationTrigger = "";
    public BaseVFX? VacuumUpVFX;

    /// <summary>Name of the looping motor clip in the level's bundle; "" for none.</summary>
    public string VacuumIdleSFX = "";

    public override void SetGridManager(GridManager gridManager, BaseActor actor)
    {
        base.SetGridManager(gridManager, actor);
        DelayedCall(PlayIdleSFX, 0.1f);
    }

    void PlayIdleSFX()
    {
        StopIdleSFX();
        if (VacuumIdleSFX != "" && _gridManager?.CurrentAssetBundle is { } bundle)
            Services.Sound.SFXChannel.PlayFromAssetBundle(VacuumIdleSFX, bundle, "", IdleVolume, loop: true);
    }

    void StopIdleSFX()
    {
        if (VacuumIdleSFX != "")
            Services.Sound?.SFXChannel.Stop(VacuumIdleSFX);
    }

    public void ItemVacuumedUp()
    {
        if (VacuumUpAnimationTrigger != "")
            Object.GetInChildren<Animator>()?.Trigger(VacuumUpAnimationTrigger);
        VacuumUpVFX?.Play(0);
        PlaySFX();
    }

    public override void SetInActive()
    {
        base.SetInActive();
        CancelCalls(PlayIdleSFX);
        StopIdleSFX();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopIdleSFX();
    }
}
