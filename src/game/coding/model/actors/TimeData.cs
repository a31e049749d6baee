using System.Numerics;

namespace Zorvane.Core.Actors;

/// <summary>One rewind sample of an object: its local transform and its active flag.</summary>
public readonly record struct TimeData(Vector3 Position, Quaternion Rotation, Vector3 Scale, bool Active);
