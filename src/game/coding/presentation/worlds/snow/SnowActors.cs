using System.Numerics;
using Zorvane.Core.Actors;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Templates for the snow's actors: heroes who are frozen or grown, the flying sleigh and the plough.</summary>
static class SnowActors
{
    /// <summary>The ice cube has pictures for this many stages, from "Ice1" up to the whole cube.</summary>
    public const int IceStages = 3;

    const string WholeCube = "Whole";
    const int PloughLamps = 4;

    static readonly Vector3 _feet = new(0, -0.5f, 0);

    /// <summary>Template for a hero who is twice the normal size at the start of the first section.</summary>
    public static SceneObject Giant(Hero hero)
    {
        var actor = Heroes.Template(hero);
        actor.Require<CharacterActor>().ResizeAmountPerSection.Add(1);
        return actor;
    }

    public static SceneObject Frozen(Hero hero, int zaps)
    {
        var display = new FrozenSideOnCharacterDisplay
        {
            FrozenAmount = zaps,
            IceCube = IceCube(),
            IdleAnimation = WholeCube,
            // The last entry freezes the hero again after a zap too many.
            IceCubeAnimationsToPlay = [.. Enumerable.Range(0, zaps).Select(Stage), WholeCube],
        };
        var model = Heroes.Model(hero, Heroes.Graph, _feet.Y);
        model.Add(display.IceCube);
        var actor = Heroes.Template(hero, display, model);
        var sounds = display.Config.SFXData.SFXData;
        display.Config = display.Config with
        {
            SFXData = new() { SFXData = [.. sounds, new(ActorState.AlternateLand, [Sounds.SndClang3])] },
        };
        var drops = LevelEffects.Debris("Thaw", SnowItems.Sprite("Drop"), SnowItems.Sprite("Shard2"));
        // Small and low, so that the hero's face stays visible.
        (drops.LocalPosition, drops.LocalScale) = (new Vector3(0, -0.2f, 0), new Vector3(0.7f));
        display.ThawVFX = Sounding(HeroEffects.Attach(actor, drops), "IceThaw");
        return actor;
    }

    static string Stage(int zapsNeeded) => $"Ice{zapsNeeded}";

    /// <summary>Creates the cube, with one child for each stage. Each of its triggers shows one with a wobble.</summary>
    static SceneObject IceCube()
    {
        var clips = Enumerable
            .Range(0, IceStages)
            .Select(static left => Melt(Stage(left), left == 0 ? "" : Stage(left)))
            .Prepend(Melt(WholeCube, Stage(IceStages)))
            .ToList();
        var stages = new SceneObject("stages");
        for (var left = 1; left <= IceStages; left++)
            stages.Add(
                new SceneObject(Stage(left), active: left == IceStages)
                {
                    Part($"{Stage(left)}Back", order: -1),
                    Part($"{Stage(left)}Front", order: 1),
                }
            );
        var graph = new AnimationGraph([.. clips.Select(static clip => new AnimationState(clip.Name))])
        {
            AnyStateTransitions =
            [
                .. clips.Select(static clip => new AnimationTransition(clip.Name, When: clip.Name, Blend: 0)),
            ],
        };
        return new SceneObject("IceCube")
        {
            new Animator { Graph = graph, Clips = clips },
            stages,
        };
    }

    static AnimationClip Melt(string name, string stage) =>
        new()
        {
            Name = name,
            Length = 0.4f,
            Tracks =
            {
                ["stages"] = new ClipTrack
                {
                    ActiveChild = [new(0, stage)],
                    Stretch = [new(0, 1.1f), new(0.12f, 0.92f), new(0.26f, 1.03f), new(0.4f, 1)],
                },
            },
        };

