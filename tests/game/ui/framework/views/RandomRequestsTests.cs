/*
 * Stress-tests the view manager with seeded random requests and checks that it always settles. For
 * each seed a RandomRequests builds a world, makes its requests, waits for everything to finish,
 * and asserts that one screen and the idle transition cover are the only views left. A further
 * scene change then has to work normally. Every step is noted in a list that becomes the failure
 * message, so a failing seed can be read and replayed.
 */
namespace Zorvane.Tests;

/// <summary>
/// Requests scenes, screens, popups and transitions in random order, at random times and from the view manager's own
/// events. Some screens throw.
/// </summary>
[Trait("Trial", "Long")]
public sealed class RandomRequestsTests
{
    [Fact]
    public void Afterwards_one_screen_is_open_uncovered_and_the_next_scene_opens()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            using var requests = new RandomRequests(seed);
            requests.Make();
            requests.AssertOneScreenIsOpen();
            requests.AssertNextSceneOpens();
        }
    }

    sealed class RandomRequests : IDisposable
    {
        readonly ViewsWorld _test = new();
        readonly Random _random;
        readonly string _failsIn;
        readonly StateCompleteTransitionOverlay _cover;

        /// <summary>What has been done so far, for the failure message.</summary>
        readonly List<string> _steps = [];

        /// <summary>How many more requests may come from the manager's events.</summary>
        int _leftForEvents = 3;

        public RandomRequests(int seed)
        {
            // All choices come from this one generator, so a seed repeats its sequence of draws.
            // Adding, removing or reordering a draw changes what each seed tests.
            _random = new Random(seed);
            // Chosen once per run, so every failing screen of a seed fails at the same point.
            _failsIn = _random.GetItems(["", "start", "end", "hide"], 1)[0];
            _steps.Add($"seed {seed}, a screen fails in \"{_failsIn}\"");
            _test.AddScene("One", () => [Screen<ScreenA>()]);
            _test.AddScene("Two", () => [Screen<ScreenB>()]);
            _test.Add<ScreenC>(Screen<ScreenC>);
            _test.Add<FailingScreen>(Screen<FailingScreen>);
            _test.World.Add(GameScenes.Cameras());
            _cover = _test.OpenCover();
            Manager.RequestView<ScreenA>();
        }

        ViewManager Manager => _test.Manager;

        SceneObject Screen<T>()
            where T : AbstractView, new()
        {
            // Half of the clips are missing, so a screen may open or close at once or take half a
            // second, independently of each other.
            var screen = new T { inTransition = RandomClip(), outTransition = RandomClip() };
            if (screen is FailingScreen failing)
                failing.FailsIn = _failsIn;
            return new SceneObject { screen };
        }

        AnimationClip? RandomClip() => _random.Next(2) == 0 ? ViewsWorld.HalfASecond : null;

        public void Make()
        {
            Manager.ViewOpened.Add(_ => RequestFromEvent("screen opened"));
            Manager.ViewClosed.Add(_ => RequestFromEvent("screen closes"));
            Manager.OverlayOpened.Add(_ => RequestFromEvent("overlay opened"));
            Manager.OverlayClosed.Add(_ => RequestFromEvent("overlay closed"));
            // Makes 2 to 6 requests, since the upper bound of Next is exclusive.
            for (var count = _random.Next(2, 7); count > 0; count--)
            {
                Request();
                // About half of the waits are 0 to 3 frames, so that requests collide; the others
                // are 0 to 99 frames, which can let a transition run on or finish.
                var frames = _random.Next(_random.Next(2) == 0 ? 4 : 100);
                _steps.Add($"{frames} frames");
                _test.Frames(frames);
            }
            // Must come before the last close and the wait, or the events they raise could start
            // new requests and the world might not settle.
            _leftForEvents = 0;
            // A popup left open would count as an extra view in the assertion.
            Manager.RequestOverlayClose<PopupA>();
            _test.Seconds(7);
        }

        void RequestFromEvent(string name)
        {
            // About one event in four makes a request, until the allowance is used up.
            if (_leftForEvents == 0 || _random.Next(4) > 0)
                return;
            // Lowered before the request, because the request can raise further events that come
            // back here. This keeps such nesting finite.
            _leftForEvents--;
            _steps.Add(name + ":");
            Request();
        }

        void Request()
        {
            // Drawn for every request, even when the one picked below uses no scene.
            var scene = _random.Next(2) == 0 ? "One" : "Two";
            (string Name, Action Make)[] requests =
            [
                ($"scene {scene}", () => Services.Scene.MoveToScene(scene, immediateLoad: false, false)),
                ($"scene {scene} at once", () => Services.Scene.MoveToScene(scene, immediateLoad: true, false)),
                ("reopen", () => Manager.RequestForceReopenView(Manager.CurrentScreen?.GetType() ?? typeof(ScreenC))),
                ("screen", () => Manager.RequestView<ScreenC>()),
                ("failing screen", () => Manager.RequestView<FailingScreen>()),
                ("popup", () => Manager.RequestOverlay<PopupA>()),
                ("blocking popup", () => Manager.RequestOverlay<PopupA>(null, disableInputs: true)),
                ("close popup", () => Manager.RequestOverlayClose<PopupA>()),
                ("fade to screen", () => Manager.TransitionTo(typeof(ScreenC), typeof(FadeTransition))),
                ("fade to failing screen", () => Manager.TransitionTo(typeof(FailingScreen), typeof(FadeTransition))),
            ];
            var (name, make) = requests[_random.Next(requests.Length)];
            // Noted before the call, so that steps from events raised inside it appear after it
            // and a failure still shows it.
            _steps.Add(name);
            try
            {
                // Only InvalidDataException is caught, so any other exception fails the test.
                make();
            }
            catch (InvalidDataException)
            {
                // The failing screen may open inside the request.
            }
        }

        public void AssertOneScreenIsOpen()
        {
            var screen = Manager.CurrentScreen?.Name;
            // Both sides are sorted, so the order of the children does not matter, but an extra,
            // missing or doubled view does.
            var views = _test.World.Find("Views")!.Children.Select(view => view.Name).Order();
            Assert.True(
                screen is not null
                    && !Manager.IsChangingScene
                    && !_cover.Transitioning
                    && views.SequenceEqual(new[] { screen, _cover.Name }.Order()),
                $"{string.Join(", ", _steps)}\nleave the screen {screen}, {(_cover.Transitioning ? "covered" : "uncovered")}, and these views: {string.Join(", ", views)}"
            );
        }

        public void AssertNextSceneOpens()
        {
            _steps.Add("then scene Two");
            Services.Scene.MoveToScene("Two", false, false);
            _test.Seconds(5);
            AssertOneScreenIsOpen();
            // ScreenB is made only by scene Two, so its presence shows that this scene's own
            // screen opened.
            Assert.True(
                Manager.IsViewShowing<ScreenB>(),
                $"{string.Join(", ", _steps)}\nopens {Manager.CurrentScreen}"
            );
        }

        public void Dispose()
        {
            // The failing screen's errors are expected and are taken out before the world is
            // disposed; other errors stay in the list.
            _test.Game.Errors.RemoveAll(error =>
                error.Contains(nameof(InvalidDataException), StringComparison.Ordinal)
            );
            _test.Dispose();
        }
    }
}
