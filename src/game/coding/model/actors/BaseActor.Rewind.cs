using System.Numerics;

namespace Zorvane.Core.Actors;

// Rewind: records the actor's transform during a run and plays the samples backwards.
public abstract partial class BaseActor
{
    readonly List<Sample> _samples = [];

    readonly record struct Sample(Vector3 Position, Quaternion Rotation, Vector3 Scale, Vector3 ChildPosition);

    public void Record() =>
        _samples.Add(
            new Sample(
                Object.Position,
                Object.Rotation,
                Object.LocalScale,
                _animatedChild.OrNull()?.LocalPosition ?? Vector3.Zero
            )
        );

    public void Rewind()
    {
        if (_collider is not null)
            _collider.Enabled = false;
        Rewinding = true;
        OnActorRewind.Raise();
    }

    /// <summary>Restores one recorded sample per frame. A clone is destroyed when its samples run out.</summary>
    void RewindOneSample()
    {
        if (_samples.Count > 0)
        {
            var last = _samples[^1];
            _samples.RemoveAt(_samples.Count - 1);
            (Object.Position, Object.Rotation, Object.LocalScale) = (last.Position, last.Rotation, last.Scale);
            if (_animatedChild.Exists())
                _animatedChild.LocalPosition = last.ChildPosition;
        }
        if (_samples.Count > 0)
            return;
        Rewinding = false;
        if (!_isClone)
            return;
        OnClonedActorDestroyed.Raise(this);
        Object.Destroy();
    }
}
