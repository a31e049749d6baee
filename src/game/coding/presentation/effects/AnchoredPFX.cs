using System.Numerics;

namespace Zorvane;

/// <summary>
/// A particle effect that becomes a child of an anchor when played, keeping the rotation relative to the anchor that it
/// had when created.
/// </summary>
public sealed class AnchoredPFX : ParticleVFX
{
    public SceneObject? Anchor;

    /// <summary>Position in the anchor's local space.</summary>
    public Vector3 PositionalOffset;

    Quaternion _rotationalOffset;

    protected override void OnCreated()
    {
        if (Anchor.Exists())
            _rotationalOffset = Quaternion.Inverse(Anchor.Rotation) * Object.Rotation;
    }

    public override void Play()
    {
        if (Anchor.Exists())
        {
            Object.SetParent(Anchor);
            Object.LocalPosition = PositionalOffset;
            Object.LocalRotation = _rotationalOffset;
            Object.LocalScale = Vector3.One;
        }
        base.Play();
    }
}
