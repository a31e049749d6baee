/*
 * Drives buttons, toggles, sliders and drop-downs through simulated pointers and checks the state,
 * pictures and events that come of it. Each test puts its control on the shared Stage, whose
 * pointer calls also run a frame, and many then read what was written into Test.Events. Positions
 * are interface units from the canvas's middle, so a box 100 wide at 0 reaches from -50 to 50.
 */
using System.Numerics;

namespace Engine.Tests.Interfaces;

public sealed class ControlTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    World World => _stage.World;

    static Sprite Sprite(string name) =>
        new()
        {
            Name = name,
            Texture = new Texture(4, 4),
            Region = new Rect(0, 0, 4, 4),
            Size = new Vector2(4),
        };

    [Fact]
    public void A_button_shows_how_it_is_touched()
    {
        var face = new SceneObject("Face")
        {
            UiRect.Fill(),
            new Image { CatchesPointers = false },
        };
        var button = new Button
        {
            PressedSprite = Sprite("pressed"),
            HoveredSprite = Sprite("hovered"),
            Face = face,
        };
        var box = _stage.Add("box", 0, 0, 100, 50, button);
        box.Add(face);
        var picture = button.Picture = box.Get<Image>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        // Game time stands still, so the face has to move by something other than scaled time.
        World.Time.Scale = 0;

        _stage.Press(0, 0);
        Assert.Equal("pressed", picture!.StandIn?.Name);
        _stage.Test.Frames(10);
        Assert.Equal(-4, face.LocalPosition.Y, 0.001f);
        // 200 lies outside the box, which ends at 50: the held button looks usual there and
        // pressed again once the pointer returns.
        _stage.Move(200, 0);
        Assert.Equal(ControlState.Usual, button.State);
        _stage.Move(0, 0);
        Assert.Equal(ControlState.Pressed, button.State);
        _stage.Release(0, 0);
        Assert.Equal("hovered", picture.StandIn?.Name);
        _stage.Test.Frames(20);
        Assert.Equal(0, face.LocalPosition.Y, 0.001f);
        Assert.Equal(1, clicks);

        // The mouse's other button comes and goes, the mouse stays.
        _stage.Press(0, 0, pointer: 1);
        _stage.Release(0, 0, pointer: 1);
        Assert.Equal(ControlState.Hovered, button.State);

        // Hidden while it is pressed, it comes back as if nothing had been.
        _stage.Press(0, 0);
        _stage.Test.Frames(10);
        box.Active = false;
        box.Active = true;
        Assert.Equal((ControlState.Usual, 0f), (button.State, face.LocalPosition.Y));
        Assert.Null(picture.StandIn);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_button_that_is_off_hears_pointers_but_does_not_click(bool byGroup)
    {
        var button = new Button { OffSprite = Sprite("off") };
        var box = _stage.Add("box", 0, 0, 100, 50, button, new PressListener { Events = _stage.Test.Events });
        button.Picture = box.Get<Image>();
        var group = new CanvasGroup();
        _stage.Canvas.Add(group);
        var clicks = 0;
        button.Clicked.Add(() => clicks++);

        // Switches the button by the way under test: through a group on the canvas above it, or by
        // itself.
        void Use(bool on)
        {
            if (byGroup)
                group.Interactable = on;
            else
                button.Interactable = on;
        }

        Use(false);
        Assert.Equal("off", button.Picture!.StandIn?.Name);
        _stage.Click(0, 0);
        // The listener on the same object hears the whole click; only Clicked is held back.
        Assert.Equal("box.down box.up box.click", _stage.Test.TakeEvents());
        Assert.Equal(0, clicks);
        Use(true);
        _stage.Click(0, 0);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_toggle_tells_of_each_change_but_the_quiet_ones()
    {
        var mark = new SceneObject("mark");
        var toggle = new Toggle { Mark = mark };
        _stage.Add("box", 0, 0, 50, 50, toggle).Add(mark);
        toggle.Changed.Add(on => _stage.Test.Events.Add($"{on}:{mark.Active}"));

        Assert.False(mark.Active);
        // Already false, so this tells nothing. The handler writes the mark's state too, which
        // shows that the mark changes before Changed is raised.
        toggle.Value = false;
        toggle.Value = true;
        toggle.SetQuietly(false);
        Assert.False(mark.Active);
        _stage.Click(0, 0);
        _stage.Click(0, 0);
        Assert.Equal("True:True True:True False:False", _stage.Test.TakeEvents());
    }

    [Fact]
    public void A_slider_keeps_within_its_limits_and_follows_the_pointer()
    {
        var bar = new UiRect { AnchorMin = Vector2.Zero };
        var slider = new Slider
        {
            Max = 10,
            Whole = true,
            Bar = bar,
        };
        _stage.Add("box", 0, 0, 100, 20, slider).Add(new SceneObject("bar") { bar });
        slider.Changed.Add(value => _stage.Test.Events.Add($"{value}"));

        // 7.4 becomes 7. Raising Max to 20 changes nothing, lowering it to 5 pulls the value down
        // and tells of 5, and raising it again does not bring 7 back. Setting 5 once more is no
        // change, -3 stops at 0, and SetQuietly tells nothing.
        slider.Value = 7.4f;
        slider.Max = 20;
        slider.Max = 5;
        slider.Max = 10;
        slider.Value = 5;
        slider.Value = -3;
        slider.SetQuietly(2);
        Assert.Equal("7 5 0", _stage.Test.TakeEvents());
        Assert.Equal(0.2f, bar.AnchorMax.X);

        // -19 is 0.31 of the way from -50 to 50, so 3.1, which becomes 3; 12 gives 6.2 and so 6,
        // even with the pointer above the box; 90 lies past the end and gives 10.
        _stage.Press(-19, 0);
        _stage.Move(12, 50);
        _stage.Release(90, 0);
        Assert.Equal("3 6 10", _stage.Test.TakeEvents());
        slider.Interactable = false;
        _stage.Click(0, 0);
        Assert.Equal(10, slider.Value);

        // A handle that keeps within the slider's ends is under the pointer all the way.
        slider.Interactable = true;
        var handle = slider.Handle = UiRect.Box(0, 0, 20, 20);
        slider.Object.Add(
            new SceneObject("way")
            {
                UiRect.Fill(10),
                new SceneObject("handle") { handle },
            }
        );
        // The way is 10 shorter at both ends, from -40 to 40: 24 is 0.8 of it, so the value is 8
        // and the handle stands at 24. Measured over the whole box it would be 7, with the handle
        // at 16.
        _stage.Click(24, 0);
        Assert.Equal(24, handle.Object.Position.X, 0.01f);
    }

    [Fact]
    public void A_drop_down_opens_over_everything_and_calls_the_chosen_entry()
    {
        World.Interface.Fonts[""] = Fonts.Andika();
        // Hangs below the box, from -10 to -70, so its three rows have their middles at -20, -40
        // and -60.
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
        var dropDown = new DropDown { List = list, Caption = caption };
        var box = _stage.Add("box", 0, 0, 100, 20, dropDown);
        box.Add(new SceneObject("caption") { UiRect.Fill(), caption });
        box.Add(list);
        // Covers the place of the open list and comes later in the tree, so it would take the
        // clicks if the list did not open above it.
        _stage.Add("neighbour", 0, -40, 300, 60, new PressListener { Events = _stage.Test.Events });
        foreach (var name in new[] { "one", "two", "three" })
            dropDown.Choices.Add(new Choice(name, () => _stage.Test.Events.Add($"{name}:{caption.Value}")));

        dropDown.Shown = 0;
        Assert.Equal("one", caption.Value);
        _stage.Click(0, 0);
        Assert.True(dropDown.IsOpen);
        // Hits the second row; the caption already reads "two" when the entry's action runs.
        _stage.Click(0, -40);
        Assert.Equal("two:two", _stage.Test.TakeEvents());
        Assert.False(dropDown.IsOpen);

        _stage.Click(0, 0);
        // Beside the list but on the neighbour: the click closes the list and the neighbour does
        // not hear it.
        _stage.Click(120, -40);
        Assert.False(dropDown.IsOpen);
        _stage.Click(0, -40);
        Assert.Equal("neighbour.down neighbour.up neighbour.click", _stage.Test.TakeEvents());
        Assert.Equal(1, dropDown.Shown);
    }
}
