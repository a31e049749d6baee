/*
 * Builds a meadow with tiled earth and a row of heroes, and holds the behaviour that brings them
 * to life. Template assembles a hero from its parts; Build places it, gives it a note and a first
 * reaction. After that ShowcaseHero is in charge: taps fire triggers in the shared animation
 * graph, while a routine moves the object up and down for jumps. The two must stay in step,
 * because the graph leaves its jump state for landing when the routine fires Land. CoversView
 * separately fits the backdrop to the window.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Shows three animated heroes on a meadow, who look at the pointer and react to taps.</summary>
static class HeroesScene
{
    /// <summary>
    /// Height of the heroes' feet and of the top edge of the earth.
    /// </summary>
    const float Ground = -70;

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#74CEF8");
        yield return new SceneObject("Behind", at: new Vector3(0, 0, 500))
        {
            new SpriteRenderer { Sprite = Sprite.FromTexture(art.Texture("meadow"), 3), SortingOrder = -10 },
            new CoversView(),
        };
        // The tiles are 54 wide and high, so the first row is centred 27 below Ground to make its
        // top edge meet the feet. Higher rows get a higher sorting order and are drawn over lower
        // ones.
        for (var row = 0; row < 5; row++)
        for (var column = -12; column <= 12; column++)
            yield return new SceneObject("Earth", at: new Vector3(column * 54, Ground - 27 - row * 54, 10))
            {
                new SpriteRenderer { Sprite = art[Earth(column, row)], SortingOrder = -1 - row },
            };
        for (var i = 0; i < HeroArt.Names.Length; i++)
        {
            var hero = Template(art, HeroArt.Names[i]);
            hero.LocalPosition = new Vector3(i * 150 - 150, Ground, 0);
            // Starts each hero at a different reaction: the first taps give Jump, Cheer and
            // Attack.
            hero.Require<ShowcaseHero>().Taps = i;
            // A new variable per round gives each closure its own value, here 0, 4 and 8.
            // Capturing i would make all heroes play the note for its final value.
            var semitones = i * 4;
            hero.Require<Tappable>().Tapped.Add(() => art.PlayNote(semitones));
            yield return hero;
        }
    }

    /// <summary>
    /// Varies every third tile. In the lower rows the pattern shifts by one column per row, so the
    /// variants form diagonals: row 1 has them at columns -1, 2 and 5, row 2 at -2, 1 and 4.
    /// </summary>
    static string Earth(int column, int row) =>
        row == 0
            ? column % 3 == 0
                ? "grass-top-2"
                : "grass-top"
            : (column + row) % 3 == 0
                ? "grass-inner-2"
                : "grass-inner";

    /// <summary>
    /// ShowcaseHero looks up Shadow, Stars and Dust by these names. The heroes share one graph.
    /// </summary>
    public static SceneObject Template(ShowcaseArt art, string name) =>
        new(name, scale: 1.6f)
        {
            HeroArt.CreateCharacter(name),
            HeroArt.CreateAnimator(_graph),
            new BoxCollider { Center = new Vector3(0, 32, 0), Size = new Vector3(60, 70, 1) },
            new Tappable(),
            new ShowcaseHero(),
            new SceneObject("Shadow", at: new Vector3(0, 0, 1)) { new SpriteRenderer { Sprite = art["shadow"] } },
            Effect("Stars", new Vector3(0, 40, -1), ParticlePresets.StarBurst, art["star"]),
            Effect("Dust", new Vector3(0, 2, 1), ParticlePresets.LandingDust, art["cloud"]),
        };

    static SceneObject Effect(string name, Vector3 at, ParticleEffect effect, Sprite sprite) =>
        new(name, at)
        {
            new ParticleEmitter
            {
                Effect = effect,
                Sprites = [sprite],
                PlayOnEnable = false,
            },
        };

    /// <summary>
    /// Most reactions return to idle when their clip ends. The jump state has no such exit and
    /// holds until Land is triggered, since the length of a jump depends on further taps.
    /// </summary>
    static readonly AnimationGraph _graph = new(
        new AnimationState("idle"),
        new AnimationState("jump", new AnimationTransition("land", When: "Land", Blend: 0.05f)),
        new AnimationState("land", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("cheer", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("attack", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("dazed", new AnimationTransition("idle", AtEnd: true)),
        new AnimationState("wave", new AnimationTransition("idle", AtEnd: true))
    )
    {
        // These apply in whatever state the hero is, so a tap can break off a running reaction.
        AnyStateTransitions =
        [
            new AnimationTransition("jump", When: "Jump", Blend: 0.05f),
            new AnimationTransition("cheer", When: "Cheer"),
            new AnimationTransition("attack", When: "Attack", Blend: 0.05f),
            new AnimationTransition("dazed", When: "Dazed"),
            new AnimationTransition("wave", When: "Wave"),
        ],
    };
}

/// <summary>
/// A hero that looks at the pointer and plays the next animation at each tap. A tap in mid-air makes it jump again, and
/// it waves when it hasn't been tapped for a while.
/// </summary>
sealed class ShowcaseHero : Component
{
    const float JumpHeight = 70;
    const float MaxHeight = 130;
    /// <summary>
    /// Time to fall from JumpHeight; Jump stretches it for higher falls.
    /// </summary>
    const float FallSeconds = 0.25f;

    static readonly string[] _reactions = ["Jump", "Cheer", "Attack", "Dazed"];

    float _ground;

    /// <summary>
    /// Index of the next reaction, before wrapping. A tap during a jump doesn't advance it.
    /// </summary>
    public int Taps { get; set; }

    float Height => Object.LocalPosition.Y - _ground;

    protected override void OnCreated()
    {
        // Taken once as the resting height, so the hero must stand in its final place before it is
        // created.
        _ground = Object.LocalPosition.Y;
        // Starts the animation up to 2 seconds in, so that the heroes don't move in unison.
        Object.Require<Animator>().Advance(World.Random.NextDouble() * 2);
        Object.Require<Tappable>().Tapped.Add(React);
        WaveLater();
    }

    protected override void OnFrame()
    {
        Object.Require<Character>().LookAt(ShowcaseScenes.PointerWorldPosition(World));
        var shadow = Object.Require("Shadow");
        // As a child, the shadow would rise with the hero; taking off the height keeps it on the
        // ground.
        shadow.Position = shadow.Position with { Y = Object.Position.Y - Height };
        // Shrinks from full size on the ground to half at MaxHeight; at 70 it is about 0.73.
        shadow.LocalScale = new Vector3(1 - Height / MaxHeight / 2);
    }

    /// <summary>Plays the dust effect. Called by an event of the landing clip.</summary>
    public void Landed() => Object.Require<ParticleEmitter>("Dust").Play();

    void React()
    {
        var animator = Object.Require<Animator>();
        var reaction = animator.State == "jump" ? "Jump" : _reactions[Taps++ % _reactions.Length];
        animator.Trigger(reaction);
        if (reaction == "Jump")
        {
            // Ends the jump under way, which would otherwise pull the hero down during the new one
            // and fire Land too early.
            StopRoutines();
            Run(Jump(animator));
        }
        if (reaction == "Cheer")
            Object.Require<ParticleEmitter>("Stars").Play();
        WaveLater();
    }

    IEnumerator<Wait> Jump(Animator animator)
    {
        // From the ground, the animation gets 0.12 seconds before the hero lifts off. In mid-air
        // the new jump rises at once.
        if (Height == 0)
            yield return Wait.Seconds(0.12);
        // Adds a jump to the present height up to the limit: from 0 to 70, from 40 to 110, from 70
        // to 130 instead of 140.
        var top = MathF.Min(Height + JumpHeight, MaxHeight);
        yield return Object.MoveLocalYTo(_ground + top, new Motion(0.28f, Ease.OutQuad));
        // Fall time grows with the square root of the height, as in free fall: 0.25 seconds from
        // 70, about 0.34 from 130.
        var seconds = FallSeconds * MathF.Sqrt(top / JumpHeight);
        yield return Object.MoveLocalYTo(_ground, new Motion(seconds, Ease.InQuad));
        animator.Trigger("Land");
    }

    void WaveLater()
    {
        // Removes the wave already planned, so that one is pending at most and every tap restarts
        // the wait.
        CancelCalls();
        // The upper bound is exclusive, so the wait is 5 to 14 whole seconds. Even the longest
        // jump is over well before that, so a wave doesn't interrupt it.
        CallLater(Wave, World.Random.Next(5, 15));
    }

    void Wave()
    {
        Object.Require<Animator>().Trigger("Wave");
        WaveLater();
    }
}

/// <summary>Scales a sprite so that it just covers the main camera's view.</summary>
sealed class CoversView : Component
{
    /// <summary>
    /// Done each frame, so the backdrop follows a change of window size.
    /// </summary>
    protected override void OnLate()
    {
        var size = Object.Require<SpriteRenderer>().Sprite!.Size;
        var view = World.Display.Size / Display.PointsPerUnit;
        // The larger ratio wins and the excess is cut off: a view of 800 by 600 and a sprite of
        // 400 by 400 give 2 and 1.5, so 2 is used.
        Object.LocalScale = new Vector3(MathF.Max(view.X / size.X, view.Y / size.Y));
    }
}
