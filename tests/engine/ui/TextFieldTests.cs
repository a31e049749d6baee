/*
 * Tests text entry from simulated keys, typed text and clicks: which field has the focus, how the
 * caret and the selection move, and which events are raised. The constructor builds one field with
 * a hint and a text child, and logs its Changed and EditingEnded events in the fixture. Input is
 * queued on the world and takes effect when frames run, so a test must advance frames before it
 * reads a value. Some tests add a second field at Y = 100 to move the focus to.
 */
namespace Engine.Tests;

public sealed class TextFieldTests : IDisposable
{
    readonly UiFixture _ui = new();
    readonly Text _text = new() { Horizontal = HorizontalAlign.Left };
    readonly TextField _field = new();
    readonly SceneObject _box;

    public TextFieldTests()
    {
        _ui.World.Ui.Fonts[""] = Fonts.Andika();
        _field.Text = _text;
        _field.Placeholder = new SceneObject("hint");
        _box = new SceneObject("field")
        {
            UiRect.Box(0, 0, 100, 30),
            new Image(),
            _field,
            _field.Placeholder,
            new SceneObject("text") { UiRect.Fill(5), _text },
        };
        _ui.Canvas.Add(_box);
        _field.Changed.Add(text => _ui.Test.Events.Add($"changed:{text}"));
        _field.EditingEnded.Add(text => _ui.Test.Events.Add($"ended:{text}"));
    }

    public void Dispose() => _ui.Dispose();

    void Type(string text)
    {
        _ui.World.Input.Type(text);
        _ui.Test.Frames(1);
    }

    /// <summary>
    /// Reading this also empties the log, so each assertion sees just the events since the last
    /// read.
    /// </summary>
    string Events => _ui.Test.TakeEvents();

    [Fact]
    public void Typing_goes_to_the_pressed_field_until_editing_ends()
    {
        // No field has the focus yet, so this text must vanish; the first event below is for "a".
        Type("x");
        _ui.Click(0, 0);
        Assert.False(_field.Placeholder!.Active);
        Type("a");
        Type("b");
        _ui.Tap(Key.Enter);
        Type("c");
        Assert.Equal("changed:a changed:ab ended:ab", Events);

        _ui.Click(0, 0);
        // A click outside the field ends editing, and the event is raised even though the text did
        // not change.
        _ui.Click(0, 100);
        Assert.Equal("ended:ab", Events);
        // Assigning an equal value a second time raises no event, and SetSilently raises none but
        // still updates the shown text.
        _field.Value = "";
        _field.Value = "";
        _field.SetSilently("new");
        Assert.Equal("changed:", Events);
        Assert.Equal("new", _text.Value);
    }

    [Fact]
    public void Only_one_field_is_edited_and_a_destroyed_one_ends_silently()
    {
        var other = new TextField();
        _ui.Add("other", 0, 100, 100, 30, other);
        _ui.Click(0, 0);
        _ui.Click(0, 100);
        Assert.Same(other, _ui.World.Ui.Focused);
        Assert.Equal("ended:", Events);

        // Destroying the focused field must clear the focus without raising EditingEnded.
        _ui.World.Ui.Focused = _field;
        _box.Destroy();
        _ui.Test.Frames(1);
        Assert.Null(_ui.World.Ui.Focused);
        Assert.Equal("", Events);
    }

    /// <summary>
    /// A minus sign is accepted only at the start, and Decimal takes a single point, so the later
    /// ones are dropped while the digits after them stay. Even without a filter, the line break is
    /// removed.
    /// </summary>
    [Theory]
    [InlineData(TextFilter.Integer, "-1-2.5a3", "-1253")]
    [InlineData(TextFilter.Decimal, "-1-2.5.a3", "-12.53")]
    [InlineData(TextFilter.None, "-1 a\n", "-1 a")]
    public void The_filter_rejects_other_characters(TextFilter filter, string typed, string expected)
    {
        _field.Filter = filter;
        _ui.World.Ui.Focused = _field;
        Type(typed);
        Assert.Equal(expected, _field.Value);
    }

