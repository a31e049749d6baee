namespace Zorvane.Core.Actors;

/// <summary>The walking hero of levels seen from the side.</summary>
public sealed class CharacterActor : BaseActor
{
    public ActorSectionEvent OnCharacterReset { get; } = new();
    public ActorEvent OnCharacterMove { get; } = new();
    public ActorEvent OnCharacterMovedWithPlatform { get; } = new();
    public ActorEvent OnCharacterTeleport { get; } = new();
    public ActorCollisionEvent OnCharacterMoveFail { get; } = new();
    public ActorEvent OnCharacterJump { get; } = new();
    public ActorCollisionEvent OnCharacterJumpFail { get; } = new();
    public ActorEvent OnCharacterWait { get; } = new();
    public ActorDualCallbackkEvent OnCharacterAttack { get; } = new();
    public ActorEvent OnCharacterFall { get; } = new();
    public ActorEvent OnCharacterFallWhileMoving { get; } = new();
    public ActorEventOptionalAnimations OnCharacterResize { get; } = new();
    public ActorEvent OnCharacterZap { get; } = new();
    public ActorCallbackEvent OnCharacterFail { get; } = new();
    public Signal OnCharacterSuccess { get; } = new();
}
