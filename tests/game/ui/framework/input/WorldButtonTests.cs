/*
 * Tests a LattixButton that sits in the world and is hit through box colliders instead of a canvas
 * rectangle. Add builds the button with its two state objects, sets it up against the
 * CanvasWorld's view and makes it write "pressed" into the event list. The tests send presses,
 * moves and releases through the CanvasWorld, then check that list and which state object is
 * active.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class WorldButtonTests
{
    /// <summary>
    /// Adds a button whose up and down states have their own colliders; the down collider is lower and smaller.
    /// </summary>
    static LattixButton Add(CanvasWorld screen)
    {
        var bell = new SceneObject("Bell")
        {
            new LattixButton(),
            new SceneObject("_up") { new BoxCollider { Size = new Vector3(60, 60, 1) } },
            new SceneObject("_down", at: new Vector3(0, -4, 0))
            {
                new SceneObject("Shape") { new BoxCollider { Size = new Vector3(50, 50, 1) } },
            },
        };
        screen.World.Add(bell);
        var button = bell.Require<LattixButton>();
        // Setup comes before the handler and the enabling of input, so the button knows its view
        // by the time it can be pressed.
        button.Setup(screen.View);
        button.AddButtonPressedHandlerNoButton(() => screen.Test.Events.Add("pressed"));
        button.ToggleEnabledInput(true);
        return button;
    }

    /// <summary>
    /// A move of 9.5 units still counts and one of 10 does not, though 10 is well inside the down
    /// collider, which reaches 25 units to each side. Distance from the start therefore decides,
    /// not leaving the collider. Holding for 40 frames fails even without a move.
    /// </summary>
    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(10, 0, true)]
    [InlineData(10, 9.5f, true)]
    [InlineData(10, 10, false)]
    [InlineData(10, 100, false)]
    [InlineData(40, 0, false)]
    public void A_press_counts_if_it_is_short_and_released_near_its_start(int frames, float moved, bool expected)
    {
        using var screen = new CanvasWorld();
        var button = Add(screen);
        screen.Press();
        Assert.True(button.Object.Require("_down").Active);
        Assert.False(button.Object.Require("_up").Active);
        screen.World.Input.Move(0, screen.Point(moved, 0));
        screen.Test.Frames(frames);
        screen.Release(moved);
        Assert.Equal(expected ? "pressed" : "", screen.Test.TakeEvents());
        Assert.True(button.Object.Require("_up").Active);
    }

    /// <summary>
    /// Finger 1 goes down and up 150 units away while finger 0 holds the button, which must neither
    /// cancel the press nor add a second one.
    /// </summary>
    [Fact]
    public void A_second_finger_elsewhere_is_ignored_and_an_inactive_button_does_not_respond()
    {
        using var screen = new CanvasWorld(new Device { Touch = true });
        var button = Add(screen);
        screen.Press();
        screen.Press(150, 0, pointer: 1);
        screen.Release(150, 0, pointer: 1);
        screen.Release();
        Assert.Equal("pressed", screen.Test.TakeEvents());

        button.ToggleButtonInactive(false);
        screen.Press();
        screen.Release();
        Assert.Equal("", screen.Test.TakeEvents());
        Assert.False(button.Object.Require("_up").Active);
    }

    [Fact]
    public void A_press_calls_the_selected_methods()
    {
        using var screen = new CanvasWorld();
        var sign = new SceneObject("Sign")
        {
            new CallToActionButton(),
            new SceneObject("Button") { new SpriteRenderer() },
        };
        screen.World.Add(sign);
        // The test adds a CallToActionButton but no DragInput, and the second entry must take
        // effect regardless of the first. Its effect is read after 40 frames, when the sprite has
        // to be fully opaque.
        Add(screen).selectedMethods =
        [
            (typeof(DragInput), nameof(DragInput.Kill)),
            (typeof(CallToActionButton), nameof(CallToActionButton.Show)),
        ];
        screen.Press();
        screen.Release();
        screen.Test.Frames(40);
        Assert.Equal(1, sign.Require<SpriteRenderer>("Button").Color.A);
    }
}
