using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>
/// Ends a loop and counts its passes. While passes remain, sends the actors back to the loop's first column; after the
/// last pass, moves them two columns forward, past the loop end's own column.
/// </summary>
public sealed class LoopEndInstruction() : Instruction(weight: 15, needs: null, since: "1.5")
{
    /// <summary>The number of passes that the loop makes in a run.</summary>
    public int Loops = 1;

    int _loops;

    /// <summary>Set when the component is created. Until then <see cref="Reset"/> does nothing.</summary>
    SceneObject? _transform;

    // With several actors, only this one counts down the passes, so that all take the same path.
    BaseActor? _startingActor;

    public InstructionEvent InstructionExecuted { get; } = new();
    public InstructionEvent InstructionReset { get; } = new();

    /// <summary>True while the actor that plays the loop is a ghost.</summary>
    public bool GhostMode => _startingActor.OrNull() is { IsGhost: true };

    public bool LoopsAvailable() => _loops > 0;

    public int LoopsRemaining() => _loops;

    protected override void OnCreated() => _transform = Object;

    public override void Reset()
    {
        if (_transform is null)
            return;
        _loops = Loops;
        InstructionReset.Raise(this, false);
    }

    public override void Execute(BaseActor actor)
    {
        _startingActor = _startingActor.OrNull() ?? actor;
        if (actor == _startingActor)
            _loops--;
        base.Execute(actor);
        InstructionExecuted.Raise(this, true);
    }

    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.Wait, WAIT_TIME);
        if (LoopsAvailable())
        {
            actor.AddMoveToQueue(actor.RestartLoop, 1);
            return;
        }
        actor.ExitLoop();
        QueueStep(actor);
        // There may be no ground in the loop end's column.
        actor.AddMoveToQueue(actor.UpdateGravity, actor.RunQueue);
        QueueStep(actor);
    }
}
