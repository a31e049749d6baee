/*
 * Checks which taps are ignored when they follow another so closely that they were probably meant
 * for what was there before. The constructor puts a full-screen popup on a canvas above a screen
 * element; their listeners switch the popup on and off, so its Active state tells whether a tap
 * was heard. Tests place taps by counting frames and distances, and some compare the recorded
 * events instead.
 */
namespace Engine.Tests;

/// <summary>A tap on the screen opens a popup that covers it, and a tap on the popup closes it.</summary>
public sealed class StrayTapsTests : IDisposable
{
    readonly UiFixture _ui = new();
    readonly SceneObject _popup;

    public StrayTapsTests()
    {
        _popup = new SceneObject("Popup", active: false)
        {
            new UiRect(),
            new Canvas { Camera = _ui.Camera, Order = 1 },
            new SceneObject("backdrop")
            {
                UiRect.Fill(),
                new Image(),
                Toggles(open: false),
                new DragListener { Events = _ui.Test.Events },
            },
        };
        _ui.World.Add(_popup);
        _ui.Add("screen", 0, 0, 600, 300, Toggles(open: true));
    }

    public void Dispose() => _ui.Dispose();

    /// <summary>
    /// The listener records its events and also sets the popup's state on a click. The lambda reads
    /// _popup when it runs, so the constructor can call this before the field is assigned.
    /// </summary>
    PressListener Toggles(bool open) =>
        new() { Events = _ui.Test.Events, During = { ["click"] = _ => _popup.Active = open } };

    /// <summary>Clicks a number of frames after the last click began, and returns whether the popup is open.</summary>
    bool ClickAfter(int frames, float x = 0)
    {
        // A click takes two frames.
        _ui.Test.Frames(frames - 2);
        _ui.Click(x, 0);
        return _popup.Active;
    }

    /// <summary>
    /// The second press is ignored if it comes soon and near. The cases put the limit in time
    /// between 20 and 26 frames from press to press, and the limit in distance between 25 and 40
    /// units.
    /// </summary>
    [Theory]
    [InlineData(4, 0, true)]
    [InlineData(20, 25, true)]
    [InlineData(20, 40, false)]
    [InlineData(26, 0, false)]
    public void A_quick_second_tap_at_the_same_place_does_not_close_what_the_first_has_opened(
        int frames,
        float distance,
        bool staysOpen
    )
    {
        _ui.Click(0, 0);
        Assert.Equal(staysOpen, ClickAfter(frames, distance));
    }

    /// <summary>
    /// After a long press the pause since its release matters too: 12 frames are too few and 18 are
    /// enough, however long the first tap was held.
    /// </summary>
    [Theory]
    [InlineData(20, 12, true)]
    [InlineData(20, 18, false)]
    [InlineData(90, 12, true)]
    public void A_slow_first_tap_does_not_make_the_second_count(int frames, int pause, bool staysOpen)
    {
        _ui.Press(0, 0);
        _ui.Test.Frames(frames);
        _ui.Release(0, 0);
        _ui.Test.Frames(pause);
        _ui.Click(0, 0);
        Assert.Equal(staysOpen, _popup.Active);
    }

    [Fact]
    public void Nor_does_it_hit_what_the_first_has_uncovered()
    {
        _ui.Click(0, 0);
        Assert.False(ClickAfter(60));
        // The popup has just closed, so this tap lands on the screen below and must not open it
        // again.
        Assert.False(ClickAfter(10));
        Assert.True(ClickAfter(60));
    }

    [Fact]
    public void A_long_series_of_taps_is_heard_again_after_a_second()
    {
        _ui.Click(0, 0);
        // Taps that are ignored do not extend the wait forever. Those at frames 10 to 60 are
        // dropped, and the one at frame 70 closes the popup.
        for (var time = 10; time <= 60; time += 10)
            Assert.True(ClickAfter(10));
        Assert.False(ClickAfter(10));
    }

    [Fact]
    public void Quick_taps_on_neighbours_in_two_canvases_all_count()
    {
        PressListener Presses() => new() { Events = _ui.Test.Events };
        // The two elements meet at X = 0 and lie above the screen element, which ends at Y = 150.
        // The taps are quick and 10 units apart, yet they count, as none of them opens or closes
        // anything.
        _ui.Add("left", -10, 170, 20, 20, Presses());
        _ui.World.Add(
            new SceneObject
            {
                new UiRect(),
                new Canvas { Camera = _ui.Camera },
                new SceneObject("right") { UiRect.Box(10, 170, 20, 20), new Image(), Presses() },
            }
        );
        _ui.Click(-5, 170);
        _ui.Click(5, 170);
        _ui.Click(-5, 170);
        Assert.Equal(
            "left.down left.up left.click right.down right.up right.click left.down left.up left.click",
            _ui.Test.TakeEvents()
        );
    }

    [Fact]
    public void A_stray_press_may_begin_a_drag()
    {
        _ui.Click(0, 0);
        _ = _ui.Test.TakeEvents();
        _ui.Press(0, 0);
        _ui.Move(10, 0);
        _ui.Release(20, 0);
        // The ignored press yields no down, up or click, while the drag events arrive in full.
        Assert.Equal("backdrop.ready backdrop.begin backdrop.drag backdrop.drag backdrop.end", _ui.Test.TakeEvents());
    }
}
