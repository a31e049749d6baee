using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

/// <summary>
/// Displays a machine that each zap switches on one step further; a zap too many switches it off again. Once zapped,
/// it must be fully on when a loop ends.
/// </summary>
public sealed class ZappableSideOnMachineCharacterDisplay : SideOnPlatformerCharacterDisplay
{
    /// <summary>Opacity of the machine's ghost.</summary>
    public float GhostAlphaAmount = 1;

    /// <summary>Number of zaps that switch the machine fully on.</summary>
    public int ZapAmount;

    /// <summary>After n zaps, the first n of these parts are shown.</summary>
    public List<SceneObject> ItemsToEnableWhenZapped = [];

    /// <summary>After n zaps, the first n of these parts are hidden.</summary>
    public List<SceneObject> ItemsToDisableWhenZapped = [];

    /// <summary>The model's Euler angles in degrees, for each section.</summary>
    public List<Vector3> LocalRotationPerSection = [];
    public BaseVFX? ZapVFX;

    int _zapAmount;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetZaps(0);
        ((CharacterActor)_actor).OnCharacterZap.Add(HandleCharacterZapped);
    }

    protected override void HandleReset(int section)
    {
        if (section < LocalRotationPerSection.Count)
            _anim?.Object.LocalAngles = LocalRotationPerSection[section];
        base.HandleReset(section);
        SetZaps(0);
    }

    protected override void CreateGhost(bool createOnlyGhost)
    {
        base.CreateGhost(createOnlyGhost);
        foreach (var material in _ghostMaterials)
        {
            World.Tweens.Stop(material);
            material.Set(GhostAlpha, 0);
            material.Set(GhostRim, 0);
            material.ValueTo(GhostAlpha, GhostAlphaAmount, GhostFadeIn);
        }
    }

    void HandleCharacterZapped(Vector3 position, int cells, Action? next)
    {
        if (_ghostMode)
            return;
        ZapVFX?.Play(0);
        SetZaps(_zapAmount < ZapAmount ? _zapAmount + 1 : 0);
        if (_zapAmount == ZapAmount)
            _actor.ResetActorFailedInLoop();
        else
            _actor.ActorFailedInLoop();
    }

    void SetZaps(int count)
    {
        _zapAmount = count;
        for (var i = 0; i < ItemsToEnableWhenZapped.Count; i++)
            ItemsToEnableWhenZapped[i].Active = i < count;
        for (var i = 0; i < ItemsToDisableWhenZapped.Count; i++)
            ItemsToDisableWhenZapped[i].Active = i >= count;
    }
}
