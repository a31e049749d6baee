using System.Numerics;

namespace Engine;

/// <summary>An option of a drop-down list, with a callback for when the user selects it.</summary>
public sealed record DropDownOption(string Name, Action? OnSelected = null);

/// <summary>A control that shows the selected option and opens a list of all options when clicked.</summary>
public sealed class DropDown : Control, IPointerClick
{
    SceneObject? _popup;

    /// <summary>The options to list. They may be replaced at any time.</summary>
    [NotAuthored]
    public List<DropDownOption> Options { get; set; } = [];

    /// <summary>Index of the selected option, or -1 for none. Setting it doesn't call the option's callback.</summary>
    [NotAuthored]
    public int SelectedIndex
    {
        get;
        set
        {
            field = value;
            if (Caption.Exists())
                Caption.Value = value >= 0 && value < Options.Count ? Options[value].Name : "";
        }
    } = -1;

    /// <summary>The text that shows the selected option's name.</summary>
    public Text? Caption { get; set; }

    /// <summary>
    /// An inactive descendant that is copied to make the open list. Its first button is the template for each row.
    /// </summary>
    public SceneObject? ListTemplate { get; set; }

    public bool IsOpen => _popup.Exists();

    public void OnPointerClick(UiPointer pointer)
    {
        if (InteractableInTree && !IsOpen)
            Open();
    }

    internal override void OnActiveChanged(bool on)
    {
        base.OnActiveChanged(on);
        Close();
    }

    void Open()
    {
        if (!ListTemplate.Exists())
            return;
        // The list goes on top of the canvas, over an invisible backdrop that closes it on a click elsewhere.
        var backdrop = new Button();
        backdrop.Clicked.Add(Close);
        _popup = new SceneObject("Choices")
        {
            UiRect.Fill(),
            new Image { Color = Color.Clear },
            backdrop,
        };
        var canvas = Object.GetInParents<Canvas>()?.Object ?? Object.Root;
        canvas.Add(_popup);

        var list = ListTemplate.Copy(ListTemplate.Parent);
        var center = new Vector2(0.5f);
        list.Rect?.Reanchor(center, center);
        list.SetParent(_popup);
        if (list.GetInChildren<Button>(includeInactive: true)?.Object is { } rowTemplate)
        {
            for (var i = 0; i < Options.Count; i++)
                AddRow(rowTemplate, i);
            rowTemplate.Destroy(immediately: true);
        }
        list.Active = true;
    }

    void AddRow(SceneObject rowTemplate, int index)
    {
        var option = Options[index];
        var row = rowTemplate.Copy(rowTemplate.Parent, option.Name);
        if (row.GetInChildren<Text>(includeInactive: true) is { } text)
            text.Value = option.Name;
        row.Require<Button>()
            .Clicked.Add(() =>
            {
                Close();
                SelectedIndex = index;
                option.OnSelected?.Invoke();
            });
        row.Active = true;
    }

    void Close()
    {
        if (_popup.Exists())
            _popup.Destroy();
        _popup = null;
    }
}
