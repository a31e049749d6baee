/*
 * Puts a hero beside the puzzle as a decoration that reacts to the run. Template builds the object
 * and hands its figure and animator to the component; OnStarted then subscribes to the engine's
 * events, and each handler plays one clip. OnLate reads the animator's state and turns the figure
 * towards the first actor only while that state is idle, so a sad or cheering hero isn't turned.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>A hero who watches a level in which machines do the work, and shares its failures and successes.</summary>
public sealed class Onlooker : Component
{
    const string Idle = "idle";
    const string Sad = "sad";
    const string Cheer = "cheer";

    static readonly AnimationGraph _graph = new(new(Idle), new(Sad), new(Cheer));

    public Character Figure = null!;
    public Animator Animator = null!;

    GameEngine? _engine;

    /// <summary>Template for the decoration, with the hero's feet at the origin.</summary>
    public static SceneObject Template(Hero hero)
    {
        var (figure, animator) = (HeroArt.CreateCharacter(Heroes.ArtName(hero)), HeroArt.CreateAnimator(_graph));
        return new SceneObject
        {
            new GameItem(),
            new Onlooker { Figure = figure, Animator = animator },
            new SceneObject("Model", Vector3.Zero, scale: 1 / LevelArt.CellSize) { figure, animator },
        };
    }

    protected override void OnStarted()
    {
        // A hero at X = 3 faces left and one at X = -3 doesn't, so both start out looking inwards.
        Figure.FacesLeft = Object.Position.X > 0;
        _engine = World.Find<GameEngine>();
        _engine?.EventLevelFailed.Add(HandleFailure);
        _engine?.GameCelebrate.Add(HandleSuccess);
        _engine?.LevelStopped.Add(HandleReset);
        _engine?.EventRewindOnComplete.Add(HandleReset);
    }

    void HandleFailure() => Animator.Play(Sad, blend: 0.2f);

    void HandleSuccess() => Animator.Play(Cheer, blend: 0.1f);

    /// <summary>
    /// Watching resumes only through this, because OnLate does nothing until the state is idle
    /// again.
    /// </summary>
    void HandleReset() => Animator.Play(Idle, blend: 0.2f);

    protected override void OnLate()
    {
        if (Animator.State == Idle && _engine.OrNull()?.Actors is [var actor, ..] && actor.Exists())
            Figure.LookAt(actor.Object.Position);
    }
}
