/*
 * Lays out one label per ease on the canvas and, at the same height in the world, a sprite that
 * slides back and forth under that ease, so that the curves can be compared side by side. Three
 * more sprites stand to the right, loop a motion of their own and answer taps with a note and a
 * hop. Build only assembles the objects; the motions begin in the OnStarted of Runner and Dancer.
 * Label and runner belong together through their shared index into the ease list and through Row.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Shows tweens: the eases side by side, and toys that rotate, scale, fade, and hop when tapped.</summary>
static class MovesScene
{
    /// <summary>
    /// The index of an ease sets its row and its emblem. The nine entries fill the rows from 112
    /// down to -160, so a tenth would land at -194.
    /// </summary>
    static readonly Ease[] _eases =
    [
        Ease.Linear,
        Ease.InQuad,
        Ease.OutQuad,
        Ease.InOutQuad,
        Ease.OutBack,
        Ease.InBack,
        Ease.OutElastic,
        Ease.OutBounce,
        Ease.InOutSine,
    ];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var names = new List<SceneObject>();
        for (var i = 0; i < _eases.Length; i++)
            names.Add(
                new SceneObject(_eases[i].ToString())
                {
                    UiRect.Box(-265, Row(i), 100, 24),
                    new Text
                    {
                        Value = _eases[i].ToString(),
                        Size = 14,
                        Horizontal = HorizontalAlign.Right,
                        Color = Widgets.Ink,
                    },
                }
            );
        yield return ShowcaseScenes.Stage("#FFF0CF", [.. names]);
        string[] emblems = ["emblem-scarf", "emblem-drop", "emblem-leaf"];
        // The stage's camera measures in UI units, so a world height from Row matches the label's
        // height on the canvas. The emblems repeat after three: runner 4 gets 4 % 3 = 1,
        // "emblem-drop".
        for (var i = 0; i < _eases.Length; i++)
            yield return new SceneObject("Runner", at: new Vector3(-140, Row(i), 0), scale: 0.6f)
            {
                new SpriteRenderer { Sprite = art[emblems[i % emblems.Length]] },
                new Runner { Ease = _eases[i] },
            };
        string[] signs = ["star", "key", "crate"];
        for (var i = 0; i < signs.Length; i++)
        {
            // Declared inside the loop so that each tap handler keeps its own number; a captured i
            // would be 3 by the time of a tap. The steps 0, 2 and 4 sound 0, 4 and 9 semitones up.
            var step = i * 2;
            yield return new SceneObject(signs[i], at: new Vector3(280, 76 - i * 100, 0))
            {
                new SpriteRenderer { Sprite = art[signs[i]] },
                new BoxCollider { Size = new Vector3(80, 80, 1) },
                new Tappable { Tapped = { () => art.PlayScaleStep(step) } },
                new SpriteAnimator
                {
                    Clips = [new SpriteClip("crack", [art["crate"], art["crate-cracked"]], 2, Loop: true)],
                },
                new Dancer { Step = i },
            };
        }
    }

    static float Row(int i) => 112 - i * 34;

    sealed class Runner : Component
    {
        public Ease Ease { get; set; }

        /// <summary>
        /// The shared duration and delay keep the runners in step, so that the ease alone makes
        /// them differ.
        /// </summary>
        protected override void OnStarted() =>
            Object.MoveLocalXTo(
                130,
                new Motion(1.6f, Ease)
                {
                    Loops = Motion.Forever,
                    PingPong = true,
                    Delay = 0.3f,
                }
            );
    }

    sealed class Dancer : Component
    {
        /// <summary>
        /// Resting height, read once at the start. A hop that is cut short in mid-air still leads
        /// back here, where reading the height at each tap would let the sprite creep upwards.
        /// </summary>
        float _floor;

        public int Step { get; set; }

        protected override void OnStarted()
        {
            _floor = Object.LocalPosition.Y;
            Object.Require<Tappable>().Tapped.Add(OnTapped);
            // The looping motions change rotation, scale or opacity but not position, which leaves
            // the height free for Hop.
            if (Step == 0)
                Object.TurnBy(new Vector3(0, 0, -360), new Motion(2, Ease.InOutQuad) { Loops = Motion.Forever });
            else if (Step == 1)
                Object.ScaleTo(1.5f, new Motion(0.4f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true });
            else
            {
                Wobble().Loops = Motion.Forever;
                Object.Require<SpriteAnimator>().Play("crack");
            }
        }

        void OnTapped()
        {
            // Ends a hop that is still under way, so that its fall does not start while the new
            // hop rises.
            StopRoutines();
            Run(Hop());
        }

        IEnumerator<Wait> Hop()
        {
            yield return Object.MoveLocalYTo(_floor + 30, new Motion(0.18f, Ease.OutQuad));
            yield return Object.MoveLocalYTo(_floor, new Motion(0.18f, Ease.InQuad));
        }

        /// <summary>
        /// One round takes 0.1 + 0.2 + 0.1 + 0.8 + 0.3 + 0.3 = 1.8 seconds and ends upright and
        /// opaque, so it can repeat without a jump.
        /// </summary>
        Sequence Wobble() =>
            World
                .Tweens.Sequence(Object)
                .Then(() => Object.TurnTo(new Vector3(0, 0, 12), 0.1f))
                .Then(() => Object.TurnTo(new Vector3(0, 0, -12), 0.2f))
                .Then(() => Object.TurnTo(Vector3.Zero, 0.1f))
                .ThenWait(0.8f)
                .Then(() => Object.Require<SpriteRenderer>().FadeTo(0.2f, 0.3f))
                .Then(() => Object.Require<SpriteRenderer>().FadeTo(1, 0.3f));
    }
}
