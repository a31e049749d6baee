/*
 * Assembles a scene whose buttons drive a camera zoom, a particle group and a timeline. Build
 * creates those components first, lets the button actions capture them, and then attaches the same
 * instances to scene objects, so a click acts on what is on screen. Flipbook puts a sprite
 * animator, the timeline's tracks and its controller on one object. Control, Picture and Emitter
 * are small factories that LooksScene uses as well.
 */
using System.Numerics;
using Tarnwick.Cam;

namespace Zorvane.Showcase;

/// <summary>
/// Shows the components of app/components: the zoom adapters, a particle group, a timeline with pictures and sounds, and
/// sprite helpers.
/// </summary>
static class PropsScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        // Created ahead of the objects that carry them, because the button actions below refer to
        // them.
        var (zoomOut, group) = (new TW_GameCamera(), new BaseParticleFX());
        var timeline = new TimelineController();
        // Step 5 is the first note of the next octave: 5 / 5 * 12 + 0 = 12 semitones up.
        timeline.OnComplete(() => art.PlayScaleStep(5));
        var stage = ShowcaseScenes.Stage(
            "#B0EAFF",
            Control("Zoom", 0, () => zoomOut.UseZoom = !zoomOut.UseZoom),
            Control("Timeline", 1, timeline.Play),
            Control("Stars", 2, () => group.PlayFX(["Stars"])),
            Control("All", 3, group.StartAll),
            Control("Pause", 4, group.PauseAll),
            Control("Stop", 5, () => group.StopAll(force: false))
        );
        // Stage returns the object that holds the main camera, so these two components sit beside
        // that camera rather than on the canvas.
        stage.Add(new SpriteCamera());
        stage.Add(zoomOut);
        yield return stage;
        // The timeline's sounds need the sound service.
        foreach (var service in GameScenes.Start())
            yield return service;

        // The "Stars" button passes the name of the first emitter to PlayFX, so rename the two
        // together.
        yield return new SceneObject("Group", new Vector3(170, 10, 0))
        {
            group,
            Emitter("Stars", ParticlePresets.StarBurst, art["star"]),
            Emitter("Dust", ParticlePresets.LandingDust, art["cloud"]),
        };
        // Takes the controller that the "Timeline" button plays; a new one here would leave the
        // button without effect on the flipbook.
        yield return Flipbook(art, timeline);

        var tint = new AnimateSpriteColor();
        // The same tint instance is attached to the picture and captured by the action, so the
        // tween changes the colour of this cloud.
        yield return Picture(
            "Tinted",
            art["cloud"],
            new Vector3(-60, 20, 0),
            tint,
            new WhenStarted { Action = () => Blush(tint) }
        );
        yield return Picture("Fitted", art["tree"], new Vector3(50, -20, 0), new ScaleToFitAspect());

        // A second camera over everything, zoomed in on wide screens, with a star that has jumped onto it.
        yield return new SceneObject("Inset", new Vector3(0, -5000, 0), tag: "FXCamera")
        {
            new Camera { Viewport = new Rect(0.42f, 0.66f, 0.16f, 0.18f), Background = Color.Hex("#FFF6E3") },
            new SpriteCamera { OrthographicSize = 50 },
            new TWGameCamera { UseZoom = true },
            new GUILayerCamera(),
        };
        yield return new SceneObject("Attached")
        {
            new AttachToCamera { AttachOnStart = true, Parent = true },
            Picture("Star", art["star"], new Vector3(0, 0, 10)),
        };
    }

    internal static SceneObject Control(string text, int index, Action pressed)
    {
        // Six slots, 104 apart and centred on the canvas: index 0 gives -260 and index 5 gives
        // 260. Buttons 98 wide leave gaps of 6, and an index of 6 would break the symmetry.
        var button = Widgets.Button(text, UiRect.Box(index * 104 - 260, -140, 98, 48), text: text);
        button.Require<Button>().Clicked.Add(pressed);
        return button;
    }

    internal static SceneObject Picture(string name, Sprite sprite, Vector3 at, params Component[] components)
    {
        // The renderer goes in first and the components follow in the order given.
        var picture = new SceneObject(name, at) { new SpriteRenderer { Sprite = sprite } };
        foreach (var component in components)
            picture.Add(component);
        return picture;
    }

    internal static SceneObject Emitter(string name, ParticleEffect effect, Sprite sprite) =>
        new(name)
        {
            new ParticleEmitter
            {
                // With PlayOnEnable off, the emitter waits until something plays it, such as the
                // particle group or a button.
                Effect = effect,
                Sprites = [sprite],
                PlayOnEnable = false,
            },
        };

    static SceneObject Flipbook(ShowcaseArt art, TimelineController controller)
    {
        var animator = new SpriteAnimator
        {
            Clips =
            [
                new("Grow", [art["seed"], art["flower"], art["bush"]]),
                new("Find", [art["crate"], art["present"], art["star"]]),
            ],
        };
        // The entries of this track and of the sound track begin with the same numbers, 0 and 1.3.
        // Change them together to keep pictures and sounds matched.
        var track = new SpriteFrameTimeLineTrack { Binding = animator, Clips = [new(0, 1.5, 0), new(1.3, 1.5, 1)] };
        var sounds = new TWSoundPlayerTrack
        {
            Clips = [new(0, 0.5, new(Sounds.UI_Drop)), new(1.3, 0.5, new(Sounds.SndCollect1))],
        };
        return Picture(
            "Flipbook",
            art["seed"],
            new Vector3(-190, 10, 0),
            animator,
            new Timeline(),
            track,
            sounds,
            controller
        );
    }

    /// <summary>
    /// The tween reads and writes the colour through the two functions, which receive the tint as
    /// an argument and so capture nothing. It runs from the current colour to the pink and back,
    /// 1.2 seconds each way, without end.
    /// </summary>
    static void Blush(AnimateSpriteColor tint) =>
        World.Current.Tweens.Start(
            tint,
            static at => at.Col,
            static (at, color) => at.Col = color,
            Color.Hex("#FFA596"),
            new Motion(1.2f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true }
        );
}
