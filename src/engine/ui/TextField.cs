using System.Globalization;

namespace Engine;

/// <summary>The kind of input that a <see cref="TextField"/> accepts.</summary>
public enum TextFilter
{
    None,
    Integer,
    Decimal,
}

/// <summary>A single-line text input. A press starts editing; Enter or a press elsewhere ends it.</summary>
public sealed class TextField : Control
{
    [Authored]
    string _value = "";

    int _caret;
    int _selectionEnd;

    // How far the text is scrolled to the left to keep the caret visible.
    float _scrollOffset;

    /// <summary>The field's text. Changing it from code also raises <see cref="Changed"/>.</summary>
    public string Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            SetSilently(value);
            Changed.Raise(value);
        }
    }

    /// <summary>The text component that displays the value.</summary>
    public Text? Text { get; set; }

    /// <summary>An object that is active while the field is empty and not being edited.</summary>
    public SceneObject? Placeholder { get; set; }

    public TextFilter Filter { get; set; }

    public Signal<string> Changed { get; } = new();

    /// <summary>Raised with the value whenever editing ends, even if nothing was changed.</summary>
    public Signal<string> EditingEnded { get; } = new();

    /// <summary>Sets the value without raising <see cref="Changed"/>.</summary>
    public void SetSilently(string value)
    {
        _value = value;
        _caret = Math.Min(_caret, value.Length);
        _selectionEnd = _caret;
        ShowValue();
    }

    /// <summary>Selects the whole text, so that whatever is typed next replaces it.</summary>
    public void SelectAll()
    {
        (_caret, _selectionEnd) = (_value.Length, 0);
        ShowValue();
    }

    /// <summary>Types a text as a keyboard would, and starts editing if necessary. For keys on the screen.</summary>
    public void Type(string text)
    {
        ContinueEditing();
        ReplaceSelection(text);
    }

    /// <summary>Acts like the Backspace key, and starts editing if necessary.</summary>
    public void Backspace()
    {
        ContinueEditing();
        Erase(PreviousBoundary(_caret));
    }

    /// <summary>Acts like the Enter key: raises <see cref="EditingEnded"/>.</summary>
    public void Submit()
    {
        ContinueEditing();
        World.Ui.Focused = null;
    }

    void ContinueEditing() => World.Ui.Focused = this;

    public override void OnPointerDown(UiPointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!InteractableInTree)
            return;
        World.Ui.Focused = this;
        if (Text.OrNull()?.Object.Rect is { } rect && pointer.PositionIn(rect) is { } point)
            MoveCaret(Text!.CharacterAt(point), false);
    }

    protected internal override void OnCreated() => ShowValue();

    internal override void OnActiveChanged(bool on)
    {
        base.OnActiveChanged(on);
        if (!on && World.Ui.Focused == this)
            World.Ui.Focused = null;
    }

    internal void EndEditing()
    {
        ShowValue();
        for (var node = Object; node is not null; node = node.Parent)
            if (node.IsMarkedForDestruction)
                return;
        EditingEnded.Raise(_value);
    }

    internal void Handle(Keystroke stroke)
    {
        var extendSelection = stroke.HasShift;
        switch (stroke.Key)
        {
            case Key.Left:
                MoveCaret(
                    extendSelection || _caret == _selectionEnd
                        ? PreviousBoundary(_caret)
                        : Math.Min(_caret, _selectionEnd),
                    extendSelection
                );
                break;
            case Key.Right:
                MoveCaret(
                    extendSelection || _caret == _selectionEnd ? NextBoundary(_caret) : Math.Max(_caret, _selectionEnd),
                    extendSelection
                );
                break;
            case Key.Home:
                MoveCaret(0, extendSelection);
                break;
            case Key.End:
                MoveCaret(_value.Length, extendSelection);
                break;
            case Key.A when stroke.HasControl:
                SelectAll();
                break;
            case Key.Backspace:
                Erase(PreviousBoundary(_caret));
                break;
            case Key.Delete:
                Erase(NextBoundary(_caret));
                break;
            case Key.Enter when !stroke.IsRepeat:
                World.Ui.Focused = null;
                break;
        }
        foreach (var character in stroke.Text)
            if (!char.IsControl(character))
                ReplaceSelection(character.ToString());
    }

    void Erase(int to)
    {
        if (_caret == _selectionEnd)
            _selectionEnd = to;
        ReplaceSelection("");
    }

    /// <summary>Replaces the selection with a text, unless the filter rejects the result.</summary>
    void ReplaceSelection(string text)
    {
        var start = Math.Min(_caret, _selectionEnd);
        var changed = _value.Remove(start, Math.Abs(_caret - _selectionEnd)).Insert(start, text);
        if (text != "" && !Accepts(changed))
            return;
        _caret = _selectionEnd = start + text.Length;
        if (changed == _value)
            return;
        _value = changed;
        ShowValue();
        Changed.Raise(changed);
    }

    bool Accepts(string text)
    {
        if (Filter == TextFilter.None)
            return true;
        var digits = text.AsSpan(text.StartsWith('-') ? 1 : 0);
        var point = Filter == TextFilter.Decimal ? digits.IndexOf('.') : -1;
        for (var i = 0; i < digits.Length; i++)
            if (!char.IsAsciiDigit(digits[i]) && i != point)
                return false;
        return true;
    }

    void MoveCaret(int to, bool extendSelection)
    {
        _caret = to;
        if (!extendSelection)
            _selectionEnd = to;
        ShowValue();
    }

    // The caret moves by grapheme clusters, which can span several chars.
    int NextBoundary(int index) =>
        index + (index < _value.Length ? StringInfo.GetNextTextElementLength(_value, index) : 0);

    int PreviousBoundary(int index)
    {
        var before = 0;
        for (var next = NextBoundary(0); next < index; next = NextBoundary(next))
            before = next;
        return before;
    }

    void ShowValue()
    {
        if (!IsCreated)
            return;
        var isEdited = World.Ui.Focused == this;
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
        var scrollOffset = 0f;
        if (isEdited)
        {
            var caret = Text.CaretX(_caret);
            scrollOffset = Math.Clamp(_scrollOffset, caret - rect.Size.X, caret);
        }
        rect.AnchoredPosition += new System.Numerics.Vector2(_scrollOffset - scrollOffset, 0);
        _scrollOffset = scrollOffset;
    }
}
