/*
 * Drives a horizontal scroll view through simulated presses, drags and wheel steps, and checks
 * where its content comes to rest. The constructor builds the view and lets the layout settle
 * before a test starts. The tests then read the content's anchored X, which runs from 0 at the
 * start of the list to -600 at its end, since 1000 units of buttons pass through a viewport of
 * 400. Time advances by frames, 60 to the second.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ScrollViewTests : IDisposable
{
    readonly UiFixture _ui = new();
    readonly ScrollView _scroll = new() { Vertical = false };
    /// <summary>
    /// Anchor and pivot sit at the left edge, so an anchored X of 0 aligns the content with the
    /// start of the viewport. The width of 10 is provisional, as the ContentFitter replaces it with
    /// that of the buttons.
    /// </summary>
    readonly UiRect _content = new()
    {
        AnchorMin = new Vector2(0, 0.5f),
        AnchorMax = new Vector2(0, 0.5f),
        Pivot = new Vector2(0, 0.5f),
        SizeDelta = new Vector2(10, 100),
    };
    int _clicks;

    public ScrollViewTests()
    {
        // Ten buttons, each 100 wide, in a viewport that is 400 wide.
        _scroll.Content = _content;
        var view = _ui.Add("view", 0, 0, 400, 100, _scroll, new Mask());
        var content = new SceneObject("content")
        {
            _content,
            new HorizontalLayout(),
            new ContentFitter { Width = true },
        };
        view.Add(content);
        for (var i = 0; i < 10; i++)
        {
            var button = new Button();
            button.Clicked.Add(() => _clicks++);
            content.Add(new SceneObject($"{i}") { UiRect.Box(0, 0, 100, 80), new Image(), button });
        }
        _ui.Test.Frames(2);
    }

    public void Dispose() => _ui.Dispose();

    float X => _content.AnchoredPosition.X;

    /// <summary>Drags horizontally from the centre, one step per frame.</summary>
    void Drag(float distance, int frames, bool release = true)
    {
        _ui.Press(0, 0);
        for (var i = 1; i <= frames; i++)
            _ui.Move(distance * i / frames, 0);
        if (release)
            _ui.Release(distance, 0);
    }

    [Fact]
    public void A_list_of_buttons_is_dragged_without_pressing_one()
    {
        Drag(-150, 10, release: false);
        // The content follows from where the drag began, one step after the press.
        Assert.Equal(-135, X, 0.01f);
        Assert.Equal(0, _content.AnchoredPosition.Y);
        // Holding still for a second lets the drag's speed die away, so the release does not make
        // the content coast.
        _ui.Test.Frames(60);
        _ui.Release(-150, 0);
        _ui.Test.Frames(10);
        Assert.Equal(-135, X, 0.5f);
        Assert.Equal(0, _clicks);
        // A plain click does reach a button, which proves that the zero above came from the drag.
        _ui.Click(0, 0);
        Assert.Equal(1, _clicks);
    }

    [Fact]
    public void The_content_coasts_after_a_drag_until_it_is_pressed()
    {
        Drag(-100, 10);
        var (start, speed) = (X, _scroll.Velocity.X);
        // The pointer moves 10 units per frame, or 600 per second, which bounds the measured
        // speed.
        Assert.InRange(speed, -600, -300);
        _ui.Test.Frames(60);
        // DecelerationRate is the share of the speed that is left after one second.
        Assert.Equal(speed * _scroll.DecelerationRate, _scroll.Velocity.X, 1f);
        Assert.InRange(X, -400, start - 100);

        _ui.Press(0, 0);
        var stopped = X;
        _ui.Test.Frames(10);
        Assert.Equal(stopped, X);
        _ui.Release(0, 0);

        _scroll.Inertia = false;
        _scroll.Velocity = new Vector2(-500, 0);
        _ui.Test.Frames(10);
        Assert.Equal(stopped, X);
    }

    [Fact]
    public void Overscrolled_content_springs_back()
    {
        Drag(200, 5, release: false);
        // The pointer has gone 160 units beyond the start of the drag, but past the end of the
        // range the content follows by a smaller amount.
        Assert.InRange(X, 50, 100);
        _ui.Release(200, 0);
        _ui.Test.Frames(60);
        Assert.Equal(0, X, 0.01f);
        Assert.Equal(Vector2.Zero, _scroll.Velocity);

        // This is fast enough to shoot past the far end. The lowest X shows that the content
        // overshoots by a limited distance before it returns to -600.
        _scroll.Velocity = new Vector2(-20000, 0);
        var least = 0f;
        for (var i = 0; i < 120; i++)
        {
            _ui.Test.Frames(1);
            least = MathF.Min(least, X);
        }
        Assert.InRange(least, -1400, -610);
        Assert.Equal(-600, X, 0.01f);
    }

    [Fact]
    public void The_position_can_be_read_and_set_and_every_move_raises_Moved()
    {
        _scroll.Moved.Add(position => _ui.Test.Events.Add($"{position.X:0.##},{position.Y:0.##}"));
        Assert.Equal(new Vector2(0, 1), _scroll.Position);
        _scroll.Position = new Vector2(0.5f, 1);
        Assert.Equal(-300, X, 0.01f);
        _content.AnchoredPosition = new Vector2(-600, 0);
        // The content was moved directly, not through the scroll view. The frames let the view
        // notice this, and it must report the move once, not once per frame.
        _ui.Test.Frames(3);
        Assert.Equal("0.5,1 1,1", _ui.Test.TakeEvents());

        _scroll.Enabled = false;
        _ui.Test.Frames(1);
        Drag(100, 5);
        Assert.Equal(-600, X);
        // Disabling the view stops dragging, but setting the position still works and raises the
        // event at once: 0.25 * -600 = -150.
        _scroll.Position = new Vector2(0.25f, 1);
        Assert.Equal(-150, X, 0.01f);
        Assert.Equal("0.25,1", _ui.Test.TakeEvents());
    }

    [Fact]
    public void The_wheel_scrolls_as_far_as_the_ends()
    {
        _ui.Move(0, 0);
        void Wheel(float x, float y)
        {
            _ui.World.Input.Scroll(new Vector2(x, y));
            _ui.Test.Frames(1);
        }
        // One wheel step is 40 units. A view that scrolls only sideways also takes the vertical
        // wheel, where down means towards the end.
        Wheel(0, -2);
        Assert.Equal(-80, X);
        Wheel(0, 1);
        Assert.Equal(-40, X);
        Wheel(1, 0);
        Assert.Equal(-80, X);
        Wheel(0, 30);
        Assert.Equal(0, X);
        // The pointer is now above the viewport, which reaches up to 50, so the wheel must have no
        // effect.
        _ui.Move(0, 120);
        Wheel(0, -2);
        Assert.Equal(0, X);
    }
}
