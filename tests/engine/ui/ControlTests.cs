/*
 * Drives buttons, toggles, sliders and drop-downs with simulated pointers and checks their state,
 * looks and events. UiFixture supplies the world, the canvas and pointer calls; positions are
 * given from the middle, so a box 100 wide at 0 reaches from -50 to 50. Most expectations are read
 * right after a call, so controls must react at once, and frames are stepped only where something
 * moves gradually. Events gather in the test world's list until they are taken.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ControlTests : IDisposable
{
    readonly UiFixture _ui = new();

    public void Dispose() => _ui.Dispose();

    World World => _ui.World;

    static Sprite Sprite(string name) =>
        new()
        {
            Name = name,
            Texture = new Texture(4, 4),
            Region = new Rect(0, 0, 4, 4),
            Size = new Vector2(4),
        };

    [Fact]
    public void A_button_shows_its_hovered_and_pressed_states()
    {
        // The face lies over the whole box, so its image must not block pointers; the box itself
        // is then the one that is hit.
        var face = new SceneObject("Face")
        {
            UiRect.Fill(),
            new Image { BlocksPointers = false },
        };
        var button = new Button
        {
            PressedSprite = Sprite("pressed"),
            HoveredSprite = Sprite("hovered"),
            Face = face,
        };
        var box = _ui.Add("box", 0, 0, 100, 50, button);
        box.Add(face);
        var image = button.TargetImage = box.Get<Image>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        // With game time standing still, the face can only move if its animation runs on real
        // time.
        World.Time.Scale = 0;

        _ui.Press(0, 0);
        Assert.Equal("pressed", image!.OverrideSprite?.Name);
        _ui.Test.Frames(10);
        Assert.Equal(-4, face.LocalPosition.Y, 0.001f);
        // Leaving while the pointer is down shows the normal state but keeps the press: coming
        // back shows it pressed again, and the release counts as a click.
        _ui.Move(200, 0);
        Assert.Equal(ControlState.Normal, button.State);
        _ui.Move(0, 0);
        Assert.Equal(ControlState.Pressed, button.State);
        _ui.Release(0, 0);
        Assert.Equal("hovered", image.OverrideSprite?.Name);
        _ui.Test.Frames(20);
        Assert.Equal(0, face.LocalPosition.Y, 0.001f);
        Assert.Equal(1, clicks);

        // Clicking the second mouse button doesn't end the hover.
        _ui.Press(0, 0, pointer: 1);
        _ui.Release(0, 0, pointer: 1);
        Assert.Equal(ControlState.Hovered, button.State);

        // Deactivating a pressed button resets its state.
        _ui.Press(0, 0);
        _ui.Test.Frames(10);
        // No frame is stepped before the asserts, so the reset, including the face's offset, must
        // happen at once and not as an animation.
        box.Active = false;
        box.Active = true;
        Assert.Equal((ControlState.Normal, 0f), (button.State, face.LocalPosition.Y));
        Assert.Null(image.OverrideSprite);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_disabled_button_receives_pointer_events_but_does_not_click(bool byGroup)
    {
        var button = new Button { DisabledSprite = Sprite("off") };
        // The listener sits on the same object as the button and shows that pointer events still
        // arrive while the button itself ignores the click.
        var box = _ui.Add("box", 0, 0, 100, 50, button, new PressListener { Events = _ui.Test.Events });
        button.TargetImage = box.Get<Image>();
        var group = new CanvasGroup();
        _ui.Canvas.Add(group);
        var clicks = 0;
        button.Clicked.Add(() => clicks++);

        void SetInteractable(bool on)
        {
            // The group is on the canvas, above the button, so this way the setting has to reach
            // the button from an ancestor.
            if (byGroup)
                group.Interactable = on;
            else
                button.Interactable = on;
        }

        SetInteractable(false);
        Assert.Equal("off", button.TargetImage!.OverrideSprite?.Name);
        _ui.Click(0, 0);
        Assert.Equal("box.down box.up box.click", _ui.Test.TakeEvents());
        Assert.Equal(0, clicks);
        SetInteractable(true);
        _ui.Click(0, 0);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_toggle_raises_Changed_unless_it_is_set_silently()
    {
        var mark = new SceneObject("mark");
        var toggle = new Toggle { Checkmark = mark };
        _ui.Add("box", 0, 0, 50, 50, toggle).Add(mark);
        // Notes the mark's state during the event, so "True:True" also proves that the mark is
        // updated before Changed is raised.
        toggle.Changed.Add(on => _ui.Test.Events.Add($"{on}:{mark.Active}"));

        Assert.False(mark.Active);
        // Already the value, so no event follows.
        toggle.Value = false;
        toggle.Value = true;
        // Hides the mark without an event. The next click therefore turns the toggle on again,
        // which gives the second "True:True".
        toggle.SetSilently(false);
        Assert.False(mark.Active);
        _ui.Click(0, 0);
        _ui.Click(0, 0);
        Assert.Equal("True:True True:True False:False", _ui.Test.TakeEvents());
    }

    [Fact]
    public void A_slider_clamps_its_value_and_follows_the_pointer()
    {
        var bar = new UiRect { AnchorMin = Vector2.Zero };
        var slider = new Slider
        {
            Max = 10,
            WholeNumbers = true,
            Fill = bar,
        };
        _ui.Add("box", 0, 0, 100, 20, slider).Add(new SceneObject("bar") { bar });
        slider.Changed.Add(value => _ui.Test.Events.Add($"{value}"));

        // 7.4 is rounded to 7. Raising Max to 20 changes nothing, lowering it to 5 pulls the value
        // down with an event, and raising it again doesn't bring 7 back. Setting 5 once more is no
        // change, and -3 becomes 0.
        slider.Value = 7.4f;
        slider.Max = 20;
        slider.Max = 5;
        slider.Max = 10;
        slider.Value = 5;
        slider.Value = -3;
        slider.SetSilently(2);
        Assert.Equal("7 5 0", _ui.Test.TakeEvents());
        Assert.Equal(0.2f, bar.AnchorMax.X);

        // The box spans -50 to 50 for values 0 to 10, so -19 gives 3.1, rounded to 3, -14 gives
        // 3.6, so 4, and 12 gives 6.2, so 6. The drag goes on outside the box, and 90 is clamped
        // to 10.
        _ui.Press(-19, 0);
        _ui.Move(-14, 0);
        _ui.Move(12, 50);
        _ui.Release(90, 0);
        Assert.Equal("3 4 6 10", _ui.Test.TakeEvents());
        slider.Interactable = false;
        _ui.Click(0, 0);
        Assert.Equal(10, slider.Value);

        // With a track shorter than the slider, the handle still ends up under the pointer.
        slider.Interactable = true;
        var handle = slider.Handle = UiRect.Box(0, 0, 20, 20);
        slider.Object.Add(
            new SceneObject("way")
            {
                UiRect.Fill(10),
                new SceneObject("handle") { handle },
            }
        );
        // The track is inset by 10 on both sides and spans -40 to 40, so 24 is exactly value 8 and
        // the handle stands there. Measured against the whole slider, it would be 7.4, rounded to
        // 7, with the handle at 16.
        _ui.Click(24, 0);
        Assert.Equal(24, handle.Object.Position.X, 0.01f);
    }

    [Fact]
    public void A_drop_down_opens_on_top_and_calls_the_selected_option()
    {
        World.Ui.Fonts[""] = Fonts.Andika();
        // The template hangs below the box, from -10 to -70, with room for three rows of 20. Their
        // centres are at -20, -40 and -60, so a click at -40 selects "two".
        var list = new SceneObject("list", active: false)
        {
            UiRect.At(new Vector2(0.5f, 0), 0, -30, 100, 60),
            new VerticalLayout(),
            new SceneObject("row")
            {
                UiRect.Box(0, 0, 100, 20),
                new Image(),
                new Button(),
                new SceneObject("name") { UiRect.Fill(), new Text() },
            },
        };
        var caption = new Text();
        var dropDown = new DropDown { ListTemplate = list, Caption = caption };
        var box = _ui.Add("box", 0, 0, 100, 20, dropDown);
        box.Add(new SceneObject("caption") { UiRect.Fill(), caption });
        box.Add(list);
        // Lies behind the open list and sticks out beside it, to show which clicks get through.
        _ui.Add("neighbour", 0, -40, 300, 60, new PressListener { Events = _ui.Test.Events });
        foreach (var name in new[] { "one", "two", "three" })
            dropDown.Options.Add(new DropDownOption(name, () => _ui.Test.Events.Add($"{name}:{caption.Value}")));

        // Selecting in code shows the caption but runs no option: the events taken later hold only
        // "two:two", which also shows that the caption changes before the action runs.
        dropDown.SelectedIndex = 0;
        Assert.Equal("one", caption.Value);
        _ui.Click(0, 0);
        Assert.True(dropDown.IsOpen);
        _ui.Click(0, -40);
        Assert.Equal("two:two", _ui.Test.TakeEvents());
        Assert.False(dropDown.IsOpen);

        _ui.Click(0, 0);
        // Beside the list but on the neighbour. This click only closes the list; the neighbour's
        // events come from the next one.
        _ui.Click(120, -40);
        Assert.False(dropDown.IsOpen);
        _ui.Click(0, -40);
        Assert.Equal("neighbour.down neighbour.up neighbour.click", _ui.Test.TakeEvents());
        Assert.Equal(1, dropDown.SelectedIndex);
    }
}
