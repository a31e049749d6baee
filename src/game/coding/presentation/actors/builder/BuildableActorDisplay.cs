using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Displays the product that a <see cref="BuildableActor"/> builds: it rides the belt, and gains a piece with each
/// building instruction, as the rows of <see cref="ActorConfiguration.InstructionAnimations"/> describe. It has no
/// ghost, so on Easy the product itself goes ahead.
/// </summary>
public sealed class BuildableActorDisplay : VelmoBehaviour
{
    public const string IdleTrigger = "Idle";
    public const string FailTrigger = "Fail";

    /// <summary>The last part of a move, in which the belt slows to a stop.</summary>
    const float BrakingShare = 0.1f;

    /// <summary>Seconds after which the copy of an effect is removed; longer than any of them plays.</summary>
    const float EffectCopySeconds = 3;

    public ActorConfiguration Config = new();

    /// <summary>The material whose values the rows animate.</summary>
    public Material? AnimatedMaterial;

    /// <summary>The model's animator. Its object may have a <see cref="BuildableActorAnimationEventHandler"/>.</summary>
    public Animator AnimatorToUse = null!;

    BuildableActor _actor = null!;
    BuildableActorAnimationEventHandler? _animationHandler;
    ConveyerBeltItem? _conveyer;
    float _timeStep;

    /// <summary>The belt belongs to the backdrop, which is loaded after the actor and replaced with each section.</summary>
    ConveyerBeltItem? Conveyor => _conveyer = _conveyer.OrNull() ?? World.Find<ConveyerBeltItem>();

    protected override void OnCreated()
    {
        base.OnCreated();
        _actor = Object.Require<BuildableActor>();
        _actor.OnCharacterMove.Add(HandleOnCharacterMove);
        _actor.OnCharacterGenericInstruction.Add(HandleGenericInstruction);
        _actor.OnCharacterFail.Add(HandleCharacterFailed);
        _actor.OnActorReset.Add(HandleActorReset);
        _actor.OnActorRewind.Add(StopActing);
        _animationHandler = AnimatorToUse.Object.Get<BuildableActorAnimationEventHandler>();
        _animationHandler?.VFXTriggered.Add(HandleVFXTriggered);
        _animationHandler?.ResetAfterFailEvent.Add(ResetAfterFail);
        HandleActorReset();
    }

    /// <summary>The material and the belt may outlive the actor.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ResetMaterial();
        _conveyer.OrNull()?.Reset();
        _animationHandler?.VFXTriggered.Remove(HandleVFXTriggered);
        _animationHandler?.ResetAfterFailEvent.Remove(ResetAfterFail);
    }

    void HandleActorReset()
    {
        StopActing();
        ResetAfterFail();
        AnimatorToUse.Trigger(IdleTrigger);
        _timeStep = _actor.TimeStep;
    }

    /// <summary>Cancels what a run that was stopped has left pending: the move, and pieces about to appear.</summary>
    void StopActing()
    {
        World.Tweens.Stop(Object);
        CancelCalls();
        Conveyor?.Reset();
    }

    /// <summary>Takes the product apart again.</summary>
    void ResetAfterFail()
    {
        ResetMaterial();
        foreach (var row in Config.InstructionAnimations)
        foreach (var path in (ReadOnlySpan<string>)[row.ObjectToEnable, row.ObjectToEnableOnFail])
            if (Child(path) is { } piece)
                piece.Active = false;
    }

    void ResetMaterial()
    {
        if (AnimatedMaterial is null)
            return;
        World.Tweens.Stop(AnimatedMaterial);
        foreach (var row in Config.InstructionAnimations)
            if (row.MaterialItemToAnimate != "")
                AnimatedMaterial.Set(row.MaterialItemToAnimate, row.MaterialStartingValue);
    }

    void HandleOnCharacterMove(Vector3 target, int cells, Action? callback)
    {
        // The last slot's step leads nowhere, as the grid has ended.
        if (Vector3.Distance(target, Object.Position) < _actor.CellHeight / 2f)
            return;
        var seconds = _timeStep * cells;
        Object.MoveTo(target, new Motion(seconds, Ease.Linear));
        if (Conveyor is not { } belt)
            return;
        belt.SetSpeed(1);
        belt.TweenSpeed(0, seconds * BrakingShare, delay: seconds * (1 - BrakingShare));
    }

    void HandleGenericInstruction(string step, Action<int> callback)
    {
        if (Config.GetInstructionAnimationData(step) is not { } row)
            return;
        callback(row.TimeStepsForAnimation);
        ShowLater(row.ObjectToEnable, row.ObjectToEnableDelay);
        if (row.MaterialItemToAnimate != "")
            AnimatedMaterial?.ValueTo(
                row.MaterialItemToAnimate,
                row.MaterialItemValue,
                new Motion(row.MaterialItemAnimationTime, Ease.InOutQuad) { Delay = row.MaterialAnimateDelay }
            );
        AnimatorToUse.Trigger(row.AnimationName);
        PlayEffect(row.VFXName, row.VFXDelay);
    }

    void HandleCharacterFailed(string requiredInstruction, Action callback)
    {
        var row = Config.GetInstructionAnimationData(requiredInstruction);
        AnimatorToUse.Trigger(row is { FailAnimation: not "" } ? row.FailAnimation : FailTrigger);
        if (row is not null)
        {
            ShowLater(row.ObjectToEnableOnFail, row.ObjectToEnableDelayOnFail);
            for (var i = 0; i < row.FailVFXName.Count; i++)
                PlayEffect(row.FailVFXName[i], row.FailVFXDelay.ElementAtOrDefault(i));
        }
        CallLater(callback, Config.TimeStepsForFailAnimation);
    }

    /// <summary>Plays a copy of an effect, which stays behind when the product moves on.</summary>
    void HandleVFXTriggered(string path)
    {
        if (Child(path) is not { } original)
            return;
        var copy = original.Copy();
        (copy.Position, copy.Rotation, copy.LocalScale) = (original.Position, original.Rotation, original.WorldScale);
        copy.Require<BaseVFX>().Play();
        // The display's own calls are cancelled by a reset.
        _animationHandler!.CallLater(() => copy.Destroy(), EffectCopySeconds);
    }

    void ShowLater(string path, float delay)
    {
        if (Child(path) is { } piece)
            CallLater(() => piece.Active = true, delay);
    }

    void PlayEffect(string path, float delay) => Child(path)?.Get<BaseVFX>()?.Play(delay);

    /// <summary>Returns the descendant at a path; null for "", and, with a warning, for one that doesn't exist.</summary>
    SceneObject? Child(string path)
    {
        if (path == "")
            return null;
        var child = Object.Find(path);
        if (child is null)
            World.Log.Warning($"\"{Object.Name}\" has no part \"{path}\"");
        return child;
    }
}