    /// <summary>Template for a hero in the flying sleigh, which changes rows like a boat.</summary>
    public static SceneObject Sleigh(Hero hero)
    {
        var ride = Ride(hero, VehicleActors.Rider, "Sleigh", seat: new Vector3(0, 8, 0), size: 0.95f);
        ride.Key = Part("Propeller");
        var axle = new SceneObject("Axle", at: new Vector3(-31, 17, 0)) { ride.Key };
        axle.LocalAngleZ = 90;
        ride.Hull.Add(axle);
        var sounds = World.Current.Resource<ActorSFXConfiguration>("Actors/sleigh")!;
        var display = new SideOnVehicleDisplay();
        var actor = VehicleActors.Template(hero, display, sounds, Model(ride));
        Sounding(display.CelebrationVFX!, "SleighBells");
        return actor;
    }

    /// <summary>Template for a hero at the wheel of the plough, whose battery has a lamp for each zap that it needs.</summary>
    public static SceneObject Plough(Hero hero)
    {
        var ride = Ride(hero, Heroes.Graph, "Plough", seat: new Vector3(-1, 14, 0), size: 0.86f);
        ride.Bob = 0;
        foreach (var x in (float[])[-19, -2, 15])
        {
            ride.Wheels.Add(Part("PloughWheel", new Vector3(x, 5.5f, 0)));
            ride.Hull.Add(ride.Wheels[^1]);
        }
        var display = new ZappableSideOnMachineCharacterDisplay
        {
            ZapAmount = PloughLamps,
            GhostAlphaAmount = 0.9f,
            LocalRotationPerSection = [Vector3.Zero, new(0, 0, 2), Vector3.Zero],
        };
        for (var i = 0; i < PloughLamps; i++)
        {
            var at = new Vector3(-23.6f + 14.4f * i, 19, 0);
            display.ItemsToDisableWhenZapped.Add(Lamp("LampOff", at));
            display.ItemsToEnableWhenZapped.Add(Lamp("LampOn", at));
        }
        var actor = Heroes.Template(hero, display, Model(ride));
        display.Config = display.Config with
        {
            SFXData = World.Current.Resource<ActorSFXConfiguration>("Actors/plough")!,
        };
        display.ZapVFX = Sounding(HeroEffects.Attach(actor, HeroEffects.Glints("Zap", seconds: 0.4f)), "LampPing");
        return actor;

        SceneObject Lamp(string sprite, Vector3 at)
        {
            var lamp = new SceneObject(sprite, at, scale: 0.76f)
            {
                new SpriteRenderer { Sprite = SnowItems.Sprite(sprite) },
            };
            ride.Hull.Add(lamp);
            return lamp;
        }
    }

    /// <summary>Creates a vehicle with its rider. Its origin is on the ground, and its units are those of the sprites.</summary>
    static RideModel Ride(Hero hero, AnimationGraph graph, string vehicle, Vector3 seat, float size)
    {
        var rider = HeroArt.CreateCharacter(Heroes.ArtName(hero));
        var wake = Part($"{vehicle}Wake");
        var ride = new RideModel
        {
            Animator = HeroArt.CreateAnimator(graph),
            Rider = rider,
            Hull = new SceneObject("Hull")
            {
                wake,
                Part($"{vehicle}Back"),
                new SceneObject("Rider", seat, scale: size) { rider },
                Part($"{vehicle}Front"),
            },
            Wake = wake.Require<SpriteRenderer>(),
        };
        ride.Wake.Color = Color.White.WithAlpha(0);
        return ride;
    }

    static SceneObject Model(RideModel ride) =>
        new("Model", _feet, scale: 1 / LevelArt.CellSize) { ride.Animator, ride, ride.Hull };

    static BaseVFX Sounding(BaseVFX effect, string sound)
    {
        effect.PlaySFXFromAssetBundle = true;
        effect.AssetBundleSFX.Add(sound);
        return effect;
    }

    static SceneObject Part(string sprite, Vector3 at = default, int order = 0) =>
        new(sprite, at)
        {
            new SpriteRenderer { Sprite = LevelArt.Sprite(sprite, SnowWorld.Name, "actors"), SortingOrder = order },
        };
}
