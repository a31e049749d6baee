using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Like <see cref="Fillable"/>, but filled by the up, down and zap instructions of its column.</summary>
public sealed partial class FillableFromInstruction : ExecutableItem
{
    const float FadeSeconds = 0.3f;

    /// <summary>Camera target position that brings the whole grid into view.</summary>
    static readonly Vector3 _wholeGridTarget = new(0, 100, -700);

    /// <inheritdoc cref="Fillable.FillLimit"/>
    public int FillLimit;

    /// <inheritdoc cref="Fillable.ObjectsToEnable"/>
    public List<SceneObject> ObjectsToEnable = [];

    /// <inheritdoc cref="Fillable.MaterialToAnimate"/>
    public Material? MaterialToAnimate;

    /// <summary>Delay in seconds for each effect in <see cref="FillFX"/>.</summary>
    public List<float> FillFXDelay = [];

    public List<BaseVFX> FillFX = [];

    /// <summary>Animator triggers for the first fill, the second fill, and so on.</summary>
    public List<string> AnimationClipsToPlay = [];

    public List<SpriteRenderer> SpritesToFadeOutWhenFilled = [];
    public List<SceneObject> ObjectsToTurnOffWhenFilled = [];

    /// <summary>True to show the whole grid instead of this item when it fails the run.</summary>
    public bool CenterCameraOnScreenOnFail;

    /// <summary>Effect that plays when an extra fill empties the item.</summary>
    public BaseVFX? OverfillFX;

    FillLevel _fill = null!;
    Animator? _animator;

    protected override void OnCreated()
    {
        base.OnCreated();
        MaterialToAnimate = FillLevel.OwnMaterial(Object, MaterialToAnimate);
        _fill = Object.GetOrAdd<FillLevel>();
        _fill.Setup(FillLimit, ObjectsToEnable, MaterialToAnimate);
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
        Reset();
    }

    public override void Execute()
    {
        _fill.Add();
        if (_fill.Amount == 0)
        {
            OverfillFX?.Play(0);
            _animator?.Trigger("Idle");
        }
        else
        {
            for (var i = 0; i < FillFX.Count; i++)
                FillFX[i].Play(FillFXDelay.ElementAtOrDefault(i));
            if (_fill.Amount <= AnimationClipsToPlay.Count)
                _animator?.Trigger(AnimationClipsToPlay[_fill.Amount - 1]);
        }
        ShowAsFull(_fill.IsFull);
    }

    void ShowAsFull(bool full)
    {
        foreach (var sprite in SpritesToFadeOutWhenFilled)
            sprite.FadeTo(full ? 0 : 1, new Motion(FadeSeconds, Ease.InOutQuad));
        foreach (var part in ObjectsToTurnOffWhenFilled)
            part.Active = !full;
    }

    public override void Reset()
    {
        _fill.Reset();
        ShowAsFull(false);
        if (CenterCameraOnScreenOnFail && CameraFollowTarget is { } target)
            target.Position = _wholeGridTarget;
        foreach (var clip in AnimationClipsToPlay)
            _animator?.ClearTrigger(clip);
        _animator?.Trigger("Idle");
    }

    public override bool HasFailed() => _fill.IsWrong;
}
