/*
 * Builds the three products that a level assembles step by step. The tables _cake and _toy drive
 * the work: Template turns each Piece into a picture (Part), an effect (Effect), a row of display
 * settings (Row) and a clip (StepClip). These are tied together by text: Step names the clip, its
 * trigger and the effect, while Sprite names the picture, its track and the end of its path.
 * PartyTrain joins both tables and then moves the cake onto the train.
 */
using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Handler = Zorvane.BuildableActorAnimationEventHandler;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Templates for the actors that are built on the belt: a cake, a toy train, and the train with the cake on top.</summary>
public static class Products
{
    /// <summary>
    /// Path from the actor down to the parent of the pieces. It has to match the names of the
    /// objects that Template nests.
    /// </summary>
    const string Body = "Model/Body";
    const string Icing = "IceCake";

    // The timing of every step, in seconds: the piece leaves its station, and lands.
    const float DropTime = 0.2f;
    /// <summary>
    /// A piece falls for the 0.3 seconds between DropTime and this. StepClip and Row use the same
    /// two constants, so that the picture, its effect and the squash of the body coincide.
    /// </summary>
    const float LandTime = 0.5f;
    const int StepTicks = 2;

    /// <summary>Seconds into a failure at which the product vanishes in a puff.</summary>
    const float VanishTime = 1.2f;

    /// <summary>Sorting order of the rearmost piece: in front of the exit's flag, behind treasures.</summary>
    const int Order = LevelArt.ItemOrder + 1;

    /// <param name="Step">The building instruction that adds the piece, without "Instruction".</param>
    /// <param name="Layer">Added to the sorting order.</param>
    /// <param name="Fall">Height in cells from which the piece drops into place.</param>
    sealed record Piece(string Step, string Sprite, int Layer, float Fall, string Sound);

    /// <summary>
    /// Layer, not the place in the list, decides what is drawn in front: the candles come last, but
    /// at layer 3 they lie behind the decoration at 4.
    /// </summary>
    static readonly Piece[] _cake =
    [
        new("DropCake", "Sponge", 1, 1.2f, "SpongePlop"),
        new(Icing, "Icing", 2, 0, "IcingSquirt"),
        new("DecorateCake", "Decoration", 4, 0.7f, "Sprinkles"),
        new("AddCandles", "Candles", 3, 0.5f, "CandlesLit"),
    ];

    /// <summary>
    /// Being in this table also matters elsewhere: Part raises such a piece by 0.1, and Row gives
    /// it nuts instead of crumbs for a failure.
    /// </summary>
    static readonly Piece[] _toy =
    [
        new("BuilderStep1", "Wheels", 3, 1.3f, "PartFitted"),
        new("BuilderStep2", "Boiler", 1, 0.9f, "PartFitted"),
        new("BuilderStep3", "Cab", 2, 0.8f, "PartFitted"),
        new("BuilderStep4", "Key", 0, 1, "KeyWound"),
    ];

    static readonly Color[] _sprinkleColours =
    [
        .. ((string[])["#FF5D5D", "#4CC3FF", "#5FCB5A", "#FFD84D"]).Select(Color.Hex),
    ];

    /// <summary>The tips of the three candles, in cells from the middle of the plate's foot.</summary>
    static readonly Vector3[] _wicks = [new(-0.19f, 1.245f, 0), new(0, 1.355f, 0), new(0.19f, 1.245f, 0)];

    /// <summary>The building steps for which there are stations.</summary>
    public static IEnumerable<string> Steps => _cake.Concat(_toy).Select(static piece => piece.Step);

    public static SceneObject Cake(Hero hero) => Template(hero, "Plate", "PartyHorn", _cake);

    public static SceneObject Toy(Hero hero) => Template(hero, "Rails", "TrainWhistle", _toy);

    public static SceneObject PartyTrain(Hero hero)
    {
        // One joined list gives one animator and one display that know the steps of both tables.
        // The tray and the cheer are the toy's, so the cake's plate is added separately below.
        var train = Template(hero, "Rails", "TrainWhistle", [.. _toy, .. _cake]);
        foreach (var piece in _cake)
        {
            // The cake's pieces get the same height and scale, so they still fit together. The
            // middle wick, at 1.355 within its part, ends up at 0.97 + 0.62 * 1.355, about 1.81
            // above the body's origin.
            var part = train.Require($"{Body}/{piece.Sprite}");
            (part.LocalPosition, part.LocalScale) = (new Vector3(0, 0.97f, 0), new Vector3(0.62f));
        }
        // As a child of the sponge, the plate is enabled along with it and takes on its height and
        // scale.
        train.Require($"{Body}/Sponge").Add(ClockworkWorld.Picture("products", "Plate", order: Order + 4));
        return train;
    }

