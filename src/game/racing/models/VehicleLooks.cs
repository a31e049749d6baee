/*
 * Assembles the "Model" tree of a vehicle for each VehicleKind and records in a VehicleLook the
 * parts that must be found again, such as the seat and the wheels. Create is the entry point: it
 * works out the ground level, takes the body from Shell, lets AddWheels fill the look's wheel
 * fields, and seats a driver if RivalOf names one. Body and seat go under "Container/Body", while
 * the wheels go straight under "Container". Trails and shadow are placed from the ground level, so
 * they stay down when the flyer's container is raised.
 */
using System.Numerics;
using static Zorvane.Racing.VehicleModels;

namespace Zorvane.Racing;

/// <summary>
/// A new kind has to be handled in Create, RivalOf, Shell and AddWheels. Without that it gets the
/// teapot shell, four rival wheels and an empty seat, because those are the fallbacks.
/// </summary>
public enum VehicleKind
{
    /// <summary>Rennic's wind-up tin racer.</summary>
    Car,

    /// <summary>Tavish's washtub on two wheels, which leans.</summary>
    Bike,

    /// <summary>Sorvel's flying marrow.</summary>
    Flyer,
    /// <summary>
    /// A slipper on four wheels, with Filcha in the seat.
    /// </summary>
    FilchaCar,
    /// <summary>
    /// A stew pot on four wheels, with Dumplock in the seat.
    /// </summary>
    DumplockCar,
    /// <summary>
    /// A teapot on four wheels, with Tupwick in the seat.
    /// </summary>
    TupwickCar,
}

/// <summary>Creates the "Model" tree of a vehicle.</summary>
public static class VehicleLooks
{
    /// <summary>The radius of the sphere that carries a vehicle.</summary>
    const float SphereRadius = 0.5f;

    /// <summary>
    /// Lifts the flyer's container, and with it the "Powerup" anchor, above the ground.
    /// </summary>
    const float HoverHeight = 0.2f;

    /// <summary>
    /// Creates "Model" with a <see cref="VehicleLook"/>, "Container/Body", "Smoke", "Trails" and "Powerup". A rival's
    /// car comes with its driver.
    /// </summary>
    /// <param name="floorOffset">How far the vehicle's origin lies below the centre of its sphere.</param>
    public static SceneObject Create(VehicleKind kind, float floorOffset)
    {
        var flies = kind == VehicleKind.Flyer;
        // The lowest point of the sphere, seen from the vehicle's origin. With a floorOffset of
        // 0.5 that is y 0; with 0.3 it is -0.2.
        var ground = new Vector3(0, floorOffset - SphereRadius, 0);
        var look = new VehicleLook { Seat = new("Seat", new(0, kind == VehicleKind.Bike ? 0.65f : 0.56f, -0.08f)) };
        var shell = Shell(kind);
        // Shell and seat are siblings, so each gets its own motion with the same values. Equal
        // phases keep them together; otherwise the driver would slide up and down inside the
        // shell. A flyer floats slowly, while the others shiver by 0.005 as if from an engine.
        foreach (var part in new[] { shell, look.Seat })
            part.Add(
                new IdleMotion
                {
                    Bob = new(0, flies ? 0.05f : 0.005f, 0),
                    Period = flies ? 1.5f : 0.14f,
                    Phase = 0,
                }
            );
        var container = new SceneObject("Container", ground + Vector3.UnitY * (flies ? HoverHeight : 0))
        {
            new SceneObject("Body") { shell, look.Seat },
        };
        // The wheels are added beside "Body" and not inside it, so that moving or leaning the body
        // leaves them on the road.
        AddWheels(kind, look, container);
        if (RivalOf(kind) is { } rival)
        {
            look.Seat.Add(DriverLooks.Create(rival));
            look.Fades = true;
        }
        // The right-hand trail; the left one mirrors x. The bike's two trails run close together
        // because its wheels are in line.
        var trailOffset = new Vector3(kind == VehicleKind.Bike ? 0.12f : 0.45f, 0.06f, -0.4f);
        return new SceneObject("Model")
        {
            look,
            container,
            EffectLooks.SkidSmoke(ground + new Vector3(0, 0.15f, -0.6f)),
            new SceneObject("Trails", ground)
            {
                EffectLooks.SkidTrail("TrailLeft", trailOffset with { X = -trailOffset.X }, flies),
                EffectLooks.SkidTrail("TrailRight", trailOffset, flies),
            },
            new SceneObject("Powerup", container.LocalPosition + new Vector3(0, 0.5f, 0)),
            Toy.Shadow(kind == VehicleKind.Bike ? 0.55f : 0.78f, 0.95f, ground),
        };
    }

