using System.Numerics;

namespace Zorvane;

/// <summary>Particles that go and hang on something before they play, keeping the way they were turned to it.</summary>
public sealed class AnchoredPFX : ParticleVFX
{
    public SceneObject? Anchor;

    /// <summary>From the anchor, in its units.</summary>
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
