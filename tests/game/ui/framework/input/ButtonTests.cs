using System.Numerics;

namespace Zorvane.Tests;

public sealed class ButtonTests
{
    static (Screen Screen, LattixUGUIButton Button) Stage(float size = 60, bool touch = false)
    {
        var screen = new Screen(new Device { Touch = touch });
        var button = screen.Add<LattixUGUIButton>(Widgets.Button("Play", UiRect.Box(0, 0, size, size), "play"));
        void Note(string what) => screen.Test.Events.Add(what);
        button.AddButtonDownHandlerNoButton(() => Note("down"));
        button.AddButtonUpHandlerNoButton(() => Note("up"));
        button.AddButtonPressedHandlerNoButton(() => Note("pressed"));
        button.AddButtonPressedHandler(pressed => Note(pressed.Name));
        button.AddButtonEnterHandlerNoButton(() => Note("enter"));
        button.AddButtonExitHandlerNoButton(() => Note("exit"));
        return (screen, button);
    }

    static float FaceHeight(AbstractButton button) => button.Object.Require("Look/Face").Position.Y;

    [Theory]
    [InlineData(false, false, 1, 0, "")]
    [InlineData(true, false, 1, 0, "enter down up Play pressed")]
    [InlineData(true, true, 1, 0, "enter down up Play pressed exit")]
    [InlineData(true, false, 29, 0, "enter down up Play pressed")]
    [InlineData(true, false, 30, 0, "enter down up")]
    [InlineData(true, false, 1, 80, "enter down exit up")]
    public void It_answers_a_short_press_once_its_view_has_switched_it_on(
        bool enabled,
        bool touch,
        int frames,
        float releasedAt,
        string expected
    )
    {
        var (screen, button) = Stage(touch: touch);
        using (screen)
        {
            button.ToggleEnabledInput(enabled);
            screen.Press();
            screen.Test.Frames(frames - 1);
            screen.Release(releasedAt);
            Assert.Equal(expected, screen.Test.TakeEvents());
        }
    }

    [Fact]
    public void A_small_button_answers_as_far_around_itself_as_a_childs_finger_is_thick()
    {
        var (screen, button) = Stage(size: 40);
        using (screen)
        {
            button.ToggleEnabledInput(true);
            screen.Press(28, -28);
            Assert.Equal("enter down", screen.Test.TakeEvents());
        }
    }

    [Fact]
    public void Its_face_is_down_in_the_frame_of_the_press_also_in_a_paused_game_and_comes_back_to_rest()
    {
        var (screen, button) = Stage();
        using (screen)
        {
            screen.World.Time.Scale = 0;
            button.ToggleEnabledInput(true);
            var atRest = FaceHeight(button);
            screen.Press();
            Assert.InRange(FaceHeight(button), atRest - 6, atRest - 4);
            screen.Release(200);
            screen.Test.Frames(90);
            Assert.Equal(atRest, FaceHeight(button), 0.01f);
        }
    }

    [Fact]
    public void It_looks_asleep_only_when_it_is_inactive_not_while_its_view_comes()
    {
        var (screen, button) = Stage();
        using (screen)
        {
            bool IsAsleep() => button.Object.GetAllBelow<Image>().TrueForAll(image => image.Material == Widgets.Asleep);
            button.ToggleEnabledInput(false);
            Assert.False(IsAsleep());
            button.ToggleButtonInactive(false);
            Assert.True(IsAsleep());
            // As when a popup above it closes: it answers again, so it has to look like it.
            button.ToggleEnabledInput(true);
            Assert.False(IsAsleep());
        }
    }

    [Fact]
    public void However_its_swinging_ends_it_has_its_own_size_again()
    {
        var (screen, button) = Stage();
        using (screen)
        {
            var own = new Vector3(-1.5f, 1.5f, 1);
            button.Object.LocalScale = own;
            button.ToggleEnabledInput(true);

            button.Pulse();
            screen.Test.Frames(11);
            Assert.InRange(button.Object.LocalScale.Y, 1.6f, 1.66f);
            button.Pulse();
            screen.Test.Frames(72);
            Assert.Equal(own, button.Object.LocalScale);

            // A swing that is over leaves alone what its screen does with it later.
            button.Object.LocalScale = own *= 2;
            button.StopPulse();
            Assert.Equal(own, button.Object.LocalScale);

            button.PulseLoop();
            screen.Test.Frames(200);
            Assert.NotEqual(own, button.Object.LocalScale);
            button.StopPulse();
            Assert.Equal(own, button.Object.LocalScale);

            button.PulseLoop();
            screen.Test.Frames(7);
            screen.Press();
            Assert.Equal(own, button.Object.LocalScale);
        }
    }

    [Fact]
    public void One_handler_that_fails_leaves_the_others_their_turn_and_a_new_set_up_forgets_them()
    {
        var (screen, button) = Stage();
        using (screen)
        {
            button.AddButtonDownHandler(_ => throw new InvalidOperationException("oops"));
            button.ToggleEnabledInput(true);
            screen.Press();
            Assert.Equal("enter down", screen.Test.TakeEvents());
            Assert.Contains("oops", screen.Test.TakeError());
            button.Setup(screen.View);
            screen.Release();
            Assert.Equal("up", screen.Test.TakeEvents());
        }
    }
}
