using System.Numerics;

namespace Engine;

/// <summary>An entry of a drop-down list, and what choosing it does.</summary>
public sealed record Choice(string Name, Action? Chosen = null);

/// <summary>Shows one of several choices, and all of them in a list when it is clicked.</summary>
public sealed class DropDown : Control, IPointerClick
{
    SceneObject? _open;

    /// <summary>May be filled anew at any time.</summary>
    [NotAuthored]
    public List<Choice> Choices { get; set; } = [];

    /// <summary>Number of the choice that it shows, -1 for none. Setting it chooses nothing.</summary>
    [NotAuthored]
    public int Shown
    {
        get;
        set
        {
            field = value;
            if (Caption.Exists())
                Caption.Value = value >= 0 && value < Choices.Count ? Choices[value].Name : "";
        }
    } = -1;

    /// <summary>Where the shown choice stands.</summary>
    public Text? Caption { get; set; }

    /// <summary>A hidden object below this one that the list is copied from; the first button in it is the first row.</summary>
    public SceneObject? List { get; set; }

    public bool IsOpen => _open.Exists();

    public void OnPointerClick(UiPointer pointer)
    {
        if (CanBeUsed && !IsOpen)
            Open();
    }

    internal override void Switched(bool on)
    {
        base.Switched(on);
        Close();
    }

    void Open()
    {
        if (!List.Exists())
            return;
        // Over everything else in the canvas, on a ground that closes it when it is pressed anywhere else.
        var ground = new Button();
        ground.Clicked.Add(Close);
        _open = new SceneObject("Choices")
        {
            UiRect.Fill(),
            new Image { Color = Color.Clear },
            ground,
        };
        var canvas = Object.GetAbove<Canvas>()?.Object ?? Object.Root;
        canvas.Add(_open);

        var list = List.Copy(List.Parent);
        var middle = new Vector2(0.5f);
        list.Rect?.Reanchor(middle, middle);
        list.SetParent(_open);
        if (list.GetBelow<Button>(inactiveToo: true)?.Object is { } pattern)
        {
            for (var i = 0; i < Choices.Count; i++)
                AddRow(pattern, i);
            pattern.Destroy(atOnce: true);
        }
        list.Active = true;
    }

    void AddRow(SceneObject pattern, int number)
    {
        var choice = Choices[number];
        var row = pattern.Copy(pattern.Parent, choice.Name);
        if (row.GetBelow<Text>(inactiveToo: true) is { } text)
            text.Value = choice.Name;
        row.Get<Button>()!
            .Clicked.Add(() =>
            {
                Close();
                Shown = number;
                choice.Chosen?.Invoke();
            });
        row.Active = true;
    }

    void Close()
    {
        if (_open.Exists())
            _open.Destroy();
        _open = null;
    }
}
