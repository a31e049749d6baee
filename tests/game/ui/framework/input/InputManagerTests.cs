using System.Numerics;

namespace Zorvane.Tests;

public sealed class InputManagerTests
{
    /// <summary>A camera that sees a red box on the left and a blue one on the right, each 100 points wide.</summary>
    sealed class Field : IDisposable
    {
        public Field(bool touch = false)
        {
            Test = new TestWorld(new Device { Touch = touch });
            World.Add(new SceneObject("Eye", at: new Vector3(0, 0, -10), tag: "MainCamera") { new Camera() });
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
        public Vector3 Way { get; private set; }

        void Note(string what, InputTracker tracker) =>
            Test.Events.Add($"{what}{tracker.FingerId}:{tracker.HitObject?.Name}");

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

    [Theory]
    [InlineData("red", "red", "pressed0:red dragged0:red dragged0:red clicked0:red released0:red")]
    [InlineData("red", "blue", "pressed0:red dragged0:red dragged0:blue released0:blue")]
    [InlineData("nothing", "nothing", "pressed0: dragged0: dragged0: clicked0: released0:")]
    public void A_press_is_followed_to_its_release_and_clicks_what_it_began_on(string from, string to, string expected)
    {
        using var field = new Field();
        field.World.Input.Press(0, field.At(from));
        field.Test.Frames(1);
        field.World.Input.Move(0, field.At(to));
        field.Test.Frames(1);
        field.World.Input.Release(0, field.At(to));
        field.Test.Frames(2);
        Assert.Equal(expected, field.Test.TakeEvents());
        Assert.Equal(0, field.Manager.GetTrackerCount());
    }

    [Theory]
    [InlineData(true, 15)]
    [InlineData(false, 0)]
    public void Fingers_tell_how_far_they_have_gone_on_average_and_a_mouse_does_not(bool touch, float expected)
    {
        using var field = new Field(touch);
        field.World.Input.Press(0, new Vector2(100, 100));
        field.World.Input.Press(1, new Vector2(300, 100));
        field.Test.Frames(1);
        field.World.Input.Move(0, new Vector2(110, 100));
        field.World.Input.Move(1, new Vector2(320, 100));
        field.Test.Frames(1);
        Assert.Equal(new Vector3(expected, 0, 0), field.Way);
    }

    [Fact]
    public void Velocity_is_a_number_from_the_first_frame_and_counts_points_a_second()
    {
        using var field = new Field();
        field.World.Input.Press(0, new Vector2(100, 100));
        field.Test.Frames(1);
        var tracker = field.Manager.GetAllTrackers()[0];
        Assert.Equal(Vector2.Zero, tracker.Velocity);
        for (var x = 110; x <= 300; x += 10)
        {
            field.World.Input.Move(0, new Vector2(x, 100));
            field.Test.Frames(1);
        }
        Assert.InRange(tracker.Velocity.Length(), 500, 650);
    }

    [Fact]
    public void What_a_finger_points_at_is_seen_through_the_camera_of_the_scene_that_runs()
    {
        using var field = new Field();
        // Kept over the scene change, as the game keeps it with its services.
        field.Manager.Object.Keep();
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

        // Gone without a new scene: what it showed last counts on, and nothing fails.
        field.World.FindTagged("MainCamera")!.Destroy(atOnce: true);
        field.Test.Frames(1);
        Assert.Equal("dragged0:green", field.Test.TakeEvents());
    }

    [Fact]
    public void A_second_manager_takes_itself_away()
    {
        using var field = new Field();
        var second = field.World.Create("Second");
        second.Add<InputManager>();
        Assert.True(second.IsDestroyed);
        Assert.Same(field.Manager, field.World.Find<InputManager>());
    }
}
