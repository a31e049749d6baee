using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Loose scenery on the road. It rests until the player's car knocks it away, which costs no speed.</summary>
public sealed class PhysicsObject : Component
{
    /// <summary>Light enough to fly ahead of the car, where the child can see it.</summary>
    const float Mass = 0.45f;

    /// <summary>The upward speed of a hit. A ball has no corner to trip over, so it is given the hop.</summary>
    const float Hop = 4.5f;

    PhysicsBody _body = null!;

    protected override void OnCreated() =>
        Object.Add(
            _body = new PhysicsBody
            {
                IsKinematic = true,
                Damping = 1.2f,
                AngularDamping = 1.2f,
            }
        );

    /// <summary>Sends the object tumbling, roughly along the velocity of what hit it.</summary>
    public void Hit(Vector3 velocity)
    {
        var random = World.Random;
        velocity = Vector3.Transform(velocity, Space.Yaw(random.Next(-15, 15)));
        velocity = Vector3.Transform(velocity, Space.Rotation(new Vector3(random.Next(-15, 15), 0, 0)));
        _body.IsKinematic = false;
        _body.Velocity = _body.Velocity with { Y = Hop };
        _body.AddForce(velocity * random.Next(30, 60) / Mass);
        _body.AddTorque(velocity * random.Next(30, 60) / Mass);
        Object.OnLayer(RaceLayers.Debris);
    }
}
