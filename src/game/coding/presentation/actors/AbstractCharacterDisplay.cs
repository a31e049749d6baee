using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

/// <summary>
/// The visual side of an actor, on the same object: it moves that object and animates the model under it. In ghost mode
/// a copy of the model moves instead, and the real model stays where it was.
/// </summary>
/// <remarks>
/// The actor counts ticks on its own, so each movement must take as long as its event says. The actor depends on the
/// display only for an attack's timing and the end of a failure animation.
/// </remarks>
public abstract class AbstractCharacterDisplay : VelmoBehaviour
{
    const string GhostShader = "Unlit/GhostShader";
    const float GhostFadeSeconds = 0.2f;

    /// <summary>Strength of the glow around the ghost's rim.</summary>
    public float GhostRimAmount = 0.6f;

    protected BaseActor _actor = null!;

    /// <summary>The model's animator, or the ghost's while in ghost mode.</summary>
    protected Animator? _anim;
    protected Collider? _collider;
    protected bool _ghostMode;

    /// <summary>The model's original local position.</summary>
    protected Vector3 _originalPlayerPosition;

    Vector3 _originalPlayerLocalScale;
    SceneObject? _originalPlayer;
    bool _createOnlyGhost;

    protected override void OnCreated()
    {
        _actor = Object.Require<BaseActor>();
        _actor.OnCreateGhost.Add(CreateGhost);
        _actor.OnRemoveGhost.Add(RemoveGhost);
        _actor.OnActorRewind.Add(Rewind);
        _collider = Object.Get<Collider>();
        _anim = Object.GetInChildren<Animator>(includeInactive: true);
        _originalPlayerPosition = _anim?.Object.LocalPosition ?? Vector3.Zero;
    }

    /// <summary>Replaces the model with a ghost copy, and detaches the model so that it stays behind.</summary>
    /// <param name="createOnlyGhost">True to hide the model, and to destroy the actor along with the ghost.</param>
    protected virtual void CreateGhost(bool createOnlyGhost)
    {
        if (_ghostMode)
            RemoveGhost();
        if (_anim is null)
            return;
        _createOnlyGhost = createOnlyGhost;
        var model = _anim.Object;
        var ghost = model.Copy(Object, "Ghost");
        // Slightly larger, to cover the model.
        ghost.LocalScale = model.LocalScale * 1.001f;
        foreach (var drawable in ghost.GetAllInChildren<Drawable>(includeInactive: true))
        {
            var material = drawable.OwnMaterial;
            material.Shader = World.Resource<Shader>(GhostShader);
            material.Set("_RimEffect", GhostRimAmount);
            material.Set("_Alpha", 0);
            material.ValueTo(
                "_Alpha",
                1,
                createOnlyGhost ? 0 : new Motion(GhostFadeSeconds, Ease.InOutQuad) { Delay = 1 }
            );
        }
        _originalPlayerLocalScale = model.LocalScale;
        model.SetParent(Object.Parent);
        model.Active = !createOnlyGhost;
        (_originalPlayer, _anim, _ghostMode) = (model, ghost.Get<Animator>(), true);
    }

    /// <summary>Reattaches the model to the actor, and fades the ghost out at its current position.</summary>
    void RemoveGhost()
    {
        if (!_ghostMode)
            return;
        var ghost = _anim!.Object;
        var model = _originalPlayer!;
        model.SetParent(Object);
        (model.LocalPosition, model.LocalScale) = (_originalPlayerPosition, _originalPlayerLocalScale);
        (_anim, _ghostMode) = (model.Get<Animator>(), false);
        ghost.SetParent(Object.Parent);
        foreach (var drawable in ghost.GetAllInChildren<Drawable>(includeInactive: true))
            drawable.OwnMaterial.ValueTo("_Alpha", 0, new Motion(GhostFadeSeconds, Ease.InOutQuad));
        var actorToDestroy = _createOnlyGhost ? Object : null;
        CallLater(
            () =>
            {
                ghost.Destroy();
                actorToDestroy?.Destroy();
            },
            GhostFadeSeconds
        );
    }

    protected virtual void Rewind() => _anim?.Trigger("Idle");
}
