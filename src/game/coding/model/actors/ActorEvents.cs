using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

// Events that actors raise for their displays. A handler must invoke a callback only where the summary says so.

/// <summary>
/// Raised for a timed action. Passes the target position, the duration in ticks, and the actor's next action, which the
/// handler can ignore because the actor's own ticks run it.
/// </summary>
public sealed class ActorEvent : Signal<Vector3, int, Action?>;

/// <summary>Passes the index of the section that is starting.</summary>
public sealed class ActorSectionEvent : Signal<int>;

/// <summary>
/// Like <see cref="ActorEvent"/>, with a flag that is true to animate the change and false to apply it at once.
/// </summary>
public sealed class ActorEventOptionalAnimations : Signal<Vector3, int, Action?, bool>;

/// <summary>
/// Raised on a collision. Passes the position to bounce back to, the item that was hit (null if there is none), and a
/// callback for the end of the bounce.
/// </summary>
public sealed class ActorCollisionEvent : Signal<Vector3, Collidable?, Action>;

/// <summary>
/// Raised for an attack. Passes the target position and two callbacks that the handler must invoke: the first with the
/// duration in ticks, the second when the attack hits.
/// </summary>
public sealed class ActorDualCallbackkEvent : Signal<Vector3, Action<int>, Action>;

/// <summary>Passes a callback that the handler must invoke when its animation ends.</summary>
public sealed class ActorCallbackEvent : Signal<Action>;

/// <summary>
/// Passes the name of the required instruction and a callback that the handler must invoke when its animation ends.
/// </summary>
public sealed class ActorStringCallbackEvent : Signal<string, Action>;

/// <summary>
/// Passes the name of the piece to build and a callback that the handler invokes with the duration in ticks.
/// </summary>
public sealed class ActorStringAndTimeCallbackEvent : Signal<string, Action<int>>;

/// <summary>Passes true if only the ghost is shown and the actor's own model is hidden.</summary>
public sealed class GhostEvent : Signal<bool>;

public sealed class CloneEvent : Signal<BaseActor>;
