namespace Zorvane.Core.Actors;

/// <summary>On things that move or vanish during a run: brings them back with the actors.</summary>
public class TimeRewinder : Component
{
    readonly List<TimeData> _recordedData = [];

    public virtual void Record() =>
        _recordedData.Add(new TimeData(Object.LocalPosition, Object.LocalRotation, Object.LocalScale, Object.Active));

    /// <summary>Back to the last sample, which is thereby used up.</summary>
    public virtual void Rewind()
    {
        if (_recordedData.Count == 0)
            return;
        var last = _recordedData[^1];
        _recordedData.RemoveAt(_recordedData.Count - 1);
        (Object.LocalPosition, Object.LocalRotation, Object.LocalScale) = (last.Position, last.Rotation, last.Scale);
        Object.Active = last.Active;
    }
}
