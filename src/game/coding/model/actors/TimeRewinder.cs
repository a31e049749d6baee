namespace Zorvane.Core.Actors;

/// <summary>Records an object that moves or disappears during a run, and restores it during the rewind.</summary>
public class TimeRewinder : Component
{
    readonly List<TimeData> _recordedData = [];

    public virtual void Record() =>
        _recordedData.Add(new TimeData(Object.LocalPosition, Object.LocalRotation, Object.LocalScale, Object.Active));

    /// <summary>Restores the most recent sample and removes it. Does nothing if there are no samples.</summary>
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
