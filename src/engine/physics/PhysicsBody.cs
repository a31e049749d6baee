using System.Numerics;

namespace Engine;

/// <summary>
/// Moves its object as a solid ball without friction or bounce. The ball is the object's <see cref="SphereCollider"/>;
/// it slides along the colliders that it meets, except triggers. All bodies have a mass of 1.
/// </summary>
public sealed class PhysicsBody : Component
{
    [NotAuthored]
    public Vector3 Velocity { get; set; }

    /// <summary>Radians per second about the world's axes. It turns the object and has no effect on its path.</summary>
    [NotAuthored]
    public Vector3 AngularVelocity { get; set; }

    /// <summary>The share of the velocity that is lost per second.</summary>
    public float Damping { get; set; }

    /// <summary>The share of the angular velocity that is lost per second.</summary>
    public float AngularDamping { get; set; }

    public bool UsesGravity { get; set; } = true;

    /// <summary>If true, only code moves the object, and it is a fixed obstacle to other bodies.</summary>
    public bool IsKinematic { get; set; }

    internal SphereCollider Sphere => field ??= Object.Require<SphereCollider>();

    /// <summary>The sphere's centre while the solver moves it.</summary>
    internal Vector3 Center;

    /// <summary>The solid colliders that the body can reach in the current step.</summary>
    internal List<Collider> Nearby { get; } = new(32);

    /// <summary>The colliders that have pushed the body and that it hasn't left since.</summary>
    internal List<Collider> Resting { get; } = new(16);

    Vector3 _force;
    Vector3 _torque;

    /// <summary>Accelerates the body during the next physics step.</summary>
    public void AddForce(Vector3 force) => _force += force;

    /// <summary>Accelerates the body's spin during the next physics step.</summary>
    public void AddTorque(Vector3 torque) => _torque += torque;

    /// <summary>Applies and clears the forces of one step.</summary>
    internal void Accelerate(Vector3 gravity, float seconds)
    {
        if (!IsKinematic)
        {
            Velocity = (Velocity + (UsesGravity ? _force + gravity : _force) * seconds) / (1 + Damping * seconds);
            AngularVelocity = (AngularVelocity + _torque * seconds) / (1 + AngularDamping * seconds);
        }
        _force = _torque = Vector3.Zero;
    }

    internal override void OnActiveChanged(bool on) => World.Physics.Solver.SetRegistered(this, on);
}
