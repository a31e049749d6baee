using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The player's vehicles and the opponents: their tuning, and the trees that join it to a look.</summary>
static class VehicleTemplates
{
    public const string DefaultCar = "RacingRennicCar";
    public const string DefaultCarBundle = "racing_vehicle_renniccar";

    const float SphereRadius = 0.5f;

    /// <summary>The wind-up car: steady, and too sturdy for knocks to slow it down.</summary>
    static readonly RacingGameVehicleSettings _car = new()
    {
        speed = 20,
        drift = 0.7f,
        CanUseTrail = true,
        TrailStart = new(0, 0.3f, -0.8f),
        TrailWidth = 0.9f,
        BodyCenter = new(0, 0.55f, 0),
        BodySize = new(1.2f, 1.4f, 1.7f),
        EngineRevSFX = "CarRev",
        DriveLoopSFX = "CarEngine",
        BrakeSFX = "CarSkid",
        Badge = "Badge_2x",
        CenterOffset = new(-140, 72),
    };

    /// <summary>The tub: the fastest, but slow to get going. It leans, and slides wide in bends.</summary>
    static readonly RacingGameVehicleSettings _tub = _car with
    {
        motorcycleTilt = true,
        speed = 21,
        acceleration = 8,
        steering = 88,
        drift = 0.85f,
        strength = 0.7f,
        EngineRevSFX = "TubRev",
        DriveLoopSFX = "TubEngine",
        BrakeSFX = "TubSkid",
    };

    /// <summary>The marrow: slow and light, but it turns fast, sails off jumps and hovers over puddles.</summary>
    static readonly RacingGameVehicleSettings _marrow = _car with
    {
        FloorOffset = -0.2f,
        steerInAir = true,
        speed = 18,
        acceleration = 20,
        steering = 92,
        gravity = 0,
        drift = 0.9f,
        strength = 0.5f,
        EngineRevSFX = "MarrowRev",
        DriveLoopSFX = "MarrowEngine",
        BrakeSFX = "MarrowSkid",
    };

    static readonly RacingGameVehicleSettings _opponent = _car with
    {
        steering = 100,
        // At 1, a blast would push it ahead without costing it any drive.
        strength = 0.8f,
        // Slow to change its speed, it overshoots the player both ways, and so swings round her for the whole race.
        acceleration = 2,
        AISpeedWhenBehind = 2,
        AISpeedWhenAhead = 0.5f,
        EngineRevSFX = "RivalRev",
        DriveLoopSFX = null,
        BrakeSFX = null,
    };

    public static void Register(Templates templates)
    {
        templates.Add(DefaultCarBundle, DefaultCar, () => Player(VehicleKind.Car, _car));
        templates.Add("racing_vehicle_tavishtub", "RacingTavishTub", () => Player(VehicleKind.Bike, _tub));
        templates.Add("racing_vehicle_sorvelmarrow", "RacingSorvelMarrow", () => Player(VehicleKind.Flyer, _marrow));
        templates.Add(ZVRacingData.SharedBundle, "AICar", () => Opponent(VehicleKind.FilchaCar));
        templates.Add(ZVRacingData.SharedBundle, "AICarDumplock", () => Opponent(VehicleKind.DumplockCar));
        templates.Add(ZVRacingData.SharedBundle, "AICarTupwick", () => Opponent(VehicleKind.TupwickCar));
    }

    /// <summary>Seats a driver of the catalogue in a player's vehicle. Returns null if there is no such driver.</summary>
    public static DriverPuppet? SeatDriver(BaseRacingGameVehicle vehicle, string driverName)
    {
        if (DriverLooks.Names.FirstOrDefault(name => driverName == "Racing" + name) is not { } character)
            return null;
        var driver = DriverLooks.Create(character);
        var look = vehicle.Object.Require<VehicleLook>("Model");
        look.Seat.Add(driver);
        look.ShareMaterialWith(driver);
        return driver.Require<DriverPuppet>();
    }

    static SceneObject Player(VehicleKind kind, RacingGameVehicleSettings settings)
    {
        var root = Vehicle(kind, settings, new SceneObject("Vehicle"));
        var vehicle = root.Require("Vehicle");
        vehicle.Add(
            new VehicleCamera
            {
                MinDist = -5.4f,
                MaxDist = -3.2f,
                MaxFOV = 69,
                SpeedBoostFOV = 82,
            }
        );
        vehicle.Add(new SphereCollider { IsTrigger = true, Radius = 0.7f });
        vehicle.OnLayer(RaceLayers.CarBody);
        vehicle.Add(
            new SceneObject("CollectionArea")
            {
                new SphereCollider { IsTrigger = true, Radius = settings.EasyCollectionArea },
                new RacingVehicleCollectionArea(),
            }.OnLayer(RaceLayers.PickUp)
        );
        return root;
    }

    static SceneObject Opponent(VehicleKind kind)
    {
        // The driver comes first, so that the vehicle's physics step sees its decisions. Wider feelers make it weave.
        var root = Vehicle(kind, _opponent, new SceneObject("Vehicle") { new AIDriver { SightRange = 10 } });
        root.Require<BaseRacingGameVehicle>("Vehicle").PlayerControllable = false;
        return root;
    }

    /// <summary>Completes a vehicle's object, and returns a root on the road that holds it and its sphere.</summary>
    static SceneObject Vehicle(VehicleKind kind, RacingGameVehicleSettings settings, SceneObject vehicle)
    {
        var model = VehicleLooks.Create(kind, settings.FloorOffset);
        var look = model.Require<VehicleLook>();
        var body = new PhysicsBody { Damping = 2.5f };
        vehicle.LocalPosition = Vector3.UnitY * (SphereRadius - settings.FloorOffset);
        vehicle.Add(model);
        vehicle.Add(
            new BaseRacingGameVehicle
            {
                sphere = body,
                VehicleSettings = settings,
                WheelFrontLeft = look.WheelFrontLeft,
                WheelFrontRight = look.WheelFrontRight,
                WheelBackLeft = look.WheelBackLeft,
                WheelBackRight = look.WheelBackRight,
            }
        );
        var sphere = new SceneObject("Sphere", Vector3.UnitY * SphereRadius)
        {
            new SphereCollider { Radius = SphereRadius },
            body,
            new RacingVehicleCollisionArea(),
        };
        return new SceneObject { vehicle, sphere.OnLayer(RaceLayers.RacingVehicle) };
    }
}
