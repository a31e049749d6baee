using System.Numerics;
using Zorvane.Core.Actors;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Builds the templates of actors that move from row to row without gravity.</summary>
public static class VehicleActors
{
    /// <summary>
    /// The states of a hero on foot. Each move triggers one cycle of "trot"; the flag of the same name keeps it going.
    /// </summary>
    static readonly AnimationGraph _walker = Graph(
        new AnimationState("trot", new AnimationTransition("idle", Unless: nameof(ActorState.Move), AtEnd: true))
    );

    /// <summary>The states of a hero who sits in a vehicle, and braces for each change of row.</summary>
    public static readonly AnimationGraph Rider = Graph(
        new AnimationState("land", new AnimationTransition("idle", Unless: nameof(ActorState.Move), AtEnd: true))
    );

    static AnimationGraph Graph(AnimationState move) =>
        new(
            new AnimationState("idle", new AnimationTransition(move.Name, When: nameof(ActorState.Move), Blend: 0.05f)),
            move with
            {
                Transitions =
                [
                    new AnimationTransition(move.Name, When: nameof(ActorState.Move), Blend: 0),
                    .. move.Transitions,
                ],
            },
            new AnimationState(
                "attack",
                new AnimationTransition(move.Name, When: nameof(ActorState.Move)),
                new AnimationTransition("idle", AtEnd: true)
            ),
            new AnimationState("dazed"),
            new AnimationState("sad"),
            new AnimationState("cheer", new AnimationTransition(move.Name, When: nameof(ActorState.Move)))
        )
        {
            AnyStateTransitions =
            [
                new AnimationTransition("idle", When: nameof(ActorState.Idle)),
                new AnimationTransition("dazed", When: nameof(ActorState.Impact), Blend: 0.05f),
                new AnimationTransition("sad", When: AbstractCharacterDisplay.Disappointed, Blend: 0.2f),
                new AnimationTransition("attack", When: nameof(ActorState.Attack), Blend: 0.05f),
                new AnimationTransition("cheer", When: nameof(ActorState.Celebrate)),
            ],
        };

    /// <summary>
    /// Creates the collider of an obstacle. It is smaller than its cell and fits the actors' collider and easing, so
    /// that a change of row only ever meets what is in the cell where it ends.
    /// </summary>
    public static BoxCollider ObstacleCollider() =>
        new() { Center = new Vector3(-0.09f, 0, 0), Size = new Vector3(0.58f, 0.5f, 1) };

    /// <summary>Template for a hero on foot, with a maze or top-down display.</summary>
    /// <param name="feet">Height of the hero's feet, in cells from the centre of its cell.</param>
    public static SceneObject Walker(Hero hero, AbstractWalkerDisplay display, float feet)
    {
        var model = Heroes.Model(hero, _walker, feet);
        model.Add(new RowDepth());
        model.Add(
            new SceneObject("Shadow")
            {
                new SpriteRenderer { Sprite = LevelArt.Sprite("Shadow"), SortingOrder = LevelArt.ItemOrder + 1 },
            }
        );
        return Template(hero, display, Heroes.Sounds(hero), model);
    }

    /// <summary>Template for any such actor, with the timings of "Actors/vehicle" and the usual effects.</summary>
    /// <param name="model">The child that has the animator; null for the hidden display.</param>
    public static SceneObject Template(
        Hero hero,
        AbstractVehicleActorDisplay display,
        ActorSFXConfiguration sounds,
        SceneObject? model
    )
    {
        display.Config = World.Current.Resource<ActorConfiguration>("Actors/vehicle")! with { SFXData = sounds };
        var actor = new SceneObject
        {
            new BoxCollider
            {
                Center = new Vector3(0.17f, 0, 0),
                Size = new Vector3(0.46f, 0.16f, 1),
                IsTrigger = true,
            },
            new VehicleActor { Character = hero, CanMoveBackWhenHittingObjectsAboveOrBelow = true },
            display,
        };
        if (model is null)
            return actor;
        actor.Add(model);
        actor.Add(new CloneLook { Model = model });
        display.ImpactVFX = HeroEffects.Attach(actor, HeroEffects.Impact());
        display.AttackVFX = HeroEffects.Attach(actor, HeroEffects.Attack());
        display.TeleportInVFX = HeroEffects.Attach(actor, HeroEffects.Teleport("TeleportIn"));
        display.TeleportOutVFX = HeroEffects.Attach(actor, HeroEffects.Teleport("TeleportOut"));
        display.CloneVFX = HeroEffects.Attach(actor, HeroEffects.Clone());
        display.CelebrationVFX = HeroEffects.Attach(actor, HeroEffects.Celebration());
        return actor;
    }
}