    /// <summary>
    /// The name is handed to DriverLooks.Create. Null means that the vehicle comes with an empty
    /// seat.
    /// </summary>
    static string? RivalOf(VehicleKind kind) =>
        kind switch
        {
            VehicleKind.FilchaCar => "Filcha",
            VehicleKind.DumplockCar => "Dumplock",
            VehicleKind.TupwickCar => "Tupwick",
            _ => null,
        };

    static SceneObject Shell(VehicleKind kind) =>
        kind switch
        {
            VehicleKind.Car => Part("Shell", TinRacer).With(Spinning("Key", WindingKey, new(0, 0.43f, -0.64f), 200)),
            VehicleKind.Bike => Part("Shell", Washtub).With(Bubble(-0.3f, 0), Bubble(0.32f, 0.35f), Bubble(0.2f, 0.7f)),
            VehicleKind.Flyer => Part("Shell", Marrow)
                .With(
                    Spinning("Propeller", DaisyPropeller, new(0, 0.37f, -0.76f), 520),
                    Wing(LeafWing, 1),
                    Wing(pen => LeafWing(pen.Mirrored[1]), -1)
                ),
            VehicleKind.FilchaCar => Part("Shell", Slipper),
            VehicleKind.DumplockCar => Part("Shell", StewPot),
            _ => Part("Shell", Teapot),
        };

    /// <summary>
    /// Adds the wheels to the container and stores them in the look. A flyer leaves all four fields
    /// unset and a bike fills just the two left ones, so code that reads them must allow for
    /// missing wheels.
    /// </summary>
    static void AddWheels(VehicleKind kind, VehicleLook look, SceneObject container)
    {
        if (kind == VehicleKind.Flyer)
            return;
        if (kind == VehicleKind.Bike)
        {
            look.WheelFrontLeft = Wheel("WheelFront", TubWheel, 0, 0.7f, 0.22f);
            look.WheelBackLeft = Wheel("WheelBack", PaddleWheel, 0, -0.64f, 0.25f);
            return;
        }
        Action<Pen> model = kind == VehicleKind.Car ? TinWheel : RivalWheel;
        look.WheelFrontLeft = Wheel("WheelFrontLeft", model, -0.45f, 0.44f, 0.2f);
        look.WheelFrontRight = Wheel("WheelFrontRight", model, 0.45f, 0.44f, 0.2f);
        look.WheelBackLeft = Wheel("WheelBackLeft", model, -0.47f, -0.36f, 0.25f);
        look.WheelBackRight = Wheel("WheelBackRight", model, 0.47f, -0.36f, 0.25f);

        // The models are drawn with radius WheelRadius, so the scale brings them to the radius
        // asked for, and the same radius sets the height of the axle.
        SceneObject Wheel(string name, Action<Pen> wheelModel, float x, float z, float radius)
        {
            // It floats by the width of its ink, which the road would hide.
            var wheel = Part(name, wheelModel, new Vector3(x, radius + 0.03f, z)).Scaled(radius / WheelRadius);
            container.Add(wheel);
            return wheel;
        }
    }

    static SceneObject Part(string name, Action<Pen> model, Vector3 at = default) =>
        Toy.Part(name, model, ToyRole.Vehicle, at);

    static SceneObject Spinning(string name, Action<Pen> model, Vector3 at, float degreesPerSecond) =>
        Part(name, model, at).With(new IdleMotion { Spin = new Vector3(0, 0, degreesPerSecond) });

    /// <summary>
    /// The side is 1 or -1, and flips both the position and the sway so that the wings beat as
    /// mirror images. The mesh is not flipped here: the caller passes a mirrored model for -1.
    /// </summary>
    static SceneObject Wing(Action<Pen> model, int side) =>
        Part("Wing", model, new Vector3(side * 0.38f, 0.4f, -0.1f))
            .With(
                new IdleMotion
                {
                    Sway = new Vector3(0, 0, side * 13),
                    Period = 0.5f,
                    Phase = 0,
                }
            );

    /// <summary>
    /// The sign of x also sets the direction of drift, so bubbles leave outwards: one at 0.32
    /// drifts by 0.256 to about 0.58. Shell gives the three bubbles different phases to keep them
    /// from rising together.
    /// </summary>
    static SceneObject Bubble(float x, float phase) =>
        Part("Bubble", pen => pen.Ink(0.25).Ball(Paint.Foam, 0.07), new Vector3(x, 0.7f, -0.35f))
            .With(
                new IdleMotion
                {
                    Drift = new Vector3(x * 0.8f, 0.45f, -0.7f),
                    Period = 1.1f,
                    Phase = phase,
                }
            );
}
