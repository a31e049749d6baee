using System.Numerics;

namespace Zorvane.Tests;

public sealed class RobotTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly ZVRobotController _robot;
    readonly SceneObject _canvas;
    readonly List<double> _completed = [];
    double _start;

    public RobotTests()
    {
        _game.World.Add(GameScenes.Cameras());
        _canvas = _game.World.Add(Widgets.Canvas("Canvas"));
        _robot = ZVRobotController.InScene();
        _robot.QueueComplete.Add(() => _completed.Add(Math.Round(Elapsed, 1)));
        _game.Frames(2);
        _start = _game.World.Time.Now;
    }

    double Elapsed => _game.World.Time.Now - _start;

    public void Dispose() => _game.Dispose();

    SceneObject Button(float x, float y)
    {
        var button = Widgets.Button("Button", UiRect.Box(x, y, 60, 60), "play");
        _canvas.Add(button);
        _game.Frames(1);
        _start = _game.World.Time.Now;
        return button;
    }

    void RunTo(double seconds) => _game.Seconds(seconds - Elapsed);

    static float Distance(Vector3 point, SceneObject button) =>
        Vector2.Distance(point.AsVector2(), button.Rect!.AnchoredPosition);

    [Theory]
    [InlineData(200, 100, true)]
    [InlineData(306, -155, true)]
    [InlineData(-306, 162, false)]
    [InlineData(0, 0, false)]
    public void He_flies_in_taps_the_button_three_times_with_the_nearer_hand_and_leaves(float x, float y, bool isLeft)
    {
        var button = Button(x, y);
        var arm = isLeft ? _robot.LeftArmTargetController : _robot.RightArmTargetController;
        _robot.TapOn(button);
        Assert.True(MathF.Abs(_robot.ZVRobot.Position.X) > 380);
        RunTo(1.25);
        Assert.Equal(1, button.LocalScale.X);

        foreach (var tap in new[] { 1.5, 1.9, 2.3 })
        {
            RunTo(tap);
            var touch = arm.IK.TipPosition;
            // Near the upper edge he touches the button's rim, so that his sprout stays in the view.
            Assert.InRange(Distance(touch, button), 0, y > 150 ? 35 : 25);
            Assert.InRange(Vector2.Distance(touch.AsVector2(), arm.TargetToPointAt.AsVector2()), 0, 1.5);
            Assert.InRange(Distance(_robot.ZVRobot.Position, button), 65, 100);
            Assert.True(button.LocalScale.X > 1.05f && arm.Shape == TargetController.Hand.Point);
            RunTo(tap + 0.2);
            Assert.InRange(arm.IK.TipPosition.Y - touch.Y, 5, 9);
        }

        RunTo(3.55);
        Assert.True(_robot.ZVRobot.Position.Y > 220);
        RunTo(5);
        Assert.Equal([3.6], _completed);
        Assert.False(_robot.QueueRunning || _robot.ZVRobot.Active || _robot.ZVRenderCamera.Enabled);
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    [Fact]
    public void His_hand_follows_a_button_that_moves()
    {
        var button = Button(200, 100);
        _robot.TapOn(button);
        RunTo(1.5);
        button.Rect!.AnchoredPosition = new Vector2(280, 20);
        RunTo(2.3);
        Assert.InRange(Distance(_robot.LeftArmTargetController.IK.TipPosition, button), 0, 25);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(1.6)]
    [InlineData(3.2)]
    public void A_new_request_replaces_the_one_in_progress(double when)
    {
        var (first, second) = (Button(200, 100), Button(-100, -100));
        _robot.TapOn(first);
        RunTo(when);
        _robot.TapOn(second);
        RunTo(when + 1.5);
        Assert.InRange(Distance(_robot.RightArmTargetController.IK.TipPosition, second), 0, 25);
        RunTo(10);
        Assert.Equal([Math.Round(when + 3.2, 1)], _completed);
        Assert.Equal((Vector3.One, false), (first.LocalScale, _robot.QueueRunning));
    }

    [Fact]
    public void Tapping_a_pulsing_button_leaves_it_at_its_own_size()
    {
        var button = Button(200, 100);
        _robot.TapOn(button);
        RunTo(1.1);
        button.Require<LattixUGUIButton>().Pulse();
        RunTo(5);
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    [Fact]
    public void Hide_drops_the_queue_and_he_can_come_again_however_a_queue_ended()
    {
        var button = Button(200, 100);
        _robot.Hide();
        _robot.QueueAction(ZVRobotAction.Show, ZVRobotController.ScreenPointOf(button));
        _robot.RunQueue();
        RunTo(1);
        Assert.False(_robot.ZVRobot.Active);

        _robot.TapOn(button);
        RunTo(1.5);
        _robot.Hide();
        RunTo(2);
        _robot.Hide();
        RunTo(6);
        Assert.Equal([0.8, 2.3], _completed);
    }

    [Fact]
    public void He_celebrates_with_raised_arms_which_obey_the_solver_again_afterwards()
    {
        var (button, arm) = (Button(200, 100), _robot.LeftArmTargetController);
        _robot.QueueAction(ZVRobotAction.Show, ZVRobotController.ScreenPointOf(button));
        _robot.QueueAction(ZVRobotAction.Celebrate);
        _robot.QueueAction(ZVRobotAction.Hide);
        _robot.RunQueue();
        RunTo(1.15);
        Assert.All(
            [arm, _robot.RightArmTargetController],
            each => Assert.True(each.IK.TipPosition.Y > _robot.ZVRobot.Position.Y + 20)
        );
        RunTo(3);
        Assert.Equal([2.6], _completed);

        _robot.TapOn(button);
        RunTo(4.5);
        Assert.InRange(Distance(arm.IK.TipPosition, button), 0, 25);
    }

    [Fact]
    public void He_stays_in_view_when_he_drags_to_the_edge()
    {
        var (from, to) = (Button(100, -155), Button(-297, -97));
        _robot.QueueAction(ZVRobotAction.Show, ZVRobotController.ScreenPointOf(from));
        _robot.QueueAction(
            ZVRobotAction.MoveAndDrag,
            ZVRobotController.ScreenPointOf(from),
            ZVRobotController.ScreenPointOf(to)
        );
        _robot.RunQueue();
        RunTo(2.75);
        Assert.InRange(Distance(_robot.RightArmTargetController.IK.TipPosition, to), 0, 25);
        Assert.True(_robot.ZVRobot.Position.X > -297);
    }

    [Fact]
    public void He_waits_out_of_sight_while_the_game_is_paused()
    {
        _robot.TapOn(Button(200, 100));
        RunTo(1.5);
        Services.State.PauseGame(true);
        _game.Seconds(3);
        Assert.False(_robot.ZVRenderCamera.Enabled);
        Services.State.PauseGame(false);
        _game.Frames(1);
        Assert.True(_robot.ZVRenderCamera.Enabled);
        RunTo(5);
        Assert.Equal([3.6], _completed);
    }
}
