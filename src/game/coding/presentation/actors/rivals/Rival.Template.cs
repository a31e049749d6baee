/*
 * Builds a rival's scene object and the animation graph that its triggers drive. Template puts one
 * figure and one animator under the "Model" child and gives the same two to the Rival component,
 * which fires triggers on them as runs fail, succeed or replay.
 */
using Zorvane.Core.Items;

namespace Zorvane;

partial class Rival
{
    const string IdleState = "idle";

    /// <summary>
    /// Preening starts only from idle. "sulk" has no exit of its own, so it lasts until an
    /// any-state trigger, such as the Idle that HandleReplay sends.
    /// </summary>
    static readonly AnimationGraph _graph = new(
        new AnimationState(IdleState, new AnimationTransition("preen", When: Preen)),
        new AnimationState("preen", new AnimationTransition(IdleState, AtEnd: true)),
        new AnimationState("gloat", new AnimationTransition(IdleState, AtEnd: true)),
        new AnimationState("sulk")
    )
    {
        AnyStateTransitions =
        [
            new AnimationTransition(IdleState, When: Idle),
            new AnimationTransition("gloat", When: Gloat),
            new AnimationTransition("sulk", When: Sulk),
        ],
    };

    /// <summary>Template for a rival that faces left, about one cell high, with its feet at the origin.</summary>
    internal static SceneObject Template(string name)
    {
        // Only the art name is lower-cased; RivalName keeps its capital for sound names like
        // "FilchaGloat".
        var figure = HeroArt.CreateCharacter(name.ToLowerInvariant());
        (figure.FacesLeft, figure.SortingOrder) = (true, LevelArt.GroundOrder + 1);
        var animator = HeroArt.CreateAnimator(_graph);
        return new SceneObject
        {
            new Enemy(),
            new Rival
            {
                RivalName = name,
                Figure = figure,
                Animator = animator,
            },
            new PlayAnimationOnIdle { AnimationTriggerToPlay = Preen },
            LevelArt.SpriteObject("Shadow", "Shadow", order: LevelArt.GroundOrder),
            new SceneObject("Model", scale: 1 / LevelArt.CellSize) { figure, animator },
        };
    }
}
