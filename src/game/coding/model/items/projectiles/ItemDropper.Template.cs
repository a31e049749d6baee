/*
 * Builds a rack whose hanging parcels are only pictures: for each drop, ItemDropper hides one and
 * releases a copy of the CollectablePresent template. It also sets the triggers that move the
 * animator through _graph, whose clips move the rack together with the parcels and lamps attached
 * to it. The template has to be registered before Presents runs, or Presents throws.
 */
using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class ItemDropper
{
    /// <summary>Scale of the presents while they hang on the rack.</summary>
    const float HangingSize = 0.36f;

    /// <summary>
    /// Row count - 1 holds one offset per present, so two presents hang at -0.32 and 0.32. A count
    /// outside 1 to 3 throws.
    /// </summary>
    static readonly float[][] _hookOffsets =
    [
        [0],
        [-0.32f, 0.32f],
        [-0.32f, 0, 0.32f],
    ];

    /// <summary>Template for a hovering rack with one to three presents.</summary>
    internal static SceneObject Presents(int count)
    {
        var present =
            World.Current.Templates.Find(GridManager.SharedBundle, nameof(CollectablePresent))
            ?? throw new InvalidOperationException($"The template {nameof(CollectablePresent)} is not registered.");
        // Repeating one template component works because CreateItem copies it for each drop.
        var dropper = new ItemDropper
        {
            ItemsToDrop = [.. Enumerable.Repeat<Bullet>(present.Require<CollectablePresent>(), count)],
            AnimatorTriggerToPlayOneTickBeforeDropping = "Ready",
            AnimatorTriggerToPlay = "Drop",
            BaseSFX = { Sounds.swoosh },
        };
        var rack = new SceneObject("rack")
        {
            RotateConstantOnAxis.Rotor(new Vector3(0, 0.59f, 0), LevelArt.ItemOrder + 2),
            LevelArt.SpriteObject("picture", "Rack", order: LevelArt.ItemOrder + 1),
        };
        // ItemDropper hides the parcel at the dropped item's index, so the leftmost goes first.
        foreach (var hook in _hookOffsets[count - 1])
        {
            var parcel = LevelArt.SpriteObject("parcel", "Parcel", new Vector3(hook, -0.5f, 0), LevelArt.ItemOrder);
            parcel.LocalScale *= HangingSize;
            parcel.Add(new TimeRewinder());
            rack.Add(parcel);
            dropper.ItemsToDisableWhenDropping.Add(parcel);
        }
        return new SceneObject
        {
            dropper,
            CountdownLamps.AddTo(rack),
            new Animator { Graph = _graph, Clips = [.. _clips] },
            rack,
        };
    }

    /// <summary>
    /// Ready and Drop return to Hover when they end. The any-state transitions let a trigger cut in
    /// earlier, as when ItemDropper.Reset sends the rack back to Hover in the middle of a drop.
    /// </summary>
    static readonly AnimationGraph _graph = new(
        new AnimationState("Hover"),
        new AnimationState("Ready", new AnimationTransition("Hover", AtEnd: true)),
        new AnimationState("Drop", new AnimationTransition("Hover", AtEnd: true))
    )
    {
        AnyStateTransitions =
        [
            new AnimationTransition("Hover", When: IdleTrigger),
            new AnimationTransition("Ready", When: "Ready", Blend: 0),
            new AnimationTransition("Drop", When: "Drop", Blend: 0.05f),
        ],
    };

    /// <summary>
    /// Names must match the states in _graph. Ready and Drop end at 0, so neither leaves the rack
    /// tilted or raised.
    /// </summary>
    static readonly AnimationClip[] _clips =
    [
        new()
        {
            Name = "Hover",
            Length = 2.4f,
            Loop = true,
            Tracks = { ["rack"] = new ClipTrack { Y = [new(0, 0.02f), new(1.2f, -0.02f)] } },
        },
        new()
        {
            Name = "Ready",
            Length = 0.5f,
            Tracks =
            {
                ["rack"] = new ClipTrack
                {
                    Rotation = [new(0, 0), new(0.08f, 4), new(0.18f, -4), new(0.28f, 4), new(0.38f, -3), new(0.5f, 0)],
                },
            },
        },
        // The rack bounces up as it releases a present.
        new()
        {
            Name = "Drop",
            Length = 0.5f,
            Tracks = { ["rack"] = new ClipTrack { Y = [new(0, 0), new(0.15f, 0.09f), new(0.5f, 0)] } },
        },
    ];
}
