using System.Numerics;
using Zorvane.Core.Actors;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Templates for the three walking heroes, which differ only in looks and sounds.</summary>
public static class Heroes
{
    // The "jump" clip takes off after 1/7 s but the hero only after 1/2 s, so "ready" plays first.
    internal static readonly AnimationGraph Graph = new(
        new AnimationState("idle"),
        new AnimationState("walk", new AnimationTransition("idle", Unless: nameof(ActorState.Move)))
        {
            SpeedParameter = SideOnPlatformerCharacterDisplay.SpeedMultiplier,
        },
        new AnimationState("ready", new AnimationTransition("jump", AtEnd: true, Blend: 0.05f)),
        new AnimationState(
            "jump",
            new AnimationTransition(
                "land",
                Unless: SideOnPlatformerCharacterDisplay.InTheAir,
                AtEnd: true,
                Blend: 0.05f
            )
        ),
        new AnimationState("fall", new AnimationTransition("idle", Unless: nameof(ActorState.Fall))),
        new AnimationState("land", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("attack", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("dazed"),
        new AnimationState("sad"),
        new AnimationState("cheer")
    )
    {
        AnyStateTransitions =
        [
            new AnimationTransition("idle", When: nameof(ActorState.Idle)),
            new AnimationTransition("ready", When: nameof(ActorState.Jump)),
            new AnimationTransition("dazed", When: nameof(ActorState.Impact), Blend: 0.05f),
            new AnimationTransition("sad", When: AbstractCharacterDisplay.Disappointed, Blend: 0.2f),
            new AnimationTransition("attack", When: nameof(ActorState.Attack), Blend: 0.05f),
            new AnimationTransition("land", When: nameof(ActorState.Land), Blend: 0.05f),
            new AnimationTransition("cheer", When: nameof(ActorState.Celebrate)),
            new AnimationTransition("fall", When: nameof(ActorState.Fall)),
            new AnimationTransition("walk", When: nameof(ActorState.Move)),
        ],
    };

    /// <summary>
    /// Template for a hero: one cell high and half a cell wide, with its feet at the bottom of the cell.
    /// </summary>
    /// <param name="display">A variant of the usual display, or null.</param>
    /// <param name="model">A variant of the usual model, whose animator plays <see cref="Graph"/>, or null.</param>
    public static SceneObject Template(
        Hero hero,
        SideOnPlatformerCharacterDisplay? display = null,
        SceneObject? model = null
    )
    {
        display ??= new SideOnPlatformerCharacterDisplay();
        display.Config = (World.Current.Resource<ActorConfiguration>("Actors/hero") ?? new()) with
        {
            SFXData = Sounds(hero),
        };
        model ??= Model(hero, Graph, feet: -0.5f);
        model.Add(
            new SceneObject("Shadow")
            {
                new SpriteRenderer { Sprite = LevelArt.Sprite("Shadow"), SortingOrder = LevelArt.ItemOrder + 1 },
                new SpriteShadow { FadeOutDistance = 2 * LevelArt.CellSize },
            }
        );
        var actor = new SceneObject
        {
            new BoxCollider { Size = new Vector3(0.5f, 1, 1), IsTrigger = true },
            new CharacterActor { Character = hero },
            display,
            model,
        };
        display.ImpactVFX = HeroEffects.Attach(actor, HeroEffects.Impact());
        display.AttackVFX = HeroEffects.Attach(actor, HeroEffects.Attack());
        display.PowerupVFX = HeroEffects.Attach(actor, HeroEffects.Glints("Powerup", seconds: 1.1f));
        display.ResizeVFX = HeroEffects.Attach(actor, HeroEffects.Glints("Resize", seconds: 0.5f));
        display.TeleportInVFX = HeroEffects.Attach(actor, HeroEffects.Teleport("TeleportIn"));
        display.TeleportOutVFX = HeroEffects.Attach(actor, HeroEffects.Teleport("TeleportOut"));
        display.CelebrationVFX = HeroEffects.Attach(actor, HeroEffects.Celebration());
        return actor;
    }

    /// <summary>Creates the animated figure of a hero on foot.</summary>
    /// <param name="feet">Height of the feet, in cells from the actor's centre.</param>
    public static SceneObject Model(Hero hero, AnimationGraph graph, float feet)
    {
        var dust = HeroEffects.Dust();
        return new SceneObject("Model", at: new Vector3(0, feet, 0), scale: 1 / LevelArt.CellSize)
        {
            HeroArt.CreateCharacter(ArtName(hero)),
            HeroArt.CreateAnimator(graph),
            new HeroDust { Dust = dust },
            new SceneObject("Dust", at: new Vector3(0, 3, 0)) { dust },
        };
    }

    public static ActorSFXConfiguration Sounds(Hero hero) =>
        World.Current.Resource<ActorSFXConfiguration>("Actors/" + ArtName(hero)) ?? new();

    public static string ArtName(Hero hero) => hero.ToString().ToLowerInvariant();
}
