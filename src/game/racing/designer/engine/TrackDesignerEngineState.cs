namespace Zorvane.Racing;

/// <summary>A state of the <see cref="TrackDesignerEngine"/>.</summary>
abstract class TrackDesignerEngineState
{
    public abstract void Enter();

    public abstract void Exit();
}

/// <summary>The state in which the child lifts and drops pieces.</summary>
sealed class TrackDesignerEditingState(TrackDesignerEngine engine) : TrackDesignerEngineState
{
    public override void Enter() => engine.BeginEditing();

    public override void Exit() => engine.StopEditing();
}
