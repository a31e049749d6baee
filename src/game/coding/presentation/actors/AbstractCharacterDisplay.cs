using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

/// <summary>
/// What is seen of an actor, on the same object: it moves that object and plays the animations below it. While a ghost
/// shows the way, a copy of the model does all that, and the model waits where it stood.
/// </summary>
/// <remarks>
/// The actor counts its own steps, so that each movement has to take as long as the event says. It waits only for the
/// length of an attack and the end of a failure.
/// </remarks>
public abstract class AbstractCharacterDisplay : VelmoBehaviour
{
    const string GhostShader = "Unlit/GhostShader";
    const float GhostFade = 0.2f;

    /// <summary>How much the ghost's rim glows.</summary>
    public float GhostRimAmount = 0.6f;

    protected BaseActor _actor = null!;

    /// <summary>That of the ghost, while there is one.</summary>
    protected Animator? _anim;
    protected Collider? _collider;
    protected bool _ghostMode;

    /// <summary>The place of the model on the actor.</summary>
    protected Vector3 _originalPlayerPosition;

    Vector3 _originalPlayerLocalScale;
    SceneObject? _originalPlayer;
    bool _createOnlyGhost;

    protected override void OnCreated()
    {
        _actor = Object.Get<BaseActor>()!;
        _actor.OnCreateGhost.Add(CreateGhost);
        _actor.OnRemoveGhost.Add(RemoveGhost);
        _actor.OnActorRewind.Add(Rewind);
        _collider = Object.Get<Collider>();
        _anim = Object.GetBelow<Animator>(inactiveToo: true);
        _originalPlayerPosition = _anim?.Object.LocalPosition ?? Vector3.Zero;
    }

    /// <param name="createOnlyGhost">The model hides, and all of the actor goes with its ghost.</param>
    protected virtual void CreateGhost(bool createOnlyGhost)
    {
        if (_ghostMode)
            RemoveGhost();
        if (_anim is null)
            return;
        _createOnlyGhost = createOnlyGhost;
        var model = _anim.Object;
        var ghost = model.Copy(Object, "Ghost");
        // A hair larger, to cover the model.
        ghost.LocalScale = model.LocalScale * 1.001f;
        foreach (var drawable in ghost.GetAllBelow<Drawable>(inactiveToo: true))
        {
            var material = drawable.OwnMaterial;
            material.Shader = World.Resource<Shader>(GhostShader);
            material.Set("_RimEffect", GhostRimAmount);
            material.Set("_Alpha", 0);
            material.ValueTo("_Alpha", 1, createOnlyGhost ? 0 : new Motion(GhostFade, Ease.InOutQuad) { Delay = 1 });
        }
        _originalPlayerLocalScale = model.LocalScale;
        model.SetParent(Object.Parent);
        model.Active = !createOnlyGhost;
        (_originalPlayer, _anim, _ghostMode) = (model, ghost.Get<Animator>(), true);
    }

    /// <summary>The model goes on, and the ghost fades where it is.</summary>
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
        foreach (var drawable in ghost.GetAllBelow<Drawable>(inactiveToo: true))
            drawable.OwnMaterial.ValueTo("_Alpha", 0, new Motion(GhostFade, Ease.InOutQuad));
        var whole = _createOnlyGhost ? Object : null;
        CallLater(
            () =>
            {
                ghost.Destroy();
                whole?.Destroy();
            },
            GhostFade
        );
    }

    protected virtual void Rewind() => _anim?.Trigger("Idle");
}
