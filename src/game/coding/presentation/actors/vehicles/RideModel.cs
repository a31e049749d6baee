using System.Numerics;

namespace Zorvane;

/// <summary>
/// The model of a hero in a vehicle. It bobs, its rider leans into a change of row, and its wheels and wake show that it
/// moves. It goes by its own motion, so a ghost copy works too.
/// </summary>
public sealed class RideModel : Component
{
    const float WheelDegreesPerUnit = -5;
    const float LeanDegreesPerSteer = 3;
    const float MaxLean = 10;

    /// <summary>Seconds in which the wake appears or fades.</summary>
    const float WakeSeconds = 0.3f;

    /// <summary>Parts of the rider that would stick out through the hull.</summary>
    static readonly string[] _hiddenParts = ["near-leg", "far-leg", "tail", "near-wing-low", "far-wing-low"];

    public Animator Animator = null!;
    public Character Rider = null!;
    public SceneObject Hull = null!;
    public SpriteRenderer Wake = null!;

    /// <summary>How much the hull bobs and rocks: 1 for a boat, 0 for a vehicle on the ground.</summary>
    public float Bob = 1;
    public List<SceneObject> Wheels = [];

    /// <summary>A wind-up key or a propeller, which turns about its own Y axis; null for none.</summary>
    public SceneObject? Key;

    float _lastX;
    float _turn;

    protected override void OnEnabled() => _lastX = Object.Position.X;

    protected override void OnStarted()
    {
        foreach (var name in _hiddenParts)
            Rider.Part(name)?.Active = false;
    }

    protected override void OnLate()
    {
        var travel = Object.Position.X - _lastX;
        _lastX = Object.Position.X;
        _turn = (_turn + travel * WheelDegreesPerUnit) % 360;
        foreach (var wheel in Wheels)
            wheel.LocalAngleZ = _turn;
        Key?.LocalScale = new Vector3(MathF.Cos(float.DegreesToRadians(_turn)), 1, 1);

        var change = World.Time.FrameTime / WakeSeconds * (travel > 0.01f ? 1 : -1);
        Wake.Color = Wake.Color.WithAlpha(Math.Clamp(Wake.Color.A + change, 0, 1));

        var (swing, speed) = MathF.SinCos((float)(World.Time.Now * 2.6 % Math.Tau) + Object.Position.Y * 0.05f);
        (Hull.LocalPosition, Hull.LocalAngleZ) = (new Vector3(0, Bob * swing, 0), 2 * Bob * speed);
        var steer = Animator.GetNumber(AbstractRideDisplay.SteerAmount);
        Rider.Object.LocalAngleZ = Math.Clamp(steer * LeanDegreesPerSteer, -MaxLean, MaxLean);
    }
}
