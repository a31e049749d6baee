/*
 * Holds one line of text with a caret and a selection, and edits it by presses and keys. TakeKeys
 * turns a frame's input into calls of MoveCaret, Erase and Replace; Replace checks typed text,
 * stores the result and raises Changed. Code sets the text through Value or SetQuietly, which skip
 * that check. The selection lies between _caret and _selectionEnd and is empty where they are
 * equal. ShowValue brings Text and Placeholder in line with this state, so it has to run after the
 * state changes.
 */
using System.Globalization;

namespace Engine;

/// <summary>What a text field takes.</summary>
public enum Typing
{
    Anything,
    WholeNumber,
    DecimalNumber,
}

/// <summary>One line of text that can be typed in. A press begins the editing; Enter or a press elsewhere ends it.</summary>
public sealed class TextField : Control
{
    [Authored]
    string _value = "";

    /// <summary>
    /// Both are positions in _value, from 0 to its length. The caret is the end that moves;
    /// _selectionEnd stays behind while Shift is held.
    /// </summary>
    int _caret;
    int _selectionEnd;

    // How far the text is moved to the left so that the caret is seen.
    float _scrolled;

    /// <summary>A change from code is a change like any other.</summary>
    public string Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            SetQuietly(value);
            Changed.Raise(value);
        }
    }

    /// <summary>Where the value is shown.</summary>
    public Text? Text { get; set; }

    /// <summary>Shown while there is nothing else to show.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>
    /// Checked when text is typed, not when code sets the value or changes this property.
    /// </summary>
    public Typing Typing { get; set; }

    public Signal<string> Changed { get; } = new();

    /// <summary>Raised each time that the editing ends, also when nothing was changed.</summary>
    public Signal<string> Ended { get; } = new();

    /// <summary>
    /// Raises no signal. A caret past the new end is pulled back to it and the selection is
    /// dropped: with the caret at 5, "abc" leaves both at 3.
    /// </summary>
    public void SetQuietly(string value)
    {
        _value = value;
        _caret = Math.Min(_caret, value.Length);
        _selectionEnd = _caret;
        ShowValue();
    }

    public override void OnPointerDown(UiPointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!CanBeUsed)
            return;
        // Focus comes first, because MoveCaret calls ShowValue, which shows the caret only in the
        // focused field.
        World.Interface.Focused = this;
        if (Text.OrNull()?.Object.Rect is { } rect && pointer.On(rect) is { } point)
            MoveCaret(Text!.CharacterAt(point), false);
    }

    protected internal override void OnCreated() => ShowValue();

    internal override void Switched(bool on)
    {
        base.Switched(on);
        if (!on && World.Interface.Focused == this)
            World.Interface.Focused = null;
    }

    /// <summary>
    /// Selects the whole text, so that typing replaces it unless the caret is moved first.
    /// </summary>
    internal void BeginEditing()
    {
        (_caret, _selectionEnd) = (_value.Length, 0);
        ShowValue();
    }

    internal void EndEditing()
    {
        ShowValue();
        // A field that is doomed, itself or through an object above it, doesn't raise Ended.
        for (var at = Object; at is not null; at = at.Parent)
            if (at.IsDoomed)
                return;
        Ended.Raise(_value);
    }

    internal void TakeKeys(Input input)
    {
        foreach (var character in input.Typed)
            if (!char.IsControl(character))
                Replace(character.ToString());

        var selects = input.IsDown(Key.LeftShift) || input.IsDown(Key.RightShift);
        var controls = input.IsDown(Key.LeftControl) || input.IsDown(Key.RightControl);
        // Without Shift, an arrow key drops a selection by going to its edge: with the ends at 2
        // and 5, Left goes to 2 and Right to 5.
        if (input.IsStruck(Key.Left))
            MoveCaret(selects || _caret == _selectionEnd ? Before(_caret) : Math.Min(_caret, _selectionEnd), selects);
        if (input.IsStruck(Key.Right))
            MoveCaret(selects || _caret == _selectionEnd ? After(_caret) : Math.Max(_caret, _selectionEnd), selects);
        if (input.IsStruck(Key.Home))
            MoveCaret(0, selects);
        if (input.IsStruck(Key.End))
            MoveCaret(_value.Length, selects);
        if (controls && input.IsStruck(Key.A))
        {
            MoveCaret(0, false);
            MoveCaret(_value.Length, true);
        }
        if (input.IsStruck(Key.Backspace))
            Erase(Before(_caret));
        if (input.IsStruck(Key.Delete))
            Erase(After(_caret));
        // Comes last, so that what was typed in the same frame is in the value before the focus
        // goes.
        if (input.WentDown(Key.Enter))
            World.Interface.Focused = null;
    }

    /// <summary>
    /// Without a selection, what lies between the caret and the given position is selected first.
    /// At the edge of the text the two are equal, so Replace finds no change and raises nothing.
    /// </summary>
    void Erase(int to)
    {
        if (_caret == _selectionEnd)
            _selectionEnd = to;
        Replace("");
    }

    /// <summary>Puts a text in the place of what is selected, unless the field doesn't take it.</summary>
    void Replace(string text)
    {
        var start = Math.Min(_caret, _selectionEnd);
        var changed = _value.Remove(start, Math.Abs(_caret - _selectionEnd)).Insert(start, text);
        // Erasing isn't checked, since a value set by code may break the rule and must still be
        // removable bit by bit.
        if (text != "" && !Takes(changed))
            return;
        _caret = _selectionEnd = start + text.Length;
        if (changed == _value)
            return;
        _value = changed;
        ShowValue();
        Changed.Raise(changed);
    }

    /// <summary>
    /// Judges the whole text, not the new character. As a decimal number "-1.5" passes, while
    /// "1.2.3" fails at its second point, because only the first is exempt. Beginnings such as "",
    /// "-" and "." pass too, so the value needn't parse as a number.
    /// </summary>
    bool Takes(string text)
    {
        if (Typing == Typing.Anything)
            return true;
        var digits = text.AsSpan(text.StartsWith('-') ? 1 : 0);
        var point = Typing == Typing.DecimalNumber ? digits.IndexOf('.') : -1;
        for (var i = 0; i < digits.Length; i++)
            if (!char.IsAsciiDigit(digits[i]) && i != point)
                return false;
        return true;
    }

    void MoveCaret(int to, bool selects)
    {
        _caret = to;
        if (!selects)
            _selectionEnd = to;
        ShowValue();
    }

    // A letter can take several characters.
    int After(int at) => at + (at < _value.Length ? StringInfo.GetNextTextElementLength(_value, at) : 0);

    int Before(int at)
    {
        // Text elements are measured forwards, so this walks from the start and keeps the last
        // boundary before the position. If the second letter of three characters takes two of
        // them, the boundaries are 0, 1 and 3, and 3 leads back to 1.
        var before = 0;
        for (var next = After(0); next < at; next = After(next))
            before = next;
        return before;
    }

    void ShowValue()
    {
        if (!IsCreated)
            return;
        var isEdited = World.Interface.Focused == this;
        if (Placeholder.Exists())
            Placeholder.Active = _value == "" && !isEdited;
        if (!Text.Exists())
            return;
        Text.Wrap = false;
        Text.Value = _value;
        Text.Caret = isEdited ? _caret : null;
        Text.SelectionEnd = _selectionEnd;
        if (Text.Object.Rect is not { } rect)
            return;
        var scrolled = 0f;
        if (isEdited)
        {
            // Scrolls no further than the caret needs. In a width of 100, a caret at 130 turns a
            // scroll of 0 into 30; going back to 20 then makes it 20.
            var caret = Text.CaretX(_caret);
            scrolled = Math.Clamp(_scrolled, caret - rect.Size.X, caret);
        }
        // Adds only the difference, so the position that the text was given is kept, and comes
        // back when the scroll returns to 0 after editing.
        rect.AnchoredPosition += new System.Numerics.Vector2(_scrolled - scrolled, 0);
        _scrolled = scrolled;
    }
}
