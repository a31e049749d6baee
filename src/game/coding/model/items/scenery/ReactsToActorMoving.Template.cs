using System.Numerics;

namespace Zorvane.Core.Items;

partial class ReactsToActorMoving
{
    /// <summary>
    /// Template for flowers that nod while the hero walks, blush when a run fails, and hop when it succeeds.
    /// </summary>
    internal static SceneObject Daisies()
    {
        var animator = new Animator { Graph = _graph, Clips = [.. _clips] };
        var flowers = new SceneObject("flowers") { animator };
        var blushing = new ReactsToActorFailing
        {
            ErrorColor = Color.Hex("#FFA596"),
            ErrorAnimTime = 0.2f,
            ErrorAnimLoops = 5,
        };
        foreach (var (name, x, size) in _flowers)
        {
            var picture = LevelArt.SpriteObject("picture", "Flower", new Vector3(0, 0.5f, 0), LevelArt.ItemOrder - 1);
            blushing.TargetSprites.Add(picture.Require<SpriteRenderer>());
            flowers.Add(new SceneObject(name, at: new Vector3(x, -0.5f, 0), scale: size) { picture });
        }
        return new SceneObject
        {
            new ReactsToActorMoving { AnimationsToPlayOnTrigger = [animator] },
            new ReactsToActorCompletingLevel { AnimationTriggerToPlay = "Hop" },
            blushing,
            flowers,
        };
    }

    static readonly (string Name, float X, float Size)[] _flowers =
    [
        ("left", -0.27f, 0.9f),
        ("middle", 0.02f, 1.15f),
        ("right", 0.28f, 0.8f),
    ];

    static readonly AnimationGraph _graph = new(
        new AnimationState("Stand"),
        new AnimationState("Nod"),
        new AnimationState("Hop")
    )
    {
        AnyStateTransitions =
        [
            new AnimationTransition("Stand", When: ResetTrigger, Blend: 0.3f),
            new AnimationTransition("Stand", When: "Idle", Blend: 0.3f),
            new AnimationTransition("Nod", When: MoveTrigger, Blend: 0.2f),
            new AnimationTransition("Hop", When: "Hop"),
        ],
    };

    static readonly AnimationClip[] _clips =
    [
        Clip("Stand", 3, static (track, delay) => track with { Rotation = Swing(3, 3, delay) }),
        Clip("Nod", 0.5f, static (track, delay) => track with { Rotation = Swing(0.5f, 13, delay) }),
        Clip(
            "Hop",
            0.6f,
            static (track, delay) =>
                track with
                {
                    Y = [new(delay, 0), new(delay + 0.15f, 0.22f), new(delay + 0.3f, 0)],
                    Rotation = Swing(0.6f, 10, delay),
                }
        ),
    ];

    /// <summary>
    /// Creates a looping clip in which each flower repeats the previous flower's motion with a short delay.
    /// </summary>
    static AnimationClip Clip(string name, float length, Func<ClipTrack, float, ClipTrack> move) =>
        new()
        {
            Name = name,
            Length = length,
            Loop = true,
            Tracks = _flowers
                .Select((flower, i) => (flower.Name, Track: move(new ClipTrack(), length * 0.12f * i)))
                .ToDictionary(static each => each.Name, static each => each.Track),
        };

    static ClipKey[] Swing(float length, float angle, float delay) =>
        [new(delay, -angle), new(delay + length / 2, angle)];
}
