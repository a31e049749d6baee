/*
 * Builds the two kinds of backdrop: the inside of the clock, for the maze and the pump room, and
 * the workshop with its conveyor belt. Register in the other half of the class hands out Maze,
 * PumpRoom and Workshop as templates. The first two pass their own fittings to Clock, which lays
 * out the common scenery, and PumpRoom then adds the chime. Flat, Ticking and Swinging name each
 * object after its sprite, and clip tracks and lookups rely on those names.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

// The backdrops. Positions are in world units from the middle of the screen.
partial class ClockworkWorld
{
    /// <summary>
    /// Sorting orders from back to front. Near wheels use CaseOrder + 1, which is -94, so they
    /// cover the case but stay behind the fittings at -40.
    /// </summary>
    const int WallOrder = -99;
    const int WheelOrder = -98;
    const int DialOrder = -97;
    const int HandOrder = -96;
    const int CaseOrder = -95;
    const int FittingsOrder = -40;

    /// <summary>The rooms are stored at 70% of their displayed size, because the close-up camera looks at them.</summary>
    const float RoomScale = 1 / 0.7f;

    /// <summary>Distance between two treads of the belt, which passes five of them for each cell.</summary>
    const float TreadDistance = LevelArt.CellSize / 5;

    /// <summary>
    /// Centre shared by the glow, the dial and both hands. The cuckoo hangs 10 units below it, so
    /// moving this point moves them all.
    /// </summary>
    static readonly Vector2 _dial = new(27, 112);

    /// <summary>Neighbours turn against each other, the smaller one faster.</summary>
    static readonly (string Sprite, Vector2 At, float Step)[] _wheels =
    [
        ("BigWheel", new(-357, 170), -4),
        ("Wheel", new(-365, 98), 6),
        ("Wheel", new(-75, 164), 6),
        ("SmallWheel", new(-124, 202), -10),
        ("BigWheel", new(162, 194), -4),
        ("SmallWheel", new(258, 176), 10),
        ("BigWheel", new(352, 40), 4),
    ];

    /// <summary>
    /// Wheels in front of the case. From left to right, the four on the left step by -5, 3, -5 and
    /// 3, so the sign must keep alternating if one is inserted.
    /// </summary>
    static readonly (string Sprite, Vector2 At, float Step)[] _nearWheels =
    [
        ("NearWheel", new(-331, -162), 3),
        ("SmallNearWheel", new(-226, -182), -5),
        ("NearWheel", new(-121, -214), 3),
        ("NearWheel", new(352, -124), -3),
        ("SmallNearWheel", new(-433, -130), -5),
    ];

    /// <summary>
    /// Holds the cuckoo at scale zero, so that it is hidden until the strike clip scales it up.
    /// </summary>
    static readonly AnimationClip _silent = new()
    {
        Name = "Rest",
        Tracks = { ["Cuckoo"] = new ClipTrack { Scale = [new(0, 0)] } },
    };

    /// <summary>The cuckoo calls twice, and the machines that have joined the group hop each time.</summary>
    static readonly AnimationClip _strike = new()
    {
        Name = "Strike",
        Length = 1.9f,
        Tracks =
        {
            [""] = new ClipTrack
            {
                Y =
                [
                    new(0.2f, 0),
                    new(0.4f, 9, Ease.OutQuad),
                    new(0.6f, 0, Ease.InQuad),
                    new(0.9f, 0, Ease.Linear),
                    new(1.1f, 9, Ease.OutQuad),
                    new(1.3f, 0, Ease.InQuad),
                ],
            },
            ["Cuckoo"] = new ClipTrack
            {
                Scale = [new(0, 0), new(0.3f, 1, Ease.OutBack), new(1.6f, 1, Ease.Linear), new(1.9f, 0, Ease.InBack)],
                Rotation = [new(0.2f, 0), new(0.45f, 18), new(0.8f, -8), new(1.15f, 18), new(1.5f, 0)],
            },
        },
        Events = [new(0.25f, nameof(BaseVFX.PlaySFX))],
    };

    static SceneObject Maze() =>
        Clock(
            new MazeFittings
            {
                Ladder = Sprite("maze", "Ladder"),
                LadderTop = Sprite("maze", "LadderTop"),
                Shelf = Sprite("maze", "Shelf"),
                Brackets = Sprite("maze", "Brackets"),
                Chains = Sprite("maze", "Chains"),
            }
        );

    static SceneObject PumpRoom()
    {
        var room = Clock(new PipeLine { Pipe = Sprite("tanks", "Pipe"), Lamp = Sprite("tanks", "Lamp") });
        // The glow gets a material with the shader whose _ClockLight variable the chime below
        // tweens to 1. The lookup by name works because Flat calls the object "Glow", like its
        // sprite.
        room.Require<SpriteRenderer>("Glow").Material = new Material
        {
            Shader = GameService.Resources.Load<Shader>(Name, "clocklight"),
        };
        room.Add(
            new SceneObject("Chime")
            {
                new AnimateGroup
                {
                    // Must be the name that the one-shot animator below is given. The strike
                    // clip's event at 0.25 seconds calls PlaySFX by name, which the ParticleVFX
                    // beside the animator answers with the cuckoo's sound.
                    AnimationTriggerToPlay = _strike.Name,
                    ShaderVariableToTween = "_ClockLight",
                    ShaderVariableToTweenTarget = 1,
                    ShaderVariableToTweenDuration = 0.8f,
                },
                LevelArt.OneShotAnimator(_strike.Name, _silent, _strike),
                new ParticleVFX { PlaySFXFromAssetBundle = true, AssetBundleSFX = { "Cuckoo" } },
                Flat("clock", "Cuckoo", _dial - new Vector2(0, 10), LevelArt.TreasureOrder + 2),
            }
        );
        return room;
    }

    static SceneObject Clock(Drawable fittings)
    {
        fittings.SortingOrder = FittingsOrder;
        // The hands step by -0.5 and -6, the 1 to 12 ratio of a real clock. Change both together,
        // or the time shown drifts apart.
        var clock = new SceneObject
        {
            new GameBackground(),
            Flat("clock", "Wall", default, WallOrder, BackdropScale),
            Flat("clock", "Glow", _dial, WheelOrder, scale: 4.6f),
            Flat("clock", "Dial", _dial, DialOrder),
            Ticking("HourHand", _dial, -0.5f, HandOrder, angle: 52),
            Ticking("MinuteHand", _dial, -6, HandOrder, angle: -58),
            Swinging("Pendulum", new(-235, 302), new() { Period = 4, Rock = 8 }),
            Swinging("Spring", new(300, 70), new() { Period = 2, Swell = 0.08f }),
            Swinging("Coil", new(-298, 34), new() { Period = 2, Swell = 0.06f }),
            Flat("clock", "Case", default, CaseOrder, BackdropScale),
            new SceneObject("Fittings") { fittings },
            Perch(304, -60),
        };
        // Both tables are read afresh for each clock, and the order argument alone decides whether
        // a wheel turns behind the dial or in front of the case.
        foreach (var (sprite, at, step) in _wheels)
            clock.Add(Ticking(sprite, at, step, WheelOrder));
        foreach (var (sprite, at, step) in _nearWheels)
            clock.Add(Ticking(sprite, at, step, CaseOrder + 1));
        return clock;
    }

    static SceneObject Workshop(string room) =>
        new() { new GameBackground(), Flat("rooms", room, default, WallOrder, RoomScale), Belt(), Perch(284, 68) };

    /// <summary>Creates the belt, whose surface is the floor of the grid's second row.</summary>
    static SceneObject Belt()
    {
        // One second for a full turn of the wheels, against 0.1 seconds for the treads to move by
        // one gap. Both clips loop, so each must end on a picture that looks like its start.
        var wheels = Running(1);
        for (var x = -4.5f; x < 5; x++)
        {
            // x runs from -4.5 to 4.5, which gives ten wheels. The inner eight stand at x times
            // the cell size, while the two at the ends exceed 4 and are pinned to -253.5 and
            // 253.5.
            var at = new Vector2(MathF.Abs(x) > 4 ? MathF.Sign(x) * 253.5f : x * LevelArt.CellSize, -23);
            var wheel = Flat("workshop", "BeltWheel", at, FittingsOrder + 1);
            wheel.Name = $"Wheel{wheels.Children.Count}";
            wheels.Add(wheel);
            // The track is keyed by the wheel's name, so names must be unique. Counting the
            // children before adding gives Wheel0 to Wheel9.
            Tracks(wheels)[wheel.Name] = new ClipTrack { Rotation = [new(0, 0), new(1, -360, Ease.Linear)] };
        }
        var treads = Running(0.1f);
        // The upper treads run right and the lower ones left. Each moves by exactly one tread
        // distance per loop, so the jump back to the start can't be seen.
        foreach (var (name, y, direction) in ((string, float, int)[])[("Upper", -9.8f, 1), ("Lower", -36, -1)])
        {
            var row = Flat("workshop", "Treads", new(direction > 0 ? 0 : TreadDistance, y), FittingsOrder + 1);
            row.Name = name;
            treads.Add(row);
            Tracks(treads)[name] = new ClipTrack { X = [new(0, 0), new(0.1f, direction * TreadDistance, Ease.Linear)] };
        }
        return new SceneObject("Belt")
        {
            new ConveyerBeltItem(),
            Flat("workshop", "Belt", default, FittingsOrder),
            wheels,
            treads,
        };

        // Relies on Running creating the animator with a single clip. That clip is new for each
        // call, so wheels and treads never write into each other's tracks.
        static Dictionary<string, ClipTrack> Tracks(SceneObject part) => part.Require<Animator>().Clips[0].Tracks;
    }

    /// <summary>Creates a part of the belt with an empty looping clip that plays at the belt's speed.</summary>
    static SceneObject Running(float seconds) =>
        new("Running")
        {
            new Animator
            {
                // Wheels and treads read the same Speed parameter. Both need the same value, or
                // the surface slips over the wheels.
                Graph = new AnimationGraph(new AnimationState("Run") { SpeedParameter = "Speed" }),
                Clips =
                [
                    new AnimationClip
                    {
                        Name = "Run",
                        Length = seconds,
                        Loop = true,
                    },
                ],
            },
        };

    /// <summary>
    /// The object's name is the sprite's name. PumpRoom finds "Glow" by it and the chime's clips
    /// move "Cuckoo" by it, so renaming such a sprite breaks them.
    /// </summary>
    static SceneObject Flat(string atlas, string sprite, Vector2 at, int order, float scale = 1) =>
        new(sprite, new Vector3(at, 0), scale: scale)
        {
            new SpriteRenderer { Sprite = Sprite(atlas, sprite), SortingOrder = order },
        };

    static SceneObject Ticking(string sprite, Vector2 at, float step, int order, float angle = 0)
    {
        var part = new SceneObject(sprite, new Vector3(at, 0))
        {
            new TickingSprite
            {
                Sprite = Sprite("clock", sprite),
                Step = step,
                SortingOrder = order,
            },
        };
        // The angle is only the starting pose, as for the hands at 52 and -58 degrees. Wheels
        // leave it at zero.
        part.LocalAngles = new Vector3(0, 0, angle);
        return part;
    }

    /// <summary>
    /// Fills in the sprite and order of the motion it is given, so callers set only the movement. A
    /// Rock of 8 swings 8 degrees to each side, and a Swell of 0.08 varies the size from 0.92 to
    /// 1.08.
    /// </summary>
    static SceneObject Swinging(string sprite, Vector2 at, SwayingSprite motion)
    {
        (motion.Sprite, motion.SortingOrder) = (Sprite("clock", sprite), DialOrder);
        return new SceneObject(sprite, new Vector3(at, 0)) { motion };
    }
}
