using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Three heroes on a meadow. They watch the pointer and answer taps.</summary>
static class HeroesScene
{
    const float Ground = -70;

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#74CEF8");
        yield return new SceneObject("Behind", at: new Vector3(0, 0, 500))
        {
            new SpriteRenderer { Sprite = Sprite.Of(art.Texture("meadow"), 3), SortingOrder = -10 },
            new CoversView(),
        };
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
            hero.Get<ShowcaseHero>()!.Taps = i;
            var halfTones = i * 4;
            hero.Get<Tappable>()!.Tapped.Add(() => art.Ring(halfTones));
            yield return hero;
        }
    }

    static string Earth(int column, int row) =>
        row == 0
            ? column % 3 == 0
                ? "grass-top-2"
                : "grass-top"
            : (column + row) % 3 == 0
                ? "grass-inner-2"
                : "grass-inner";

    public static SceneObject Template(ShowcaseArt art, string name) =>
        new(name, scale: 1.6f)
        {
            HeroArt.Body(name),
            HeroArt.Motions(_graph),
            new BoxCollider { Center = new Vector3(0, 32, 0), Size = new Vector3(60, 70, 1) },
            new Tappable(),
            new ShowcaseHero(),
            new SceneObject("Shadow", at: new Vector3(0, 0, 1)) { new SpriteRenderer { Sprite = art["shadow"] } },
            Effect("Stars", new Vector3(0, 40, -1), ReadyEffects.StarBurst, art["star"]),
            Effect("Dust", new Vector3(0, 2, 1), ReadyEffects.LandingDust, art["cloud"]),
        };

    static SceneObject Effect(string name, Vector3 at, ParticleEffect effect, Sprite picture) =>
        new(name, at)
        {
            new Particles
            {
                Effect = effect,
                Pictures = [picture],
                PlaysWhenShown = false,
            },
        };

    static readonly AnimationGraph _graph = new(
        new AnimationState("idle"),
        new AnimationState("jump", new AnimationChange("land", When: "Land", Blend: 0.05f)),
        new AnimationState("land", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("cheer", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("attack", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("dazed", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("wave", new AnimationChange("idle", AtEnd: true))
    )
    {
        Always =
        [
            new AnimationChange("jump", When: "Jump", Blend: 0.05f),
            new AnimationChange("cheer", When: "Cheer"),
            new AnimationChange("attack", When: "Attack", Blend: 0.05f),
            new AnimationChange("dazed", When: "Dazed"),
            new AnimationChange("wave", When: "Wave"),
        ],
    };
}

/// <summary>
/// Looks at the pointer, and does something else at each tap; taps in the air keep it there. It waves when nobody has
/// tapped it for a while.
/// </summary>
sealed class ShowcaseHero : Component
{
    const float JumpHeight = 70;
    const float Highest = 130;
    const float FallSeconds = 0.25f;

    static readonly string[] _answers = ["Jump", "Cheer", "Attack", "Dazed"];

    float _ground;

    public int Taps { get; set; }

    float Height => Object.LocalPosition.Y - _ground;

    protected override void OnCreated()
    {
        _ground = Object.LocalPosition.Y;
        Object.Get<Animator>()!.Advance(World.Random.NextDouble() * 2);
        Object.Get<Tappable>()!.Tapped.Add(Answer);
        WaveLater();
    }

    protected override void OnFrame()
    {
        Object.Get<Character>()!.LookAt(ShowcaseScenes.Pointed(World));
        var shadow = Object.Find("Shadow")!;
        shadow.Position = shadow.Position with { Y = Object.Position.Y - Height };
        shadow.LocalScale = new Vector3(1 - Height / Highest / 2);
    }

    /// <summary>Called by the clip that it lands with.</summary>
    public void Landed() => Object.Find("Dust")!.Get<Particles>()!.Play();

    void Answer()
    {
        var animator = Object.Get<Animator>()!;
        var answer = animator.State == "jump" ? "Jump" : _answers[Taps++ % _answers.Length];
        animator.Trigger(answer);
        if (answer == "Jump")
        {
            StopRoutines();
            Run(Jump(animator));
        }
        if (answer == "Cheer")
            Object.Find("Stars")!.Get<Particles>()!.Play();
        WaveLater();
    }

    IEnumerator<Wait> Jump(Animator animator)
    {
        if (Height == 0)
            yield return Wait.Seconds(0.12);
        var top = MathF.Min(Height + JumpHeight, Highest);
        yield return Object.MoveLocalYTo(_ground + top, new Motion(0.28f, Ease.OutQuad));
        var seconds = FallSeconds * MathF.Sqrt(top / JumpHeight);
        yield return Object.MoveLocalYTo(_ground, new Motion(seconds, Ease.InQuad));
        animator.Trigger("Land");
    }

    void WaveLater()
    {
        CancelCalls();
        CallLater(Wave, World.Random.Next(5, 15));
    }

    void Wave()
    {
        Object.Get<Animator>()!.Trigger("Wave");
        WaveLater();
    }
}

/// <summary>Keeps a sprite just large enough to fill the main camera's view.</summary>
sealed class CoversView : Component
{
    protected override void OnLate()
    {
        var size = Object.Get<SpriteRenderer>()!.Sprite!.Size;
        var view = World.Display.Size / Display.PointsPerUnit;
        Object.LocalScale = new Vector3(MathF.Max(view.X / size.X, view.Y / size.Y));
    }
}
