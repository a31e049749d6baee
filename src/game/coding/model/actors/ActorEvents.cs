using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

// What actors tell their displays. Only callbacks that are said to be waited for need an answer.

/// <summary>Where to, how many grid steps it takes, and what the actor would do next, which its own ticks see to.</summary>
public sealed class ActorEvent : Signal<Vector3, int, Action?>;

/// <summary>The section that begins.</summary>
public sealed class ActorSectionEvent : Signal<int>;

/// <summary>As <see cref="ActorEvent"/>, and whether the change shows or is just there.</summary>
public sealed class ActorEventOptionalAnimations : Signal<Vector3, int, Action?, bool>;

/// <summary>Where the actor bounces back to, what it ran into if that is a thing, and what follows.</summary>
public sealed class ActorCollisionEvent : Signal<Vector3, Collidable?, Action>;

/// <summary>Where, who waits for the number of steps that it takes, and who waits for the blow.</summary>
public sealed class ActorDualCallbackkEvent : Signal<Vector3, Action<int>, Action>;

/// <summary>Who waits for the end.</summary>
public sealed class ActorCallbackEvent : Signal<Action>;

/// <summary>The instruction that was called for, and who waits for the end.</summary>
public sealed class ActorStringCallbackEvent : Signal<string, Action>;

/// <summary>What is built, and who waits for the number of steps that it takes.</summary>
public sealed class ActorStringAndTimeCallbackEvent : Signal<string, Action<int>>;

/// <summary>Whether there is only the ghost, and no actor beside it.</summary>
public sealed class GhostEvent : Signal<bool>;

public sealed class CloneEvent : Signal<BaseActor>;
