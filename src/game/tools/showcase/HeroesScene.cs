using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>Three heroes on a meadow. They watch the pointer, and each answers a tap in its own way.</summary>
static class HeroesScene
{
    const float Ground = -70;

    public static readonly string[] Names = ["rennic", "tavish", "sorvel"];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#74CEF8");
        yield return new SceneObject("Behind", at: new Vector3(0, 0, 500))
        {
            new SpriteRenderer { Sprite = Sprite.Of(art.Texture("meadow"), 3), SortingOrder = -10 },
            new CoversView(),
        };
        for (var row = 0; row < 5; row++)
        for (var column = -8; column <= 8; column++)
            yield return new SceneObject("Earth", at: new Vector3(column * 54, Ground - 27 - row * 54, 10))
            {
                new SpriteRenderer { Sprite = art[Earth(column, row)], SortingOrder = -1 - row },
            };
        for (var i = 0; i < Names.Length; i++)
        {
            var hero = Template(art, Names[i]);
            hero.LocalPosition = new Vector3(i * 150 - 150, Ground, 0);
            hero.Get<ShowcaseHero>()!.Taps = i;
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
            art.Hero(name),
            new Animator { Clips = art.Clips, Graph = _graph },
            new BoxCollider { Center = new Vector3(0, 32, 0), Size = new Vector3(60, 70, 1) },
            new ShowcaseHero(),
            new SceneObject("Stars", at: new Vector3(0, 40, 0))
            {
                new Particles
                {
                    Effect = ReadyEffects.StarBurst,
                    Pictures = [art["star"]],
                    PlaysWhenShown = false,
                    SortingOrder = 1,
                },
            },
        };

    static readonly AnimationGraph _graph = new(
        new AnimationState("idle"),
        new AnimationState("jump", new AnimationChange("land", When: "Land", Blend: 0.05f)),
        new AnimationState("land", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("cheer", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("attack", new AnimationChange("idle", AtEnd: true)),
        new AnimationState("dazed", new AnimationChange("idle", AtEnd: true))
    )
    {
        Always =
        [
            new AnimationChange("jump", When: "Jump", Blend: 0.05f),
            new AnimationChange("cheer", When: "Cheer"),
            new AnimationChange("attack", When: "Attack", Blend: 0.05f),
            new AnimationChange("dazed", When: "Dazed"),
        ],
    };
}

/// <summary>Looks at the pointer, and does something else at each tap.</summary>
sealed class ShowcaseHero : Component
{
    static readonly string[] _answers = ["Jump", "Cheer", "Attack", "Dazed"];

    public int Taps { get; set; }

    protected override void OnCreated() => Object.Get<Animator>()!.Advance(World.Random.NextDouble() * 2);

    protected override void OnFrame()
    {
        var pointer = World.Input.Pointer(0);
        var camera = World.FindTagged("MainCamera")!.Get<Camera>()!;
        var place = camera.ScreenToWorld(new Vector3(pointer.Position, 1000));
        Object.Get<Character>()!.LookAt(place);
        if (pointer.WentDown && World.Physics.At(new Vector2(place.X, place.Y))?.Object == Object)
            Answer();
    }

    void Answer()
    {
        var answer = _answers[Taps++ % _answers.Length];
        var animator = Object.Get<Animator>()!;
        if (answer == "Jump" && World.Tweens.IsMoving(Object))
            return;
        animator.Trigger(answer);
        if (answer == "Jump")
            Run(Jump(animator));
        if (answer == "Cheer")
            Object.Find("Stars")!.Get<Particles>()!.Play();
    }

    IEnumerator<Wait> Jump(Animator animator)
    {
        var ground = Object.LocalPosition.Y;
        yield return Wait.Seconds(0.12);
        yield return Object.MoveLocalYTo(ground + 70, new Motion(0.28f, Ease.OutQuad));
        yield return Object.MoveLocalYTo(ground, new Motion(0.25f, Ease.InQuad));
        animator.Trigger("Land");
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
