using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// A star or mega star. It spins until a <see cref="RacingVehicleCollectionArea"/> pulls it into the car.
/// </summary>
public class CollectableRacingItem : VelmoBehaviour
{
    /// <summary>Degrees per second about the vertical axis.</summary>
    public float RotationSpeed;
    public int CollectionScore = 1;

    /// <summary>True if the item is counted instead of scored.</summary>
    public bool Objective;
    public bool MegaStar;

    /// <summary>The part that spins and shrinks; the whole item if not set.</summary>
    public SceneObject Target = null!;
    public AssetBundleSFXData CollectSFX;

    Vector3 _rotation;

    protected SceneObject? Sparkle => Object.Find("Sparkle");

    protected override void OnCreated()
    {
        Target ??= Object;
        _rotation = Target.LocalAngles with { Y = World.Random.Between(0, 360) };
    }

    public override void UpdateLoop()
    {
        _rotation.Y += RotationSpeed * World.Time.FrameTime;
        Target.LocalAngles = _rotation;
    }

    public virtual void CollectionStarted()
    {
        if (Object.GetInChildren<SpriteAnimationVFX>(includeInactive: true) is { } effect)
        {
            if (World.FindTagged("MainCamera") is { } camera)
                effect.Object.Rotation = Space.LookRotation(Object.Position - camera.Position);
            effect.Play();
        }
        Object.Find("CollectPFX")?.Get<ParticleEmitter>()?.Play();
    }

    /// <summary>Moves and scales the item by a fraction of what is left of the way.</summary>
    public virtual void AnimateCollection(Vector3 targetPos, Vector3 targetScale, float t)
    {
        t = Math.Clamp(t, 0, 1);
        Object.Position = Vector3.Lerp(Target.Position, targetPos, t);
        Target.LocalScale = Vector3.Lerp(Target.LocalScale, targetScale, t);
    }

    public virtual void CollectionComplete()
    {
        Target.LocalScale = Vector3.Zero;
        CollectSFX.Play();
    }

    /// <summary>Hides the item and returns its score.</summary>
    public int Collect()
    {
        Target.Active = false;
        Sparkle?.Active = false;
        return CollectionScore;
    }
}
