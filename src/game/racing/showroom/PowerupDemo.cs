using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Shows on a toy car, over and over, what a power-up does. A world without a window skips it.</summary>
public sealed class PowerupDemo : Component
{
    const float CarScale = 0.56f;
    const float RivalX = 0.75f;

    /// <summary>How far beside the podium a car is out of sight.</summary>
    const float BackstageX = 4;

    static readonly Motion _quick = new(0.3f, Ease.InOutQuad);
    static readonly Motion _pop = new(0.35f, Ease.OutBack);

    [Authored]
    SceneObject _car = null!;

    public string Powerup { get; set; } = "";

    internal static SceneObject Template(string powerup)
    {
        var car = VehicleLooks.Create(VehicleKind.Car, floorOffset: 0.5f);
        car.Require<VehicleLook>().Seat.Add(DriverLooks.Create("Rennic"));
        var demo = new PowerupDemo
        {
            Powerup = powerup,
            _car = new SceneObject("Car", new(0, 0, -0.35f)) { car },
        };
        demo._car.Scaled(CarScale).Rotated(0, 105, 0);
        return ShowRoomStage.LeaveOutOfPictures(new SceneObject("Demo") { demo, demo._car });
    }

    protected override void OnStarted()
    {
        if (World.RenderBackend is not null)
            Run(Repeat(PowerupTemplates.DemoOf(Powerup)));
    }

    /// <param name="effect">Plays once, from the car's rest and back to it.</param>
    IEnumerator<Wait> Repeat(Func<PowerupDemo, IEnumerator<Wait>> effect)
    {
        while (true)
        {
            yield return Wait.Seconds(0.8);
            yield return Run(effect(this));
        }
    }

    internal static IEnumerator<Wait> Shrink(PowerupDemo demo)
    {
        demo.Burst("Bubble", Paint.Leaf);
        demo._car.ScaleTo(CarScale / 2, _quick);
        yield return Wait.Seconds(1.4);
        demo._car.ScaleTo(CarScale, _pop);
        yield return Wait.Seconds(_pop.Seconds);
    }

    internal static IEnumerator<Wait> SpeedBoost(PowerupDemo demo)
    {
        demo._car.MoveLocalXTo(-0.3f, _quick);
        yield return Wait.Seconds(_quick.Seconds);
        demo.Burst("Smoke", Paint.Sun);
        demo._car.MoveLocalXTo(BackstageX, new Motion(0.4f, Ease.InQuad));
        yield return Wait.Seconds(0.6);
        demo._car.LocalPosition = demo._car.LocalPosition with { X = -BackstageX };
        demo._car.MoveLocalXTo(0, new Motion(0.7f, Ease.OutQuad));
        yield return Wait.Seconds(0.7);
    }

    internal static IEnumerator<Wait> StarMagnet(PowerupDemo demo)
    {
        var stars = new List<SceneObject>();
        foreach (var (x, y) in new[] { (-0.95f, 0.35f), (0.95f, 0.3f), (-0.7f, 0.95f), (0.7f, 0.95f) })
        {
            var star = demo.Prop(ItemModels.Star, new(x, y, -0.35f));
            star.ScaleTo(0.4f, _pop);
            stars.Add(star);
        }
        yield return Wait.Seconds(0.7);
        foreach (var star in stars)
        {
            star.MoveLocalTo(demo._car.LocalPosition + Vector3.UnitY * 0.35f, new Motion(0.35f, Ease.InQuad));
            yield return Wait.Seconds(0.15);
        }
        yield return Wait.Seconds(0.2);
        demo.Burst("Spark", Paint.Sun);
        stars.ForEach(static star => star.Destroy());
        yield return Wait.Seconds(0.5);
    }

    internal static IEnumerator<Wait> Teleport(PowerupDemo demo)
    {
        foreach (var x in (float[])[0.75f, -0.75f, 0])
        {
            demo.Burst("Twinkle", Paint.Lagoon);
            demo._car.ScaleTo(0.01f, _quick);
            yield return Wait.Seconds(_quick.Seconds);
            demo._car.LocalPosition = demo._car.LocalPosition with { X = x };
            demo.Burst("Twinkle", Paint.Lagoon);
            demo._car.ScaleTo(CarScale, _pop);
            yield return Wait.Seconds(0.8);
        }
    }

