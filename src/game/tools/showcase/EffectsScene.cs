using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>Bursts, dust, confetti, a trail behind something quick and a line through points.</summary>
static class EffectsScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#3D4371");
        yield return Burst("Stars", ReadyEffects.StarBurst, new Vector3(-220, 60, 0), 1.2f, art["star"]);
        yield return Burst("Dust", ReadyEffects.LandingDust, new Vector3(0, 40, 0), 0.9f, art["cloud"]);
        yield return Burst("Confetti", ReadyEffects.Confetti, new Vector3(220, -40, 0), 3);
        yield return new SceneObject("Comet")
        {
            new SpriteRenderer { Sprite = art["seed"], SortingOrder = 1 },
            new TrailRenderer
            {
                Width = 16,
                Life = 0.6f,
                Color = Color.Hex("#FFC93C"),
            },
            new Comet(),
        };
        yield return new SceneObject("Line")
        {
            new LineRenderer
            {
                Points = [new(-300, -60, 0), new(-240, -20, 0), new(-180, -60, 0), new(-120, -20, 0), new(-60, -60, 0)],
                Width = 8,
                Color = Color.Hex("#7BE6D0"),
            },
        };
    }

    static SceneObject Burst(string name, ParticleEffect effect, Vector3 at, float every, params Sprite[] pictures) =>
        new(name, at: at)
        {
            new Particles { Effect = effect, Pictures = pictures },
            new Repeater { Every = every },
        };

    sealed class Repeater : Component
    {
        public float Every { get; set; }

        protected override void OnStarted() => Run(Repeat());

        IEnumerator<Wait> Repeat()
        {
            while (true)
            {
                yield return Wait.Seconds(Every);
                Object.Get<Particles>()!.Play();
            }
        }
    }

    sealed class Comet : Component
    {
        protected override void OnFrame()
        {
            var turn = (float)World.Time.Now * 3;
            Object.LocalPosition = new Vector3(MathF.Sin(turn) * 280, -120 + MathF.Sin(turn * 2) * 30, 0);
        }
    }
}
