using System.Numerics;

namespace Zorvane;

// Ghost mode.
public abstract partial class AbstractCharacterDisplay
{
    const string GhostShader = "Unlit/GhostShader";
    protected const string GhostAlpha = "_Alpha";
    protected const string GhostRim = "_RimEffect";
    const float GhostFadeSeconds = 0.2f;

    /// <summary>Strength of the glow around the ghost's rim.</summary>
    public float GhostRimAmount = 0.6f;

    /// <summary>True while the actor is a ghost, even if it has no model to copy.</summary>
    protected bool _ghostMode;

    protected List<Material> _ghostMaterials = [];
    Vector3 _originalPlayerLocalScale;
    SceneObject? _originalPlayer;
    bool _createOnlyGhost;

    /// <summary>A ghost that stands in for the model appears at once; one that leaves it behind, after a second.</summary>
    protected Motion GhostFadeIn => _createOnlyGhost ? 0 : new Motion(GhostFadeSeconds, Ease.InOutQuad) { Delay = 1 };

    /// <summary>Replaces the model with a ghost copy, and detaches the model so that it stays behind.</summary>
    /// <param name="createOnlyGhost">True to hide the model, and to destroy the actor along with the ghost.</param>
    protected virtual void CreateGhost(bool createOnlyGhost)
    {
        if (_ghostMode)
            RemoveGhost();
        (_ghostMode, _createOnlyGhost) = (true, createOnlyGhost);
        if (_anim is null)
            return;
        var model = _anim.Object;
        var ghost = model.Copy(Object, "Ghost");
        // Slightly larger, to cover the model.
        ghost.LocalScale = model.LocalScale * 1.001f;
        _ghostMaterials = ghost
            .GetAllInChildren<Drawable>(includeInactive: true)
            .ConvertAll(static drawable => drawable.OwnMaterial);
        foreach (var material in _ghostMaterials)
        {
            material.Shader = World.Resource<Shader>(GhostShader);
            material.Set(GhostRim, GhostRimAmount);
            material.Set(GhostAlpha, 0);
            material.ValueTo(GhostAlpha, 1, GhostFadeIn);
        }
        _originalPlayerLocalScale = model.LocalScale;
        model.SetParent(Object.Parent);
        model.Active = !createOnlyGhost;
        (_originalPlayer, _anim) = (model, ghost.Get<Animator>());
    }

    /// <summary>Reattaches the model to the actor, and fades the ghost out at its current position.</summary>
    void RemoveGhost()
    {
        if (!_ghostMode)
            return;
        _ghostMode = false;
        var ghost = _anim?.Object;
        if (ghost is not null)
        {
            var model = _originalPlayer!;
            model.SetParent(Object, keepWorldTransform: false);
            (model.LocalPosition, model.LocalScale) = (_originalPlayerPosition, _originalPlayerLocalScale);
            _anim = model.Get<Animator>();
            ghost.SetParent(Object.Parent);
        }
        foreach (var material in _ghostMaterials)
            material.ValueTo(GhostAlpha, 0, new Motion(GhostFadeSeconds, Ease.InOutQuad));
        var actorToDestroy = _createOnlyGhost ? Object : null;
        CallLater(
            () =>
            {
                ghost?.Destroy();
                actorToDestroy?.Destroy();
            },
            GhostFadeSeconds
        );
    }
}
