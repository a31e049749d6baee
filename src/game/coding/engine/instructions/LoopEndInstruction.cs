using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>
/// Counts how often a loop has been played. While there are passes left it takes the actors back to the loop's first
/// column, then two columns on, past itself.
/// </summary>
public sealed class LoopEndInstruction() : Instruction(weight: 15, needs: null, since: "1.5")
{
    /// <summary>Passes in a run.</summary>
    public int Loops = 1;

    int _loops;

    /// <summary>Known once it has been active. Before that it takes part in no run.</summary>
    SceneObject? _transform;

    // With several actors only this one counts, so that all of them take the same way.
    BaseActor? _startingActor;

    public InstructionEvent InstructionExecuted { get; } = new();
    public InstructionEvent InstructionReset { get; } = new();

    /// <summary>It is a ghost that plays the loop.</summary>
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
        // There may be no ground under the loop's end.
        actor.AddMoveToQueue(actor.UpdateGravity, actor.RunQueue);
        QueueStep(actor);
    }
}
