using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Bursts where somebody taps, a comet with a trail that follows the finger, and a line through points.</summary>
static class EffectsScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#3D4371");
        yield return new SceneObject("Hills")
        {
            new LineRenderer
            {
                Points = [.. Enumerable.Range(-12, 25).Select(i => new Vector3(i * 60, (i & 1) * 30 - 170, 0))],
                Width = 8,
                Color = Color.Hex("#7BE6D0"),
            },
        };
        yield return new SceneObject("Fireworks")
        {
            new Fireworks { Lit = { () => art.RingStep(World.Current.Random.Next(10)) } },
            Rocket("Stars", ReadyEffects.StarBurst, art["star"]),
            Rocket("Confetti", ReadyEffects.Confetti),
            Rocket("Dust", ReadyEffects.LandingDust, art["cloud"]),
        };
        yield return new SceneObject("Comet")
        {
            new SpriteRenderer { Sprite = art["star"], SortingOrder = 1 },
            new TrailRenderer
            {
                Width = 16,
                Life = 0.6f,
                Color = Color.Hex("#FFC93C"),
            },
            new Comet(),
        };
    }

    static SceneObject Rocket(string name, ParticleEffect effect, params Sprite[] pictures) =>
        new(name)
        {
            new Particles
            {
                Effect = effect,
                Pictures = pictures,
                PlaysWhenShown = false,
            },
        };

    /// <summary>Goes off where somebody taps, each time in another way, and by itself when nobody does.</summary>
    sealed class Fireworks : Component
    {
        int _next;

        public Signal Lit { get; } = new();

        protected override void OnStarted() => GoOffAlone();

        protected override void OnFrame()
        {
            var pointer = World.Input.Pointer(0);
            if (!pointer.WentDown || World.Interface.HitTest(pointer.Position) is not null)
                return;
            GoOff(ShowcaseScenes.Pointed(World));
            Lit.Raise();
        }

        void GoOffAlone() => GoOff(new Vector3(World.Random.Next(-250, 250), World.Random.Next(-60, 100), 0));

        void GoOff(Vector3 place)
        {
            var rocket = Object.Children[_next++ % Object.Children.Count];
            rocket.Position = place;
            rocket.Get<Particles>()!.Play();
            CancelCalls();
            CallLater(GoOffAlone, 1.5);
        }
    }

    /// <summary>Flies its rounds, or after the finger.</summary>
    sealed class Comet : Component
    {
        protected override void OnFrame()
        {
            var turn = (float)World.Time.Now * 2;
            var place = World.Input.Pointer(0).IsDown
                ? ShowcaseScenes.Pointed(World)
                : new Vector3(MathF.Sin(turn) * 280, MathF.Sin(turn * 2) * 90, 0);
            Object.Position = Vector3.Lerp(Object.Position, place, 0.2f);
            Object.Turn -= 4;
        }
    }
}
