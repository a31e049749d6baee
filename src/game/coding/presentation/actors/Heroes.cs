using System.Numerics;
using Zorvane.Core.Actors;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>The walking heroes of the levels: three bodies that do the same.</summary>
static class Heroes
{
    // The clip of a jump leaves the ground after a seventh of a second, the hero only after half of one.
    static readonly AnimationGraph _graph = new(
        new AnimationState("idle"),
        new AnimationState("walk", new AnimationChange("idle", Unless: nameof(ActorState.Move)))
        {
            Pace = SideOnPlatformerCharacterDisplay.SpeedMultiplier,
        },
        new AnimationState("ready", new AnimationChange("jump", AtEnd: true, Blend: 0.05f)),
        new AnimationState("jump", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("fall", new AnimationChange("idle", Unless: nameof(ActorState.Fall))),
        new AnimationState("land", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("attack", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("dazed"),
        new AnimationState("cheer")
    )
    {
        Always =
        [
            new AnimationChange("idle", When: nameof(ActorState.Idle)),
            new AnimationChange("ready", When: nameof(ActorState.Jump)),
            new AnimationChange("dazed", When: nameof(ActorState.Impact), Blend: 0.05f),
            new AnimationChange("attack", When: nameof(ActorState.Attack), Blend: 0.05f),
            new AnimationChange("land", When: nameof(ActorState.Land), Blend: 0.05f),
            new AnimationChange("cheer", When: nameof(ActorState.Celebrate)),
            new AnimationChange("fall", When: nameof(ActorState.Fall)),
            new AnimationChange("walk", When: nameof(ActorState.Move)),
        ],
    };

    /// <summary>One cell high, with the feet on the cell's bottom, but only half a cell wide.</summary>
    public static SceneObject Template(Hero hero)
    {
        var name = hero.ToString().ToLowerInvariant();
        return new SceneObject
        {
            new BoxCollider { Size = new Vector3(0.5f, 1, 1), IsTrigger = true },
            new CharacterActor { Character = hero },
            new SideOnPlatformerCharacterDisplay { Config = Configuration(name) },
            new SceneObject("Model", at: new Vector3(0, -0.5f, 0), scale: 1 / LevelArt.Cell)
            {
                HeroArt.Body(name),
                HeroArt.Motions(_graph),
            },
        };
    }

    /// <summary>They all take the same time, but don't sound the same.</summary>
    static ActorConfiguration Configuration(string hero)
    {
        var shared = World.Current.Resource<ActorConfiguration>("Actors/hero") ?? new ActorConfiguration();
        return World.Current.Resource<ActorSFXConfiguration>("Actors/" + hero) is { } sounds
            ? shared with
            {
                SFXData = sounds,
            }
            : shared;
    }
}
