/*
 * Gives Signal<BaseActor> a named, sealed type without adding members to it.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Core;

public sealed class GridManagerActorEvent : Signal<BaseActor>;