    static SceneObject Template(Hero hero, string tray, string cheer, Piece[] pieces)
    {
        var animator = CreateAnimator(pieces);
        // Created before the parts, because Part stores the icing's material in it.
        var display = new BuildableActorDisplay
        {
            AnimatorToUse = animator,
            Config = new() { TimeStepsForFailAnimation = 1.5f, InstructionAnimations = [.. pieces.Select(Row)] },
        };
        var body = new SceneObject("Body") { ClockworkWorld.Picture("products", tray, order: Order) };
        foreach (var piece in pieces)
            body.Add(Part(piece, display));
        // The collider spans heights from -0.25 to 0.75 around the actor. The model hangs half a
        // cell lower, so the feet of the pieces stand on the bottom edge of the cell.
        var actor = new SceneObject
        {
            // It reaches into the row above, where the markers lie, so that treasures can lie on the belt.
            new BoxCollider { Center = new Vector3(0, 0.25f, 0), Size = new Vector3(0.4f, 1, 1) },
            new BuildableActor { Character = hero },
            display,
            new SceneObject("Model", new Vector3(0, -0.5f, 0))
            {
                animator,
                new Handler(),
                new ReactsToActorCompletingLevel { AnimationTriggerToPlay = "Celebrate" },
                body,
            },
            LevelEffects.Puffs("Puffs"),
            ClockworkWorld.Sounding(HeroEffects.Celebration(), cheer, name: "Cheer"),
            ClockworkWorld.Scatter("Nuts", "Nut", [Color.White]),
            ClockworkWorld.Scatter("Crumbs", "Sprinkle", _sprinkleColours),
        };
        // Row refers to the effect by the name of its step, so each effect object is given that
        // name.
        foreach (var piece in pieces)
            actor.Add(ClockworkWorld.Sounding(Effect(piece), piece.Sound, name: piece.Step));
        // Only the icing's row points to the splat, and the icing comes in only with the whole
        // cake table, so looking for that table's first piece is enough.
        if (pieces.Contains(_cake[0]))
            body.Add(new SceneObject("Splat") { ClockworkWorld.Picture("products", "Splat", order: Order + 5) });
        return actor;
    }

    static SceneObject Part(Piece piece, BuildableActorDisplay display)
    {
        var picture = ClockworkWorld.Picture("products", piece.Sprite, order: Order + piece.Layer);
        // The train stands on rails.
        var part = new SceneObject(piece.Sprite, new Vector3(0, _toy.Contains(piece) ? 0.1f : 0, 0)) { picture };
        if (piece.Step == Icing)
        {
            // The renderer and the display must hold the same material: the display animates its
            // fill, and the icing on screen is drawn with it. It is made from the sprite, so the
            // picture has to exist first.
            var renderer = picture.Require<SpriteRenderer>();
            renderer.Material = display.AnimatedMaterial = LevelArt.FillMaterial(renderer.Sprite, fromTop: true);
        }
        // The flames are children of the candles, so they are enabled, dropped and scaled with
        // them.
        if (piece.Sprite == "Candles")
            foreach (var wick in _wicks)
                part.Add(new SceneObject("Flame", wick, scale: 1 / LevelArt.CellSize) { Flame() });
        return part;
    }

    static SwayingSprite Flame() =>
        new()
        {
            Sprite = ClockworkWorld.Sprite("products", "Flame"),
            SortingOrder = Order + 5,
            Period = 0.5f,
            Rock = 7,
            Swell = 0.1f,
        };

    /// <summary>
    /// Chooses what is seen as a piece lands: a stream for the icing, scattered sprinkles for the
    /// decoration and glints for the rest. Template adds the sound and the name.
    /// </summary>
    static SceneObject Effect(Piece piece) =>
        piece.Sprite switch
        {
            "Icing" => new SceneObject(active: false, at: new Vector3(0, 1.25f, 0))
            {
                new SpriteAnimationVFX { Length = 0.55f },
                ClockworkWorld.Picture("products", "Stream", order: Order),
            },
            "Decoration" => ClockworkWorld.Scatter("", "Sprinkle", _sprinkleColours),
            _ => HeroEffects.Glints("", seconds: 0.4f),
        };

    static ActorAnimationData Row(Piece piece)
    {
        var row = new ActorAnimationData(piece.Step, StepTicks)
        {
            ObjectToEnable = $"{Body}/{piece.Sprite}",
            ObjectToEnableDelay = DropTime,
            VFXName = piece.Step,
            VFXDelay = LandTime,
            FailVFXName = [_toy.Contains(piece) ? "Nuts" : "Crumbs"],
            FailVFXDelay = [DropTime],
        };
        // The icing doesn't fall but is filled in. Stream and fill both start at 0.2 seconds; the
        // stream has a length of 0.55 and the fill takes 0.6, so it is full at 0.8, before the
        // step's clip ends at 0.9. A failure shows the splat instead.
        return piece.Step != Icing
            ? row
            : row with
            {
                VFXDelay = DropTime,
                MaterialItemToAnimate = FillLevel.MATERIAL_ANIMATE_PROPERTY,
                MaterialItemValue = 1,
                MaterialItemAnimationTime = 0.6f,
                MaterialAnimateDelay = DropTime,
                ObjectToEnableOnFail = $"{Body}/Splat",
                ObjectToEnableDelayOnFail = DropTime,
            };
    }

