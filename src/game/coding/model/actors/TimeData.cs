using System.Numerics;

namespace Zorvane.Core.Actors;

/// <summary>How a thing was at a moment of the run, seen from what it hangs on.</summary>
public readonly record struct TimeData(Vector3 Position, Quaternion Rotation, Vector3 Scale, bool Active);
