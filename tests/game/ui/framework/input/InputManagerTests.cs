/*
 * Checks how InputManager turns pointer input into press, drag, click and release events. Each
 * test builds an InputWorld, feeds World.Input, runs frames through Test.Frames and then compares
 * what was recorded. The handlers that InputWorld attaches write tracker events as text into
 * Test.Events, which TakeEvents hands back, while the drag delta lands in Way. Assertions on
 * events come after the frames, since the manager reports input while frames run.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class InputManagerTests
{
    /// <summary>
    /// A world with an input manager, a red box on the left and a blue box on the right, each 100 points wide.
    /// </summary>
    sealed class InputWorld : IDisposable
    {
        public InputWorld(bool touch = false)
        {
            Test = new TestWorld(new Device { Touch = touch });
            World.Add(new SceneObject("Eye", at: new Vector3(0, 0, -10), tag: "MainCamera") { new Camera() });
            // The boxes are 50 units wide and centred at x = -50 and x = 50, so red covers -75 to
            // -25 and blue 25 to 75. The gap between them leaves the screen centre free for
            // presses that hit nothing.
            foreach (var (name, x) in new[] { ("red", -50f), ("blue", 50f) })
                World.Add(
                    new SceneObject(name, at: new Vector3(x, 0, 0))
                    {
                        new BoxCollider { Size = new Vector3(50, 50, 1) },
                    }
                );
            Manager = World.Create("Input").Add<InputManager>();
            Manager.EventPressed.Add(tracker => Note("pressed", tracker));
            Manager.EventDragged.Add(tracker => Note("dragged", tracker));
            Manager.EventClicked.Add(tracker => Note("clicked", tracker));
            Manager.EventReleased.Add(tracker => Note("released", tracker));
            Manager.EventDraggedDelta.Add(way => Way = way);
        }

        public TestWorld Test { get; }
        public World World => Test.World;
        public InputManager Manager { get; }
        /// <summary>
        /// Holds just the latest delta, overwritten by each event, and is zero until the first one
        /// arrives.
        /// </summary>
        public Vector3 Way { get; private set; }

        /// <summary>
        /// Finger 0 on the red box gives "pressed0:red". Without a hit object the name is empty and
        /// the entry ends at the colon, as in "pressed0:".
        /// </summary>
        void Note(string what, InputTracker tracker) =>
            Test.Events.Add($"{what}{tracker.FingerId}:{tracker.HitObject?.Name}");

        /// <summary>
        /// Two points make one unit here, so 100 points left of the centre is the middle of the red
        /// box at x = -50. Names other than red and blue fall to the centre.
        /// </summary>
        public Vector2 At(string place) =>
            World.Display.Size / 2
            + new Vector2(
                place switch
                {
                    "red" => -100,
                    "blue" => 100,
                    _ => 0,
                },
                0
            );

        public void Dispose() => Test.Dispose();
    }

    /// <summary>
    /// The frame after the press reports the press and a first drag, so two drags are expected for
    /// a single move. A click needs the same hit at start and end, and hitting nothing both times
    /// counts as the same, as the last row shows.
    /// </summary>
    [Theory]
    [InlineData("red", "red", "pressed0:red dragged0:red dragged0:red clicked0:red released0:red")]
    [InlineData("red", "blue", "pressed0:red dragged0:red dragged0:blue released0:blue")]
    [InlineData("nothing", "nothing", "pressed0: dragged0: dragged0: clicked0: released0:")]
    public void A_press_is_tracked_until_release_and_clicks_only_if_it_ends_on_the_same_object(
        string from,
        string to,
        string expected
    )
    {
        using var field = new InputWorld();
        field.World.Input.Press(0, field.At(from));
        field.Test.Frames(1);
        field.World.Input.Move(0, field.At(to));
        field.Test.Frames(1);
        field.World.Input.Release(0, field.At(to));
        field.Test.Frames(2);
        Assert.Equal(expected, field.Test.TakeEvents());
        Assert.Equal(0, field.Manager.GetTrackerCount());
    }

    /// <summary>
    /// Finger 0 moves 10 points and finger 1 moves 20, so touch gives (10 + 20) / 2 = 15. A mouse
    /// device gets the same input and must end at zero.
    /// </summary>
    [Theory]
    [InlineData(true, 15)]
    [InlineData(false, 0)]
    public void The_drag_delta_is_the_average_of_all_fingers_and_zero_for_a_mouse(bool touch, float expected)
    {
        using var field = new InputWorld(touch);
        field.World.Input.Press(0, new Vector2(100, 100));
        field.World.Input.Press(1, new Vector2(300, 100));
        field.Test.Frames(1);
        field.World.Input.Move(0, new Vector2(110, 100));
        field.World.Input.Move(1, new Vector2(320, 100));
        field.Test.Frames(1);
        Assert.Equal(new Vector3(expected, 0, 0), field.Way);
    }

    [Fact]
    public void Velocity_starts_at_zero_and_is_in_points_per_second()
    {
        using var field = new InputWorld();
        field.World.Input.Press(0, new Vector2(100, 100));
        field.Test.Frames(1);
        // The tracker is fetched once and read again after the moves, so the test also relies on
        // the manager updating the same object throughout a press.
        var tracker = field.Manager.GetAllTrackers()[0];
        Assert.Equal(Vector2.Zero, tracker.Velocity);
        // Twenty moves of 10 points, one per frame. At 60 frames per second that is 600 points per
        // second, inside the asserted range.
        for (var x = 110; x <= 300; x += 10)
        {
            field.World.Input.Move(0, new Vector2(x, 100));
            field.Test.Frames(1);
        }
        Assert.InRange(tracker.Velocity.Length(), 500, 650);
    }

    [Fact]
    public void Hit_tests_use_the_current_scenes_camera()
    {
        using var field = new InputWorld();
        // The game also keeps the manager across scenes.
        field.Manager.Object.KeepAcrossScenes();
        // The next scene brings its own camera and a box at the origin, which is where At sends
        // the name "middle".
        field.World.Scenes.Add(
            "Next",
            () =>
                [
                    new SceneObject("Eye", at: new Vector3(0, 0, -10), tag: "MainCamera") { new Camera() },
                    new SceneObject("green") { new BoxCollider { Size = new Vector3(50, 50, 1) } },
                ]
        );
        field.World.Scenes.Load("Next");
        field.Test.Frames(1);
        field.World.Input.Press(0, field.At("middle"));
        field.Test.Frames(1);
        Assert.Equal("pressed0:green dragged0:green", field.Test.TakeEvents());

        // Without a camera the tracker keeps its last hit, and nothing throws.
        field.World.FindTagged("MainCamera")!.Destroy(immediately: true);
        field.Test.Frames(1);
        Assert.Equal("dragged0:green", field.Test.TakeEvents());
    }

    /// <summary>
    /// IsDestroyed is checked with no frame in between, so the second manager must remove its whole
    /// object during Add. The first one stays the manager that Find returns.
    /// </summary>
    [Fact]
    public void A_second_manager_destroys_itself()
    {
        using var field = new InputWorld();
        var second = field.World.Create("Second");
        second.Add<InputManager>();
        Assert.True(second.IsDestroyed);
        Assert.Same(field.Manager, field.World.Find<InputManager>());
    }
}
