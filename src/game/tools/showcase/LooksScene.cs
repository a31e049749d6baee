using System.Numerics;
using static Zorvane.Showcase.PropsScene;

namespace Zorvane.Showcase;

/// <summary>
/// Shows the effect components that no level uses: a wheel that turns as it travels, sparks that an anchor takes along,
/// a point that keeps its place on changing sprites, a blur and a full-screen pass.
/// </summary>
static class LooksScene
{
    static readonly Motion _backAndForth = new(2.5f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true };

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var wheel = Picture(
            "Wheel",
            art["stone"],
            new Vector3(-220, -60, 0),
            new RotateWithParentMovement { RotateZAxis = true, RotationAmount = -1.5f }
        );
        wheel.Add(new WhenStarted { Action = () => wheel.MoveXTo(220, _backAndForth) });
        var sparks = new AnchoredPFX { Anchor = wheel };
        var tunnel = new FullScreenEffect();
        tunnel.Material.Shader = art.Shader("tunnel");

        var stage = ShowcaseScenes.Stage("#B0EAFF", Control("Sparks", 2, sparks.Play), Blurred(art));
        stage.Add(tunnel);
        stage.Add(new WhenStarted { Action = () => stage.MoveTo(new Vector3(0, 0, -300), _backAndForth) });
        yield return stage;
        yield return wheel;
        var emitter = Emitter("Sparks", ParticlePresets.StarBurst, art["star"]);
        emitter.Add(sparks);
        yield return emitter;

        var tip = new AtlasedSpriteAttachPoint { NormalizedPoint = new Vector2(0.5f, 1) };
        yield return Picture(
            "Plant",
            art["seed"],
            new Vector3(-120, 70, 0),
            tip,
            new SpriteAnimator { Clips = [new("Grow", [art["seed"], art["flower"], art["bush"], art["tree"]])] },
            new WhenStarted { Action = () => tip.Object.Require<SpriteAnimator>().Play("Grow") }
        );
        yield return Picture("Tip", art["star"], default, new Follower { Point = tip });
    }

    /// <summary>Builds a picture that blurs as it fades in, on devices that can: <c>--device Store=0</c>.</summary>
    static SceneObject Blurred(ShowcaseArt art)
    {
        var group = new CanvasGroup { Alpha = 0 };
        return new SceneObject("Blurred")
        {
            UiRect.Box(140, 70, 192, 108),
            new RawImage { Texture = art.Texture("meadow") },
            group,
            new BlurController(),
            new WhenStarted { Action = () => group.FadeTo(1, _backAndForth) },
        };
    }

    sealed class Follower : Component
    {
        public required AtlasedSpriteAttachPoint Point { get; set; }

        protected override void OnLate() => Object.Position = Point.GetWorldPosition();
    }
}
