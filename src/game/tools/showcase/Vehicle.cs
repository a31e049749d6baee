/*
 * Drives a physics sphere and keeps a visible car on top of it. Each frame, the controls write raw
 * wishes for speed and turn, which are smoothed into _speedTarget and _rotateTarget; these pose
 * the model and, in OnStep, push the sphere. OnStep also casts a ray to the ground, and its result
 * decides whether the car can jump, how strongly it drives and whether it smokes. The model and
 * the sphere must be assigned before OnCreated runs.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Showcase;

/// <summary>
/// A bare car for trying the driving model without a track: a sphere that is pushed by the keyboard or by touching the
/// lower half of the screen, and a model that follows it. Triggers named "TimerStart" and "TimerStop" time a lap.
/// </summary>
public sealed class Vehicle : Component, IContact
{
    /// <summary>The mass that the jump's impulse acts on.</summary>
    const float Mass = 100;

    public bool controllable = true;
    public SceneObject vehicleModel = null!;
    public PhysicsBody sphere = null!;

    public Key accelerate = Key.Up;
    public Key brake = Key.Down;
    public Key steerLeft = Key.Left;
    public Key steerRight = Key.Right;
    public Key jump = Key.Space;

    public float acceleration = 30;
    public float steering = 80;
    public float jumpForce = 60;
    public float gravity = 10;
    public float drift = 1;
    public bool jumpAbility;
    public bool steerInAir = true;
    public bool motorcycleTilt;
    public bool alwaysSmoke;

    SceneObject _container = null!;
    SceneObject _body = null!;
    VehicleLook _look = null!;
    ParticleEmitter _smoke = null!;
    List<TrailRenderer> _trails = [];
    ParticleEmitter? _speedEffect;
    Vector3 _containerBase;
    /// <summary>
    /// The wish of the current frame. OnFrame uses it up and resets it to 0, so a control has to be
    /// called again each frame to keep working.
    /// </summary>
    float _speed;
    float _speedTarget;
    float _rotate;
    float _rotateTarget;
    bool _nearGround;
    bool _onGround;
    bool _startedAccelerate;
    bool _countingTime;

    /// <summary>The seconds of the current or last lap.</summary>
    public float LapTime { get; private set; }

    protected override void OnCreated()
    {
        // This setting belongs to the whole physics world, so OnDestroyed puts the default back.
        World.Physics.ContactOffset = 0.001f;
        // The model's first child must be the container that holds "Body". Its position is stored
        // as the rest position, so the lift in PoseModel doesn't add up over frames.
        _container = vehicleModel.Children[0];
        (_containerBase, _body) = (_container.LocalPosition, _container.Require("Body"));
        (_look, _smoke) = (vehicleModel.Require<VehicleLook>(), vehicleModel.Require<ParticleEmitter>("Smoke"));
        _trails = vehicleModel.GetAllInChildren<TrailRenderer>();
    }

    protected override void OnStarted() =>
        _speedEffect = World.FindTagged("MainCamera")?.GetInChildren<ParticleEmitter>();

    protected override void OnDestroyed() => World.Physics.ContactOffset = Physics.DefaultContactOffset;

    public void ControlAccelerate() => _speed = controllable ? acceleration : _speed;

    public void ControlBrake() => _speed = controllable ? -acceleration : _speed;

    public void ControlSteer(int direction)
    {
        if (controllable && (_nearGround || steerInAir))
            _rotate = steering * direction;
    }

    public void ControlJump()
    {
        // The impulse is divided by the mass: 60 * 20 / 100 adds 12 to the upward speed.
        if (controllable && jumpAbility && _nearGround)
            sphere.Velocity += Vector3.UnitY * jumpForce * 20 / Mass;
    }

    protected override void OnFrame()
    {
        var seconds = World.Time.FrameTime;
        // Eases the speed with a smoothstep. At 60 frames a second t is 0.2, and 0.04 * 2.6 closes
        // about 10% of the gap, so full throttle of 30 gives 3.1 after one frame. The cap at 1
        // keeps a long frame from overshooting.
        var t = MathF.Min(1, 12 * seconds);
        (_speedTarget, _speed) = (float.Lerp(_speedTarget, _speed, t * t * (3 - 2 * t)), 0);
        (_rotateTarget, _rotate) = (float.Lerp(_rotateTarget, _rotate, 4 * seconds), 0);
        // Comes after the wishes were used and cleared, so what is read here takes effect in the
        // next frame's smoothing.
        ReadInput();
        // Aims at a yaw ahead of the current one and goes part of the way, so the car turns at
        // about twice _rotateTarget in degrees per second: 160 at the full 80.
        Object.Rotation = Quaternion.Slerp(Object.Rotation, Space.Yaw(Object.Angles.Y + _rotateTarget), 2 * seconds);
        PoseModel(seconds);

        var velocity = sphere.Velocity.Length();
        // The car slides when it moves more than 30 degrees away from where the model points.
        var slides = alwaysSmoke || Space.Angle(sphere.Velocity, vehicleModel.Forward) > 30;
        _smoke.Emits = _onGround && velocity > acceleration / 4 && slides;
        foreach (var trail in _trails)
            trail.Emits = _smoke.Emits;
        // Without throttle or brake, a slow car loses speed gradually until it rests, instead of
        // rolling on.
        if (_speed == 0 && velocity < 4)
            sphere.Velocity *= 1 - 2 * seconds;
        if (_countingTime)
            LapTime += seconds;
        // Below a speed of 5 the effect is off; at 50 it emits 300, and from 100 on it stays at
        // 600.
        _speedEffect?.Effect.Rate = velocity > 5 ? MathF.Min(velocity / 100, 1) * 600 : 0;
    }

    /// <summary>In the lower half of the screen, a tap in the middle starts or stops, and the outer quarters steer.</summary>
    void ReadInput()
    {
        var (input, pointer) = (World.Input, World.Input.Pointer(0));
        var place = pointer.Position / World.Display.Size;
        var isLow = place.Y < 0.5f;
        // The tap toggles, so the car keeps accelerating after the finger lifts. Touch steering
        // works only while this is on.
        if (pointer.WasPressed && isLow && place.X is > 0.25f and < 0.75f)
            _startedAccelerate = !_startedAccelerate;
        var steersByTouch = _startedAccelerate && pointer.IsDown && isLow;
        if (_startedAccelerate || input.IsDown(accelerate))
            ControlAccelerate();
        // Read after accelerating, so the brake wins when both are held. In the same way, right
        // wins over left.
        if (input.IsDown(brake))
            ControlBrake();
        if (input.IsDown(steerLeft) || steersByTouch && place.X < 0.25f)
            ControlSteer(-1);
        if (input.IsDown(steerRight) || steersByTouch && place.X > 0.75f)
            ControlSteer(1);
        if (input.WasPressed(jump))
            ControlJump();
    }

    void PoseModel(float seconds)
    {
        // A full turn of 80 leans the container by about 53 degrees and lifts it by 0.027. Without
        // motorcycleTilt both are 0, and the smoke shifts sideways instead.
        var lean = motorcycleTilt ? _rotateTarget / -1.5f : 0;
        TurnTowards(_body, new Vector3(_speedTarget / 4, 0, _rotateTarget / 6), 4 * seconds);
        TurnTowards(_container, new Vector3(0, _rotateTarget / 8, lean), 10 * seconds);
        _container.LocalPosition = _containerBase + Vector3.UnitY * MathF.Abs(lean) / 2000;
        if (!motorcycleTilt)
            _smoke.Object.LocalPosition = _smoke.Object.LocalPosition with { X = _rotateTarget / -100 };
        _look.WheelFrontLeft?.LocalRotation = Space.Yaw(_rotateTarget / 2);
        _look.WheelFrontRight?.LocalRotation = Space.Yaw(_rotateTarget / 2);

        static void TurnTowards(SceneObject part, Vector3 angles, float fraction) =>
            part.LocalRotation = Quaternion.Slerp(part.LocalRotation, Space.Rotation(angles), fraction);
    }

    protected override void OnStep()
    {
        // A ray ignores the shapes that hold its start, so it doesn't hit the car's own.
        var ground = World.Physics.Raycast(Object.Position, -Vector3.UnitY, 2);
        (_onGround, _nearGround) = (ground?.Distance <= 1.1f, ground is not null);
        // Blends the model's up direction towards the ground's normal, or straight up when the ray
        // hits nothing, so slopes don't snap the car.
        var up = Vector3.Lerp(vehicleModel.Up, ground?.Normal ?? Vector3.UnitY, 8 * World.Time.FrameTime);
        vehicleModel.Rotation = Space.FromToRotation(Vector3.UnitY, up) * Space.Yaw(Object.Angles.Y);

        var drive = vehicleModel.Forward * _speedTarget;
        // Off the ground only a tenth of the drive is left, and an extra downward force pulls the
        // car back.
        sphere.AddForce(_nearGround ? drive : drive / 10 - Vector3.UnitY * gravity);
        Object.Position = sphere.Object.Position + Vector3.UnitY * 0.35f;
        // Takes away part of the sideways speed: a tenth per step at a drift of 0, none at 1.
        if (_nearGround)
            sphere.Velocity -= Object.Right * Vector3.Dot(sphere.Velocity, Object.Right) * (1 - drift) / 10;
    }

    public void OnContactEntered(Collider other)
    {
        // The car passes on its own speed, so the object that was hit can react to the strength
        // and direction. Stopping the timer keeps LapTime readable until the next start.
        other.Object.Get<PhysicsObject>()?.Hit(sphere.Velocity);
        if (other.Name == "TimerStart")
            (LapTime, _countingTime) = (0, true);
        else if (other.Name == "TimerStop")
            _countingTime = false;
    }

    /// <summary>Places the car at once and at rest.</summary>
    public void SetPosition(Vector3 position, Quaternion rotation)
    {
        (_speed, _rotate, sphere.Velocity) = (0, 0, Vector3.Zero);
        (sphere.Object.Position, Object.Position, Object.Rotation) = (position, position, rotation);
    }
}
