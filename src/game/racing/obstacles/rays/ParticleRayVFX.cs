using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A ray without a line: the emitter at its origin is aimed at the car along z.</summary>
public sealed class ParticleRayVFX : RayVFX
{
    protected override void UpdateRay(Vector3 start, Vector3 end, float t)
    {
        start = Origin(start, end);
        Start?.Object.Position = start;
        Start?.Object.Rotation = Space.LookRotation(end - start);
    }
}
