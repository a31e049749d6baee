/*
 * Tests a button's press events, touch area, sinking face, grey look and pulse with a real pointer
 * on a canvas. CreateButton returns the button with the screen that owns it, and each test
 * disposes that screen through a using block. Its handlers write to the screen's event list, so a
 * test can compare the events and their order as one string. Tests switch the input on before they
 * press.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class ButtonTests
{
    static (CanvasWorld Screen, LattixUGUIButton Button) CreateButton(float size = 60, bool touch = false)
    {
        var screen = new CanvasWorld(new Device { Touch = touch });
        var button = screen.Add<LattixUGUIButton>(Widgets.Button("Play", UiRect.Box(0, 0, size, size), "play"));
        void Note(string what) => screen.Test.Events.Add(what);
        button.AddButtonDownHandlerNoButton(() => Note("down"));
        button.AddButtonUpHandlerNoButton(() => Note("up"));
        button.AddButtonPressedHandlerNoButton(() => Note("pressed"));
        // Added after the plain pressed handler but expected before it: a press records Play first
        // and then pressed.
        button.AddButtonPressedHandler(pressed => Note(pressed.Name));
        button.AddButtonEnterHandlerNoButton(() => Note("enter"));
        button.AddButtonExitHandlerNoButton(() => Note("exit"));
        return (screen, button);
    }

    /// <summary>
    /// Reads the height in world space, so a movement of the face or of any of its parents shows.
    /// </summary>
    static float FaceHeight(AbstractButton button) => button.Object.Require("Look/Face").Position.Y;

    /// <summary>
    /// A mouse stays over the button after the release, while a finger leaves it, which adds the
    /// exit. A press held for 29 frames still counts, and one of 30 does not. A release at 80 is
    /// outside, so exit comes before up and nothing is pressed.
    /// </summary>
    [Theory]
    [InlineData(false, false, 1, 0, "")]
    [InlineData(true, false, 1, 0, "enter down up Play pressed")]
    [InlineData(true, true, 1, 0, "enter down up Play pressed exit")]
    [InlineData(true, false, 29, 0, "enter down up Play pressed")]
    [InlineData(true, false, 30, 0, "enter down up")]
    [InlineData(true, false, 1, 80, "enter down exit up")]
    public void An_enabled_button_responds_to_a_short_press(
        bool enabled,
        bool touch,
        int frames,
        float releasedAt,
        string expected
    )
    {
        var (screen, button) = CreateButton(touch: touch);
        using (screen)
        {
            button.ToggleEnabledInput(enabled);
            screen.Press();
            // Press has already run the first frame itself, so one frame fewer is needed here.
            screen.Test.Frames(frames - 1);
            screen.Release(releasedAt);
            Assert.Equal(expected, screen.Test.TakeEvents());
        }
    }

    [Fact]
    public void A_small_button_has_the_minimum_touch_area()
    {
        var (screen, button) = CreateButton(size: 40);
        using (screen)
        {
            button.ToggleEnabledInput(true);
            // A button of 40 reaches 20 units from its centre, so this point is 8 outside on both
            // axes and counts only through the larger touch area.
            screen.Press(28, -28);
            Assert.Equal("enter down", screen.Test.TakeEvents());
        }
    }

    [Fact]
    public void The_face_goes_down_in_the_frame_of_the_press_and_springs_back_even_while_paused()
    {
        var (screen, button) = CreateButton();
        using (screen)
        {
            // Stops game time, so the face can move only if its animation does not depend on it.
            screen.World.Time.Scale = 0;
            button.ToggleEnabledInput(true);
            var atRest = FaceHeight(button);
            screen.Press();
            // Checked with no extra frame after the press, so the face must already be 4 to 6
            // units lower.
            Assert.InRange(FaceHeight(button), atRest - 6, atRest - 4);
            screen.Release(200);
            screen.Test.Frames(90);
            Assert.Equal(atRest, FaceHeight(button), 0.01f);
        }
    }

    [Fact]
    public void The_face_springs_back_when_the_press_has_become_too_long_to_count()
    {
        var (screen, button) = CreateButton();
        using (screen)
        {
            button.ToggleEnabledInput(true);
            var atRest = FaceHeight(button);
            screen.Press();
            // Together with the frame of the press this makes 29, the last length that still
            // counts, so the face must still be down.
            screen.Test.Frames(28);
            Assert.InRange(FaceHeight(button), atRest - 6, atRest - 4);
            // The pointer is still held here. The face comes back because the time limit has
            // passed, not because of a release.
            screen.Test.Frames(60);
            Assert.Equal(atRest, FaceHeight(button), 0.1f);
        }
    }

    [Fact]
    public void A_button_is_grey_when_inactive_but_not_when_its_input_is_only_disabled()
    {
        var (screen, button) = CreateButton();
        using (screen)
        {
            bool IsGrey() =>
                button
                    .Object.GetAllInChildren<Image>()
                    .TrueForAll(image => image.Material == Widgets.GreyedOutMaterial);
            button.ToggleEnabledInput(false);
            Assert.False(IsGrey());
            // False is the value that makes the button inactive, despite the method's name.
            button.ToggleButtonInactive(false);
            Assert.True(IsGrey());
            // As when a popup on top of it closes: the button accepts input again, so it must not stay grey.
            button.ToggleEnabledInput(true);
            Assert.False(IsGrey());
        }
    }

    [Fact]
    public void A_pulse_restores_the_buttons_scale_however_it_ends()
    {
        var (screen, button) = CreateButton();
        using (screen)
        {
            // The mirrored x and the size of 1.5 show whether a pulse multiplies the button's own
            // scale and keeps its sign.
            var own = new Vector3(-1.5f, 1.5f, 1);
            button.Object.LocalScale = own;
            button.ToggleEnabledInput(true);

            button.Pulse();
            screen.Test.Frames(11);
            // Near its peak the pulse is about 7 to 11 percent above the own scale of 1.5.
            Assert.InRange(button.Object.LocalScale.Y, 1.6f, 1.66f);
            // Starts while the first pulse still enlarges the button. The second one must return
            // to the own scale, not to the enlarged one it began from.
            button.Pulse();
            screen.Test.Frames(72);
            Assert.Equal(own, button.Object.LocalScale);

            // A finished pulse must not undo a scale that was set later.
            button.Object.LocalScale = own *= 2;
            button.StopPulse();
            Assert.Equal(own, button.Object.LocalScale);

            button.PulseLoop();
            // Much longer than the 72 frames in which a single pulse ended, so a scale that still
            // differs shows that the loop goes on.
            screen.Test.Frames(200);
            Assert.NotEqual(own, button.Object.LocalScale);
            button.StopPulse();
            Assert.Equal(own, button.Object.LocalScale);

            button.PulseLoop();
            screen.Test.Frames(7);
            // A press ends the loop as well, and the own scale must be back in that same frame.
            screen.Press();
            Assert.Equal(own, button.Object.LocalScale);
        }
    }

    [Fact]
    public void A_handler_that_throws_does_not_stop_the_others_and_a_new_set_up_removes_them()
    {
        var (screen, button) = CreateButton();
        using (screen)
        {
            button.AddButtonDownHandler(_ => throw new InvalidOperationException("oops"));
            button.ToggleEnabledInput(true);
            screen.Press();
            // The plain down handler still runs although another one threw. The exception is
            // reported as an error of the world and must be taken from there.
            Assert.Equal("enter down", screen.Test.TakeEvents());
            Assert.Contains("oops", screen.Test.TakeError());
            // Runs in the middle of a press. The release then records only up, without Play and
            // pressed.
            button.Setup(screen.View);
            screen.Release();
            Assert.Equal("up", screen.Test.TakeEvents());
        }
    }
}
