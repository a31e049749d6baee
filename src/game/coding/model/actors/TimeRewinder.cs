namespace Zorvane.Core.Actors;

/// <summary>On things that move or vanish during a run: brings them back with the actors.</summary>
public class TimeRewinder : Component
{
    public virtual void Record() { }

    public virtual void Rewind() { }
}
