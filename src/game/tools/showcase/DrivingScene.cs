/*
 * Builds a free-driving demo and then keeps its camera, clock and reset going. Build makes two
 * views, one camera that trails the car and a separate stage far below that carries the clock and
 * the captions, and hands the car and the clock text to the DrivingScene component. When that
 * component starts it puts the car on the start spot. From then on OnLate checks the car's
 * distance, places the camera behind it and copies the lap time to the clock.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Showcase;

/// <summary>Lets the bare <see cref="Vehicle"/> drive over an open meadow, with a timed straight between two lines.</summary>
sealed class DrivingScene : Component
{
    /// <summary>The car is put back when it gets this far from the middle of the meadow.</summary>
    const float Range = 75;

    static readonly Vector3 _start = new(10, 0.5f, -30);
    static readonly Vector3 _middle = new(55, 0, -25);

    /// <summary>
    /// Starts at -1, a value no lap time gives, so that the first check differs from it and writes
    /// "0.0".
    /// </summary>
    int _tenthsShown = -1;

    public required Vehicle Car { get; set; }
    public required Text Clock { get; set; }

    public static IEnumerable<SceneObject> Build(ShowcaseArt _)
    {
        var clock = ShowcaseScenes.Caption("", 0, 125);
        var controls = ShowcaseScenes.Stage(
            "#000000",
            clock,
            ShowcaseScenes.Caption("Arrow keys and space, or tap here to go", 0, -170)
        );
        // It looks away from the meadow, and leaves the main camera's tag to the one that sees it.
        (controls.Tag, controls.LocalPosition) = ("", new Vector3(0, -10_000, 0));
        // Clearing depth alone keeps the colours already drawn, so the meadow seen by the camera
        // with Order -1 stays visible behind the captions.
        controls.Require<Camera>().ClearMode = ClearMode.Depth;

        var car = CreateCar();
        var camera = new Camera { Order = -1 };
        TrackLooks.SetUpCamera(camera);
        var scene = new DrivingScene { Car = car.Require<Vehicle>("Vehicle"), Clock = clock.Require<Text>() };
        var viewer = new SceneObject("Viewer", tag: "MainCamera") { camera, scene, EffectLooks.SpeedLines() };
        return [viewer, controls, car, Meadow()];
    }

    static SceneObject CreateCar()
    {
        var model = VehicleLooks.Create(VehicleKind.Car, floorOffset: -0.35f);
        model.Require<VehicleLook>().Seat.Add(DriverLooks.Create("Rennic"));
        var body = new PhysicsBody { Damping = 2.5f };
        var vehicle = new SceneObject("Vehicle")
        {
            new Vehicle
            {
                vehicleModel = model,
                sphere = body,
                jumpAbility = true,
            },
            new SphereCollider { IsTrigger = true, Radius = 0.7f },
            model,
        };
        // The sphere is a sibling of the vehicle, not its child, so it doesn't inherit the
        // vehicle's movement; the Vehicle component reaches its body through the sphere property.
        var sphere = new SceneObject("Sphere")
        {
            new SphereCollider { Radius = 0.5f },
            body,
        };
        return new SceneObject("Car") { vehicle.OnLayer(RaceLayers.CarBody), sphere.OnLayer(RaceLayers.RacingVehicle) };
    }

    static SceneObject Meadow()
    {
        // The box is 2 high and its centre lies 1 below _middle, so its top is at height 0. It
        // reaches 112.5 to each side, more than Range, so the car is put back before it comes to
        // an edge.
        var ground = new SceneObject("Ground", _middle - Vector3.UnitY)
        {
            new BoxCollider { Size = new(3 * Range, 2, 3 * Range) },
        };
        var meadow = new SceneObject("Meadow")
        {
            TrackLooks.Surroundings(RaceTheme.Meadow),
            ground.OnLayer(RaceLayers.Road),
        };
        // Eleven road pieces from x 0 to 100, with the start at x 10 and the timer lines at 20 and
        // 90, which leaves a timed stretch of 70.
        for (var x = 0; x <= 100; x += 10)
            meadow.Add(At(x, TrackLooks.Piece(RaceTheme.Meadow, "RoadH")!));
        meadow.Add(At(20, Line("TimerStart")));
        meadow.Add(At(90, Line("TimerStop")));
        return meadow;

        static SceneObject At(float x, SceneObject part)
        {
            part.LocalPosition = new Vector3(x, 0, _start.Z);
            return part;
        }

        static SceneObject Line(string name) =>
            new SceneObject(name)
            {
                new BoxCollider { IsTrigger = true, Size = new(1, 1.4f, 8) },
                TrackLooks.FinishLine(RaceTheme.Meadow),
            }.OnLayer(RaceLayers.Markers);
    }

    protected override void OnStarted() => Restart();

    void Restart() => Car.SetPosition(_start, Space.Yaw(90));

    protected override void OnLate()
    {
        // The distance counts height too, so a car that falls far enough is also put back.
        if (Vector3.Distance(Car.Object.Position, _middle) > Range)
            Restart();
        // The angles must be set before the position, because Object.Forward follows from them.
        // The other way round, the camera would be placed by the previous frame's direction.
        Object.LocalAngles = new Vector3(14, Car.Object.Angles.Y, 0);
        Object.Position = Car.Object.Position + Vector3.UnitY * 0.6f - Object.Forward * 5;
        // Cuts to whole tenths and writes the text just when they change: 12.37 seconds become 123
        // and show as "12.3".
        if ((int)(Car.LapTime * 10) is var tenths && tenths != _tenthsShown)
            Clock.Value = ((_tenthsShown = tenths) / 10f).ToString("0.0", GameCulture.Culture);
    }
}
