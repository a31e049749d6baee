using System.Numerics;
using Zorvane.Core.Actors;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>Templates for the three walking heroes, which differ only in looks and sounds.</summary>
static class Heroes
{
    // The "jump" clip takes off after 1/7 s but the hero only after 1/2 s, so "ready" plays first.
    static readonly AnimationGraph _graph = new(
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
            new AnimationTransition("sad", When: SideOnPlatformerCharacterDisplay.Disappointed, Blend: 0.2f),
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
    public static SceneObject Template(Hero hero)
    {
        var name = hero.ToString().ToLowerInvariant();
        var display = new SideOnPlatformerCharacterDisplay { Config = Configuration(name) };
        var actor = new SceneObject
        {
            new BoxCollider { Size = new Vector3(0.5f, 1, 1), IsTrigger = true },
            new CharacterActor { Character = hero },
            display,
            Model(name),
        };
        display.ImpactVFX = AttachEffect(HeroEffects.Impact());
        display.AttackVFX = AttachEffect(HeroEffects.Attack());
        display.PowerupVFX = AttachEffect(HeroEffects.Glints("Powerup", seconds: 1.1f));
        display.ResizeVFX = AttachEffect(HeroEffects.Glints("Resize", seconds: 0.5f));
        display.TeleportInVFX = AttachEffect(HeroEffects.Teleport("TeleportIn"));
        display.TeleportOutVFX = AttachEffect(HeroEffects.Teleport("TeleportOut"));
        display.CelebrationVFX = AttachEffect(HeroEffects.Celebration());
        return actor;

        BaseVFX? AttachEffect(SceneObject effect)
        {
            actor.Add(effect);
            return effect.Get<BaseVFX>();
        }
    }

    static SceneObject Model(string hero)
    {
        var dust = HeroEffects.Dust();
        return new SceneObject("Model", at: new Vector3(0, -0.5f, 0), scale: 1 / LevelArt.CellSize)
        {
            HeroArt.CreateCharacter(hero),
            HeroArt.CreateAnimator(_graph),
            new HeroDust { Dust = dust },
            new SceneObject("Dust", at: new Vector3(0, 3, 0)) { dust },
            new SceneObject("Shadow")
            {
                new SpriteRenderer { Sprite = LevelArt.Sprite("Shadow"), SortingOrder = LevelArt.ItemOrder + 1 },
                new SpriteShadow { FadeOutDistance = 2 * LevelArt.CellSize },
            },
        };
    }

    /// <summary>Loads the timings that all heroes share and combines them with this hero's sounds.</summary>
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
