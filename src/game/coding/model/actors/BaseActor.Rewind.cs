namespace Zorvane.Core.Actors;

// The way back: where an actor was during the run, played backwards.
public abstract partial class BaseActor
{
    void ClearRecords() { }

    public void Record() { }

    public void Rewind()
    {
        Rewinding = true;
        OnActorRewind.Raise();
    }
}
