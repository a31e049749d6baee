/*
 * Builds the magnet block: a solid body with an animator, a wave effect and a rail line. Magnetic
 * drives these parts as it moves, firing Push or Pull on the animator and tweening the waves' clip
 * value. The animator's graph plays the matching clip once and returns to Rest.
 */
namespace Zorvane.Core.Items;

partial class Magnetic
{
    /// <summary>
    /// This text and the one below each serve as state name, trigger and clip name, so all three
    /// uses must stay equal.
    /// </summary>
    const string Push = "Push";
    const string Pull = "Pull";

    /// <summary>The block stretches as it sets off, and squashes as it comes back.</summary>
    static readonly AnimationGraph _graph = new(
        new AnimationState("Rest"),
        new AnimationState(Push, new AnimationTransition("Rest", AtEnd: true)),
        new AnimationState(Pull, new AnimationTransition("Rest", AtEnd: true))
    )
    {
        // These start from any state, so a new move can cut off a stretch that is still playing.
        AnyStateTransitions =
        [
            new AnimationTransition(Push, When: Push, Blend: 0),
            new AnimationTransition(Pull, When: Pull, Blend: 0),
        ],
    };

    /// <summary>
    /// With amount 0.12 the stretch goes 1, 1.12, 0.94, 1; with -0.12 it goes 1, 0.88, 1.06, 1. The
    /// track key must match the "block" child's name.
    /// </summary>
    static AnimationClip Stretch(string name, float amount) =>
        new()
        {
            Name = name,
            Length = 0.4f,
            Tracks =
            {
                ["block"] = new ClipTrack
                {
                    Stretch = [new(0, 1), new(0.1f, 1 + amount), new(0.24f, 1 - amount / 2), new(0.4f, 1)],
                },
            },
        };

    internal static SceneObject Template()
    {
        var waves = LevelArt.SpriteObject(
            "waves",
            "MagnetWaves",
            order: LevelArt.ItemOrder - 1,
            material: new Material { Shader = LevelArt.Shader("clip") }
        );
        // Has no points here, because Magnetic.OnCreated sets them to the start and target
        // positions.
        var rail = new LineRenderer
        {
            Width = 14,
            Color = Color.Hex("#2B1E4A").WithAlpha(0.3f),
            SortingOrder = LevelArt.ItemOrder - 2,
        };
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang3 } },
            new Magnetic
            {
                MagneticEffectTarget = waves,
                Rail = rail,
                PlayAnimationOnMoveUp = Push,
                PlayAnimationOnMoveBack = Pull,
                BaseSFX = { Sounds.SndMagnet1 },
            },
            new Animator { Graph = _graph, Clips = [Stretch(Push, 0.12f), Stretch(Pull, -0.12f)] },
            new Actors.TimeRewinder(),
            LevelArt.SpriteObject("block", "MagnetBlock", order: LevelArt.ItemOrder),
            waves,
            new SceneObject("rail") { rail },
        };
    }
}
