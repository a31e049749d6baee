/*
 * Builds a framed picture in which a film of leaves repeatedly hides one hero and uncovers
 * another. Build stacks the meadow, the heroes and the film inside a masked window and gives the
 * Leaves component the object that holds the heroes. Leaves opens the film when it starts and then
 * runs an endless routine: play, swap heroes while the picture is covered, wait for the end,
 * pause. A tap just sets a flag, which the routine reads during the pause.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Shows a video with transparency that covers one hero and reveals the next. A tap skips the wait.</summary>
static class FilmScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var heroes = new SceneObject("Heroes");
        // The child count is read before the new hero is added, so it is 0 for the first one
        // alone, and the others start inactive.
        foreach (var name in HeroArt.Names)
            heroes.Add(
                new SceneObject(name, at: new Vector3(0, -115, 0), scale: 2.4f, active: heroes.Children.Count == 0)
                {
                    HeroArt.CreateCharacter(name),
                    HeroArt.CreateAnimator(new AnimationGraph(new AnimationState("cheer"))),
                }
            );
        yield return ShowcaseScenes.Stage(
            "#16B8A6",
            new SceneObject("Sign")
            {
                UiRect.Box(0, -16, 560, 290),
                new Image { Sprite = art["panel"] },
                new SceneObject("Window")
                {
                    UiRect.Fill(18),
                    new Mask(),
                    new SceneObject("Meadow")
                    {
                        UiRect.Box(0, 0, 530, 299),
                        new RawImage { Texture = art.Texture("meadow") },
                    },
                    heroes,
                    new SceneObject("Leaves")
                    {
                        UiRect.Box(0, 0, 530, 299),
                        new RawImage(),
                        new VideoPlayer { MaskBelow = true },
                        new Leaves { Heroes = heroes, Opened = { () => art.PlayScaleStep(4) } },
                    },
                },
            }
        );
    }

    sealed class Leaves : Component, IPointerDown
    {
        /// <summary>Index of the video frame that covers the hero completely.</summary>
        const int Closed = 11;

        /// <summary>
        /// Has to be set before the component starts, because the routine reads its children at
        /// once.
        /// </summary>
        public SceneObject Heroes = null!;

        bool _isTapped;

        public Signal Opened { get; } = new();

        public void OnPointerDown(UiPointer pointer) => _isTapped = true;

        protected override void OnStarted()
        {
            var film = Object.Require<VideoPlayer>();
            film.Open(Path.Combine(World.Files.ShippedFolder, "Video", "ZVWIPE.mp4"));
            Object.Require<RawImage>().Texture = film.Texture;
            Run(HideAndShow(film));
        }

        /// <summary>
        /// Never ends by itself. The first round starts at once, with hero 0 in view.
        /// </summary>
        IEnumerator<Wait> HideAndShow(VideoPlayer film)
        {
            var heroes = Heroes.Children;
            for (var next = 1; ; next++)
            {
                film.Play();
                // Compares with >= because playback may step over a frame between two checks; a
                // test for equality could then wait forever.
                yield return Wait.Until(() => film.Frame >= Closed);
                // Switches one hero on and the rest off. The remainder wraps the index: with three
                // heroes, next values 1, 2, 3 show heroes 1, 2, 0.
                for (var i = 0; i < heroes.Count; i++)
                    heroes[i].Active = i == next % heroes.Count;
                yield return Wait.Until(() => !film.IsPlaying);
                Opened.Raise();
                // Forgets taps made while the film was playing, so that they don't cut short the
                // pause that follows.
                _isTapped = false;
                // The deadline is fixed before the wait, since the condition is evaluated again
                // and again. The pause lasts 3 seconds unless a tap comes first.
                var end = World.Time.Now + 3;
                yield return Wait.Until(() => _isTapped || World.Time.Now >= end);
            }
        }
    }
}