    /// <summary>
    /// The caret starts at the end, and a plus sign means that Shift is held. A letter and its
    /// accent count as one step, so "Home Delete Delete" removes three chars and leaves "dé". With
    /// a selection, typing or deleting replaces all of it, while Left and Right only collapse it to
    /// that side: "+Home Left x" types at the start.
    /// </summary>
    [Theory]
    [InlineData("Left Left x", "ab\u0301xdé")]
    [InlineData("Left Backspace", "ab\u0301é")]
    [InlineData("Left Left Left x", "axb\u0301dé")]
    [InlineData("Home Delete Delete", "dé")]
    [InlineData("Home Right End Backspace", "ab\u0301d")]
    [InlineData("+Left +Left x", "ab\u0301x")]
    [InlineData("Home +Right +Right Delete", "dé")]
    [InlineData("Home +End Right x", "ab\u0301déx")]
    [InlineData("+Home Left x", "xab\u0301dé")]
    [InlineData("+Home Backspace x", "x")]
    public void Keys_move_the_caret_and_edit(string keys, string expected)
    {
        // The second letter has a combining accent.
        _field.Value = "ab\u0301dé";
        _ui.World.Ui.Focused = _field;
        _ui.Tap(Key.End);
        foreach (var key in keys.Split(' '))
        {
            if (key == "x")
            {
                Type("x");
                continue;
            }
            if (key[0] == '+')
                _ui.World.Input.Press(Key.LeftShift);
            _ui.Tap(Enum.Parse<Key>(key.TrimStart('+')));
            _ui.World.Input.Release(Key.LeftShift);
            _ui.Test.Frames(1);
        }
        Assert.Equal(expected, _field.Value);
    }

    [Fact]
    public void A_held_key_goes_down_once_and_then_repeats()
    {
        var input = _ui.World.Input;
        _field.Value = "abc";
        // The click lands to the right of the short text, which puts the caret at its end.
        _ui.Click(40, 0);
        input.Press(Key.Backspace);
        _ui.Test.Frames(1);
        Assert.True(input.WasPressed(Key.Backspace));
        input.Repeat(Key.Backspace);
        _ui.Test.Frames(1);
        Assert.False(input.WasPressed(Key.Backspace));
        // The key is still down, but without another repeat nothing more is deleted: "abc" loses
        // two letters, one for the press and one for the repeat.
        _ui.Test.Frames(1);
        Assert.Equal("a", _field.Value);
    }

    [Fact]
    public void In_a_slow_frame_clicks_keys_and_texts_take_effect_in_their_order()
    {
        var other = new TextField();
        _ui.Add("other", 0, 100, 100, 30, other);
        var input = _ui.World.Input;
        // No frame runs until the whole sequence is queued. The first field gets "ab", loses "b"
        // and gets "c", which makes "ac"; the other is left with "x" and gets "w" in front of it.
        Click(0);
        input.Type("ab");
        Press(Key.Backspace);
        input.Type("c");
        Click(100);
        input.Type("xyz");
        Press(Key.Backspace);
        Press(Key.Backspace);
        Press(Key.Home);
        input.Type("w");
        Click(0);
        // Control and A select everything, and Right collapses the selection to the end. The next
        // A comes after Control is released, so it must not select again, or the typed "a" would
        // replace "ac" instead of making "aca".
        input.Press(Key.LeftControl);
        Press(Key.A);
        input.Release(Key.LeftControl);
        Press(Key.Right);
        Press(Key.A);
        input.Type("a");
        Press(Key.Enter);
        input.Type("lost");
        _ui.Test.Frames(30);
        Assert.Equal(("aca", "wx"), (_field.Value, other.Value));
        Assert.False(input.IsDown(Key.Home));

        void Click(float y)
        {
            input.Press(0, _ui.Point(0, y));
            input.Release(0, _ui.Point(0, y));
        }

        void Press(Key key)
        {
            input.Press(key);
            input.Release(key);
        }
    }

    [Fact]
    public void A_press_sets_the_caret_and_a_long_text_scrolls_to_show_it()
    {
        _field.Value = "ill";
        // The text area starts at X = -45, 5 units inside the box, so this press falls before the
        // middle of the first letter.
        _ui.Click(-43, 0);
        Type("x");
        Assert.Equal("xill", _field.Value);

        _ui.Tap(Key.End);
        Type(new string('m', 30));
        var rect = _text.Object.Rect!;
        // The text is now wider than its area. It is shifted left until its end meets the right
        // edge, where the caret is.
        Assert.Equal(rect.Size.X, rect.AnchoredPosition.X + _text.PreferredSize.X, 0.1f);
        _ui.Tap(Key.Home);
        Assert.Equal(0, rect.AnchoredPosition.X, 0.01f);
    }
}
