namespace Zorvane.Core.Actors;

/// <summary>
/// The machine in building levels: each building instruction adds a piece, and a belt carries the product to the next
/// column.
/// </summary>
public sealed class BuildableActor : BaseActor
{
    public ActorEvent OnCharacterMove { get; } = new();
    public ActorStringAndTimeCallbackEvent OnCharacterGenericInstruction { get; } = new();
    public ActorStringCallbackEvent OnCharacterFail { get; } = new();

    public override void Move(int xDir, int yDir)
    {
        (_x, _y) = (_x + xDir, _y + yDir);
        OnCharacterMove.Raise(_gridManager!.GetCellPosition(_x, _y), xDir + yDir, RunQueue);
        TakeSteps(xDir + yDir);
    }

    /// <summary>
    /// Builds a piece. The display reports the duration; a piece that it doesn't know takes until the next tick.
    /// </summary>
    public override void AddItem(string item) => OnCharacterGenericInstruction.Raise(item, TakeSteps);

    public override void PlayFailAnimation(string instructionName, Action completeCallback) =>
        OnCharacterFail.Raise(instructionName, completeCallback);
}