    internal static IEnumerator<Wait> AutoClean(PowerupDemo demo)
    {
        var mud = demo.Prop(Splashes, default, demo._car);
        mud.ScaleTo(1, _pop);
        yield return Wait.Seconds(1);
        var sponge = demo.Prop(PowerupModels.Sponge, new(-0.8f, 0.55f, -0.75f));
        sponge.ScaleTo(0.45f, _pop);
        foreach (var x in (float[])[0.5f, -0.5f, 0.5f, -0.5f])
        {
            sponge.MoveLocalXTo(x, _quick);
            demo.Burst("Bubble", Paint.Foam);
            yield return Wait.Seconds(_quick.Seconds);
        }
        mud.Destroy();
        sponge.ScaleTo(0, _quick with { Done = () => sponge.Destroy() });
        yield return Wait.Seconds(1);
    }

    internal static IEnumerator<Wait> FurBall(PowerupDemo demo)
    {
        var crate = demo.Prop(ObstacleModels.AppleCrate, new(RivalX, 0, -0.35f));
        crate.ScaleTo(0.4f, _pop);
        demo._car.MoveLocalXTo(-0.5f, _quick);
        yield return Wait.Seconds(0.7);
        var ball = demo.Prop(PowerupModels.FurBall, new(-0.2f, 0.35f, -0.35f));
        ball.LocalScale = new Vector3(0.4f);
        ball.MoveLocalXTo(RivalX, new Motion(0.3f));
        yield return Wait.Seconds(0.3);
        demo.Burst("Smoke", Paint.Ember, RivalX);
        ball.Destroy();
        crate.Destroy();
        yield return Wait.Seconds(0.6);
        demo._car.MoveLocalXTo(0, _quick);
        yield return Wait.Seconds(_quick.Seconds);
    }

    internal static IEnumerator<Wait> Blast(PowerupDemo demo) => demo.PushRival("Petal", Paint.Lilac, turns: 0);

    internal static IEnumerator<Wait> TailWhip(PowerupDemo demo) => demo.PushRival("Drop", Paint.Sky, turns: 1);

    /// <summary>A rival comes close and is blown away.</summary>
    IEnumerator<Wait> PushRival(string sprite, Paint paint, int turns)
    {
        var rival = ShowRoomStage.LeaveOutOfPictures(VehicleLooks.Create(VehicleKind.FilchaCar, floorOffset: 0.5f));
        rival.LocalPosition = new Vector3(BackstageX, 0, -0.35f);
        Object.Add(rival.Scaled(CarScale).Rotated(0, -105, 0));
        _car.MoveLocalXTo(-0.4f, _quick);
        rival.MoveLocalXTo(RivalX, new Motion(0.7f, Ease.OutQuad));
        yield return Wait.Seconds(1);
        Burst(sprite, paint);
        if (turns > 0)
            _car.TurnBy(new Vector3(0, 360 * turns, 0), new Motion(0.4f, Ease.OutQuad));
        rival.TurnBy(new Vector3(0, -540, 0), new Motion(0.7f));
        rival.MoveLocalXTo(BackstageX, new Motion(0.7f, Ease.OutQuad));
        yield return Wait.Seconds(0.7);
        rival.Destroy();
        _car.MoveLocalXTo(0, _quick);
        yield return Wait.Seconds(_quick.Seconds);
    }

    /// <summary>Adds a model that starts invisibly small.</summary>
    SceneObject Prop(Action<Pen> model, Vector3 at, SceneObject? parent = null)
    {
        var prop = ShowRoomStage.LeaveOutOfPictures(Toy.Part("Prop", model, ToyRole.Vehicle, at)).Scaled(0.01f);
        (parent ?? Object).Add(prop);
        return prop;
    }

    /// <summary>Lets a ring of sprites fly out from the car, or from a place beside it.</summary>
    void Burst(string sprite, Paint paint, float? x = null)
    {
        var burst = PowerupLooks.Burst(sprite, paint).Scaled(0.4f);
        burst.LocalPosition = new Vector3(x ?? _car.LocalPosition.X, 0.3f, -0.5f);
        Object.Add(ShowRoomStage.LeaveOutOfPictures(burst));
        CallLater(() => burst.Destroy(), 1.5);
    }

    /// <summary>Mud on a car.</summary>
    static void Splashes(Pen pen)
    {
        pen = pen.Ink(0.4);
        foreach (
            var (x, y, z, size) in new[]
            {
                (0.4, 0.42, 0.35, 0.17),
                (-0.4, 0.4, 0.2, 0.15),
                (0.1, 0.6, 0.45, 0.18),
                (0.42, 0.5, -0.3, 0.2),
                (-0.3, 0.62, -0.35, 0.16),
            }
        )
            pen.At(x, y, z).Ball(Paint.Clay, size, size * 0.7, size);
    }
}
