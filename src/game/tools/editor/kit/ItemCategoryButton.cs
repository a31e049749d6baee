using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>A button with a picture and a name. Its owner decides whether it is marked as the selected one.</summary>
public sealed class ItemCategoryButton : LattixUGUIButton
{
    const int MaxLineLength = 14;

    [Authored]
    SceneObject _selectedState = null!;

    public bool Selected => _selectedState.Active;

    /// <summary>Raised with this button on every press.</summary>
    public ItemCategoryButtonEvent ButtonSelected { get; } = new();

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        UnsetButtonSelected();
    }

    protected override void ButtonPressed()
    {
        base.ButtonPressed();
        ButtonSelected.Raise(this);
    }

    public void SetButtonSelected() => _selectedState.Active = true;

    public void UnsetButtonSelected() => _selectedState.Active = false;

    /// <summary>Marks this button, and unmarks the others of its group.</summary>
    public void SelectAmong(IEnumerable<ItemCategoryButton> group)
    {
        foreach (var other in group)
            other.UnsetButtonSelected();
        SetButtonSelected();
    }

    public void SetImage(Sprite? sprite) => (Icon.Sprite, Icon.Enabled) = (sprite, sprite is not null);

    /// <summary>Shows a template's name. A long one is split into its words, on two lines.</summary>
    public void SetName(string text)
    {
        Label.Wrap = text.Length > MaxLineLength;
        Label.Value = Label.Wrap
            ? string.Concat(
                text.Select(static (letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}")
            )
            : text;
    }

    internal static SceneObject Template(string name, UiRect rect, string text = "", string? icon = null)
    {
        var (width, height) = (rect.SizeDelta.X, rect.SizeDelta.Y);
        var size = MathF.Min(ModelPreviews.Size, height - 26);
        var button = new ItemCategoryButton
        {
            Icon = new Image { KeepAspect = true, BlocksPointers = false },
        };
        button.Icon.Sprite = icon is null ? null : GetSprite(icon);
        button.Icon.Enabled = icon is not null;
        var template = PushButton(
            name,
            rect,
            Cream,
            button,
            Picture("Selected", UiRect.Fill(), "box", Sun).Bind(out button._selectedState),
            new SceneObject("Image") { At((width - size) / 2, 4, size, size), button.Icon },
            EditorKit.Label(
                text,
                At(5, height - 38, width - 10, 32),
                size: 13,
                align: HorizontalAlign.Center,
                name: "Name"
            )
        );
        (button.Label.Wrap, button.Label.MinSize, button.Label.Vertical) = (false, 8, VerticalAlign.Bottom);
        return template;
    }
}

public sealed class ItemCategoryButtonEvent : Signal<ItemCategoryButton>;
