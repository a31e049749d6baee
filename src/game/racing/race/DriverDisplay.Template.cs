/*
 * Builds the driver templates that the race copies into its window. Register adds a factory for
 * each driver, and Template puts the character, its two animators and a DriverDisplay into one
 * object. The display's trigger names must match those in the animation graph, and its face names
 * must match clips in the face library.
 */
using System.Numerics;

namespace Zorvane.Racing;

partial class DriverDisplay
{
    const string Beam = nameof(Beam);

    // The driving clips move the body and the mouth, and leave the eyes to the face animator.
    static readonly AnimationGraph _graph = new(
        new AnimationState(IdleInGame, new AnimationTransition("cheer", When: Celebrating)) { Clip = "drive" },
        Reaction("drive-cheer"),
        Reaction("drive-wiggle"),
        Reaction("drive-ouch"),
        new AnimationState("cheer")
    )
    {
        // These start from any state, so a new hit or cheer can cut off a reaction that is still
        // playing. The short blend lets the wince show almost at once.
        AnyStateTransitions =
        [
            new AnimationTransition("drive-cheer", When: "Cheer"),
            new AnimationTransition("drive-wiggle", When: "Wiggle"),
            new AnimationTransition("drive-ouch", When: "Ouch", Blend: 0.04f),
        ],
    };

    static readonly FaceAnimationLibrary _faces = new([
        .. FaceAnimationLibrary.Cast.Clips,
        new FaceAnimationClip(Beam, [new(FaceEyes.Shut, 22), new(FaceEyes.Open)], [new(FaceMouth.Open)]),
    ]);

    /// <summary>
    /// A reaction plays to its end and falls back to the idle state. Only from there does
    /// Celebrating lead on to "cheer", which has no transition of its own back.
    /// </summary>
    static AnimationState Reaction(string clip) => new(clip, new AnimationTransition(IdleInGame, AtEnd: true));

    internal static void Register(Templates templates)
    {
        templates.Add("racing_driver_rennic", "RacingRennic", () => Template("rennic", new(-2, -31), cushion: 5));
        templates.Add("racing_driver_tavish", "RacingTavish", () => Template("tavish", new(-4, -38), cushion: 0));
        templates.Add("racing_driver_sorvel", "RacingSorvel", () => Template("sorvel", new(-3, -36), cushion: 8));
    }

    static SceneObject Template(string hero, Vector2 offset, float cushion)
    {
        var character = HeroArt.CreateCharacter(hero);
        // React draws one index and uses it in both lists of a pair, so they need equal lengths
        // and matching order: index 1 plays "Wiggle" with the Beam face.
        var display = new DriverDisplay
        {
            SuccessTriggers = ["Cheer", "Wiggle"],
            SuccessFaceAnimations = [FaceAnimationLibrary.Idle, Beam],
            FailTriggers = ["Ouch"],
            FailFaceAnimations = [FaceAnimationLibrary.Ouch],
            DrivingCameraOffset = new Vector3(offset, 0),
            CushionHeight = cushion,
            _animator = HeroArt.CreateAnimator(_graph),
            _faceAnimator = new CharacterFaceAnimator { Character = character, AnimationLibrary = _faces },
        };
        return new SceneObject { character, display._animator, display._faceAnimator, display };
    }
}
