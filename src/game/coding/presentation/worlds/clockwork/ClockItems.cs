using System.Numerics;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Templates for the actors and items inside the clock: the maze and the pump room.</summary>
public static class ClockItems
{
    public const string BlockName = "BrassBlock";
    public const string WheelName = "ThornWheel";
    public const int MaxBulbs = 5;

    /// <summary>Distance between the bulbs of a tank, in cells.</summary>
    const float BulbHeight = 0.52f;

    /// <summary>The kinds of pump, and the instruction that works each.</summary>
    public static readonly (string Kind, string Instruction)[] Pumps =
    [
        ("Zap", InstructionManifest.ZappingInstruction),
        ("Up", InstructionManifest.UpInstruction),
        ("Down", InstructionManifest.DownInstruction),
    ];

    static readonly AnimationClip _pump = new()
    {
        Name = "Pump",
        Length = 0.5f,
        Tracks =
        {
            ["body"] = new ClipTrack { Stretch = [new(0, 1), new(0.1f, 0.9f), new(0.26f, 1.06f), new(0.5f, 1)] },
        },
    };

    /// <summary>Template for a hero who changes rows by a ladder: first along it, then a step forward.</summary>
    public static SceneObject Climber(Hero hero)
    {
        var display = new SideOnMazeCharacterDisplay();
        var climber = VehicleActors.Walker(hero, display, feet: -0.5f);
        display.Config = display.Config with
        {
            JumpCurveY = Ease.InOutSine,
            MoveAcrossDelay = 0.45f,
            RotationAngleDamper = 0.06f,
        };
        // A maze's walls fill their cells, and stop the climb as well as the step.
        var body = climber.Require<BoxCollider>();
        (body.Center, body.Size) = (Vector3.Zero, new Vector3(0.5f, 1, 1));
        climber.Require("Model/Shadow").Active = false;
        return climber;
    }

    /// <summary>Template for the hidden actor. Only a hovering spark shows where it is.</summary>
    public static SceneObject Spark(Hero hero)
    {
        var actor = VehicleActors.Template(hero, new HiddenCharacterDisplay(), new(), model: null);
        var light = new SwayingSprite
        {
            Sprite = ClockworkWorld.Sprite("tanks", "Spark"),
            SortingOrder = LevelArt.TreasureOrder + 1,
            Period = 0.9f,
            Swell = 0.12f,
            Rock = 12,
        };
        actor.Add(
            new SceneObject("Light")
            {
                new LazerFlyBot(),
                new HoveringObjectAnimation { AnimationHeight = 0.06f, AnimationSpeed = 0.7f },
                new SceneObject("picture", scale: 1 / LevelArt.CellSize) { light },
            }
        );
        return actor;
    }

    public static SceneObject Block()
    {
        var picture = ClockworkWorld.Picture("maze", BlockName, order: LevelArt.GroundOrder);
        Sprite?[] faces = [ClockworkWorld.Sprite("maze", BlockName), ClockworkWorld.Sprite("maze", BlockName + 2)];
        picture.Add(new SpriteByCell { Sprites = faces });
        return Obstacle([Sounds.SndClang2, Sounds.SndClang3], picture);
    }

    /// <summary>Template for the exit: the usual flag, small enough for a corridor.</summary>
    public static SceneObject Exit()
    {
        var exit = ExitFlag.Template();
        var flag = exit.Require("Sprite");
        (flag.LocalPosition, flag.LocalScale) = (new Vector3(0.1f, -0.17f, 0), new Vector3(0.66f));
        return exit;
    }

    public static SceneObject ThornWheel() =>
        Obstacle(
            [Sounds.SndCollide3],
            new SceneObject("wheel")
            {
                new RotateConstantOnAxis { RotationSpeed = 70, RotateOnZAxis = true },
                ClockworkWorld.Picture("maze", WheelName),
            }
        );

    static SceneObject Obstacle(List<string> sounds, SceneObject look) =>
        new()
        {
            new GameItem(),
            new BoxCollider(),
            new CollisionArea(),
            new Collidable { BaseSFX = sounds },
            look,
        };

    /// <summary>
    /// Template for a pump with a column of glass bulbs, one for each stroke that it needs. The tank can't tell that it
    /// was passed over, so a marker requires the pump's instruction in every row of its column.
    /// </summary>
    public static SceneObject Tank(string kind, string instruction, int bulbs)
    {
        var top = new Vector3(0, 1.04f + bulbs * BulbHeight, 0);
        var (glug, overflow) = (ClockworkWorld.Sounding(LevelEffects.Puffs("steam"), "Glug"), Overflow());
        var tank = new FillableFromInstruction
        {
            FillLimit = bulbs,
            FillFX = { glug.Require<BaseVFX>() },
            // The oil arrives after the pump's stroke.
            FillFXDelay = { 0.15f },
            OverfillFX = overflow.Require<BaseVFX>(),
            AnimationClipsToPlay = [.. Enumerable.Repeat(_pump.Name, bulbs)],
            // The close-up is too low for a taller column of bulbs.
            CenterCameraOnScreenOnFail = bulbs > 3,
        };
        // The cap is dull until the tank is full.
        var dullCap = ClockworkWorld.Picture("tanks", "Cap", top - new Vector3(0, 0.04f, 0), LevelArt.ItemOrder + 3);
        var dullCapSprite = dullCap.Require<SpriteRenderer>();
        dullCapSprite.Color = Color.Hex("#8F9CC8");
        tank.SpritesToFadeOutWhenFilled.Add(dullCapSprite);
        var body = new SceneObject("body", new Vector3(0, -0.5f, 0))
        {
            ClockworkWorld.Picture("tanks", kind + "Pump", new Vector3(0, 0.46f, 0), LevelArt.ItemOrder + 2),
            ClockworkWorld.Picture("tanks", "Cap", top - new Vector3(0, 0.04f, 0), LevelArt.ItemOrder + 2),
            dullCap,
            glug,
            overflow,
        };
        glug.LocalPosition = overflow.LocalPosition = top;
        for (var i = 0; i < bulbs; i++)
        {
            var at = new Vector3(0, 1 + (i + 0.5f) * BulbHeight, 0);
            var oil = ClockworkWorld.Picture("tanks", kind + "Oil", at, LevelArt.ItemOrder + 1);
            body.Add(ClockworkWorld.Picture("tanks", "Bulb", at));
            body.Add(oil);
            tank.ObjectsToEnable.Add(oil);
        }
        return new SceneObject
        {
            new GameItem { CoversCells = false },
            new BoxCollider { Size = new Vector3(0.5f, 7, 1), IsTrigger = true },
            new RequireInstructionOnEnter { InstructionRequired = instruction },
            tank,
            new SceneObject("machine")
            {
                new GroupTogetherAndAnimate(),
                LevelArt.OneShotAnimator(_pump.Name, _pump),
                body,
            },
        };
    }

    static SceneObject Overflow() =>
        ClockworkWorld.Sounding(ClockworkWorld.Scatter("overflow", "Sprinkle", [Color.Hex("#FFD84D")]), "Overflow");
}
