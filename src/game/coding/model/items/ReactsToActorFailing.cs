namespace Zorvane.Core.Items;

/// <summary>Scenery that flashes when a run fails.</summary>
public sealed class ReactsToActorFailing : PlayStateItem
{
    public void ActorFailed() { }
}