    /// <summary>Creates an animator with one clip for each trigger of the display.</summary>
    static Animator CreateAnimator(Piece[] pieces)
    {
        var idle = Clip(
            BuildableActorDisplay.IdleTrigger,
            0.1f,
            new()
            {
                Y = [new(0, 0)],
                Rotation = [new(0, 0)],
                Stretch = [new(0, 1)],
            }
        );
        // The step clips move the pieces, so idle needs a track for each one too, to hold it at
        // height 0. Without it a piece could keep the height at which a step was cut short.
        foreach (var piece in pieces)
            idle.Tracks[piece.Sprite] = new ClipTrack { Y = [new(0, 0)] };
        List<AnimationClip> clips = [idle, FailClip(), CelebrateClip(), .. pieces.Select(StepClip)];
        return new Animator
        {
            Clips = clips,
            Graph = new AnimationGraph([.. clips.Select(static clip => new AnimationState(clip.Name))])
            {
                // Each clip's name serves as state and as trigger, so a trigger can start its clip
                // from whichever state is current. A clip added to the list above needs no further
                // wiring.
                AnyStateTransitions =
                [
                    .. clips.Select(static clip => new AnimationTransition(clip.Name, When: clip.Name, Blend: 0)),
                ],
            },
        };
    }

    static AnimationClip StepClip(Piece piece)
    {
        // The body keeps its shape until the piece lands at 0.5 seconds, then is squashed to 0.84,
        // springs up to 1.07 and settles at 1.
        var clip = Clip(
            piece.Step,
            0.9f,
            new()
            {
                Stretch =
                [
                    new(0, 1),
                    new(LandTime, 1, Ease.Linear),
                    new(0.58f, 0.84f),
                    new(0.74f, 1.07f),
                    new(0.9f, 1),
                ],
            }
        );
        // The piece waits at its full height until DropTime and then speeds up as it falls. For
        // the sponge, which falls 1.2 cells, the height halfway through, at 0.35 seconds, is 1.2 *
        // (1 - 0.25) = 0.9.
        clip.Tracks[piece.Sprite] = new ClipTrack
        {
            Y = [new(0, piece.Fall), new(DropTime, piece.Fall, Ease.Linear), new(LandTime, 0, Ease.InQuad)],
        };
        return clip with { Events = [new(0.05f, nameof(Handler.PlaySFX), Sounds.GrabberDown)] };
    }

    /// <summary>
    /// The product wobbles, swells and shrinks to 0.6 by VanishTime. The puff starts 0.15 seconds
    /// earlier, at 1.05, so that it already covers the product when ResetAfterFail is called. The
    /// last key restores the size for the next attempt.
    /// </summary>
    static AnimationClip FailClip() =>
        Clip(
            BuildableActorDisplay.FailTrigger,
            1.4f,
            new()
            {
                Rotation = [new(0, 0), new(0.2f, 10), new(0.42f, -12), new(0.64f, 13), new(0.86f, -9), new(1.1f, 0)],
                Stretch = [new(0, 1), new(0.9f, 1.1f), new(VanishTime, 0.6f), new(1.4f, 1)],
            }
        ) with
        {
            Events =
            [
                new(VanishTime - 0.15f, nameof(Handler.VFXAnimation), "Puffs"),
                new(VanishTime, nameof(Handler.PlaySFX), Sounds.Pop),
                new(VanishTime, nameof(Handler.ResetAfterFail)),
            ],
        };

    /// <summary>
    /// Two hops, the second lower, with a squash around each landing. The name must equal the
    /// trigger of ReactsToActorCompletingLevel in Template, and the event's argument must equal the
    /// name of the cheer effect there.
    /// </summary>
    static AnimationClip CelebrateClip() =>
        Clip(
            "Celebrate",
            1.4f,
            new()
            {
                Y =
                [
                    new(0, 0),
                    new(0.3f, 0.5f, Ease.OutQuad),
                    new(0.6f, 0, Ease.InQuad),
                    new(0.85f, 0.3f, Ease.OutQuad),
                    new(1.1f, 0, Ease.InQuad),
                ],
                Stretch =
                [
                    new(0, 0.9f),
                    new(0.2f, 1.1f),
                    new(0.6f, 0.88f),
                    new(0.8f, 1.06f),
                    new(1.15f, 0.9f),
                    new(1.4f, 1),
                ],
            }
        ) with
        {
            Events = [new(0.05f, nameof(Handler.VFXAnimation), "Cheer")],
        };

    /// <summary>
    /// The key of the track is the name of the object that holds the tray and the pieces, so these
    /// keys move the product as a whole.
    /// </summary>
    static AnimationClip Clip(string name, float length, ClipTrack body) =>
        new()
        {
            Name = name,
            Length = length,
            Tracks = { ["Body"] = body },
        };
}
