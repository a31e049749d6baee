/*
 * Builds a scene in which particle effects go off over a zigzag line while a star with a trail
 * flies about. Build yields the objects, and two private components then drive them frame by
 * frame. Fireworks owns the emitters as child objects and starts them one after another, from a
 * tap or from its own timer. Comet works on its own and shares nothing with Fireworks but the
 * pointer.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// Shows particle bursts at each tap, a comet with a trail that follows the pointer, and a line renderer.
/// </summary>
static class EffectsScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        yield return ShowcaseScenes.Stage("#3D4371");
        yield return new SceneObject("Hills")
        {
            new LineRenderer
            {
                // Gives i from -12 to 12, so x runs from -720 to 720. The lowest bit is 1 for odd
                // numbers, negative ones included, so y alternates between -170 and -140.
                Points = [.. Enumerable.Range(-12, 25).Select(i => new Vector3(i * 60, (i & 1) * 30 - 170, 0))],
                Width = 8,
                Color = Color.Hex("#7BE6D0"),
            },
        };
        yield return new SceneObject("Fireworks")
        {
            new Fireworks { LaunchedByTap = { () => art.PlayScaleStep(World.Current.Random.Next(10)) } },
            Rocket("Stars", ParticlePresets.StarBurst, art["star"]),
            Rocket("Confetti", ParticlePresets.Confetti),
            Rocket("Dust", ParticlePresets.LandingDust, art["cloud"]),
        };
        yield return new SceneObject("Comet")
        {
            new SpriteRenderer { Sprite = art["star"], SortingOrder = 1 },
            new TrailRenderer
            {
                Width = 16,
                Lifetime = 0.6f,
                Color = Color.Hex("#FFC93C"),
            },
            new Comet(),
        };
    }

    static SceneObject Rocket(string name, ParticleEffect effect, params Sprite[] sprites) =>
        new(name)
        {
            new ParticleEmitter
            {
                // With PlayOnEnable off, the emitter stays quiet until Launch calls Play.
                Effect = effect,
                Sprites = sprites,
                PlayOnEnable = false,
            },
        };

    /// <summary>Plays its child effects in turn: at each tap, or at a random position when nobody taps.</summary>
    sealed class Fireworks : Component
    {
        /// <summary>
        /// Counts launches; the remainder by the number of children picks the next effect.
        /// </summary>
        int _next;

        public Signal LaunchedByTap { get; } = new();

        protected override void OnStarted() => LaunchAtRandom();

        protected override void OnFrame()
        {
            var pointer = World.Input.Pointer(0);
            // A press that hits a piece of the user interface is left to that piece and launches
            // nothing.
            if (!pointer.WasPressed || World.Ui.HitTest(pointer.Position) is not null)
                return;
            Launch(ShowcaseScenes.PointerWorldPosition(World));
            // Raised here and not in Launch, so the random launches make no sound.
            LaunchedByTap.Raise();
        }

        void LaunchAtRandom() => Launch(new Vector3(World.Random.Next(-250, 250), World.Random.Next(-60, 100), 0));

        void Launch(Vector3 position)
        {
            // Goes through the children in the order they were added: Stars, Confetti, Dust, then
            // Stars again. Every child must hold a ParticleEmitter, or Require has nothing to
            // return.
            var rocket = Object.Children[_next++ % Object.Children.Count];
            rocket.Position = position;
            rocket.Require<ParticleEmitter>().Play();
            // Drops the random launch still waiting, so that a single one is pending. A tap 1
            // second after a launch moves the next random one to 1.5 seconds after the tap.
            CancelCalls();
            CallLater(LaunchAtRandom, 1.5);
        }
    }

    /// <summary>Flies a figure of eight, or follows the pointer while it is down.</summary>
    sealed class Comet : Component
    {
        protected override void OnFrame()
        {
            // The height swings twice as fast as the sideways movement, which makes the eight. One
            // round takes pi seconds, about 3.1.
            var phase = (float)World.Time.Now * 2;
            var position = World.Input.Pointer(0).IsDown
                ? ShowcaseScenes.PointerWorldPosition(World)
                : new Vector3(MathF.Sin(phase) * 280, MathF.Sin(phase * 2) * 90, 0);
            // Covers a fifth of the remaining way per frame, so a gap of 100 shrinks to 80 and
            // then 64. The star glides when its target jumps, as on a press or release.
            Object.Position = Vector3.Lerp(Object.Position, position, 0.2f);
            Object.LocalAngleZ -= 4;
        }
    }
}
