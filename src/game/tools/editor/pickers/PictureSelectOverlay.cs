using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>
/// Base class of the pickers that show a picture of each template of the bundle "AssetBundle", with "AssetName" marked.
/// They report every press at once and stay open.
/// </summary>
public abstract class PictureSelectOverlay : BaseEditorPopup
{
    public const string AssetBundle = nameof(AssetBundle);
    public const string AssetName = nameof(AssetName);

    const float EntryWidth = 96;

    /// <summary>Has room for the picture and a name on two lines.</summary>
    const float EntryHeight = 106;

    [Authored]
    EntryList _list = null!;

    readonly List<ItemCategoryButton> _buttons = [];

    /// <summary>Raised with the name of the pressed entry's template.</summary>
    public Signal<string> OnItemSelected { get; } = new();

    /// <summary>Returns the data that any of the pickers is requested with.</summary>
    public static SObject Data(string bundle, string selected = "")
    {
        var data = new SObject();
        data.AddString(AssetBundle, bundle);
        data.AddString(AssetName, selected);
        return data;
    }

    protected abstract List<SceneObject> Entries(string bundle);

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        foreach (var template in Entries(data?.GetString(AssetBundle) ?? ""))
        {
            var button = AddButton(_list, template.Name, ModelPreviews.Of(template), HandleButtonSelected);
            if (template.Name == data?.GetString(AssetName))
                button.SetButtonSelected();
            _buttons.Add(button);
        }
        CloseAfter("Close");
    }

    void HandleButtonSelected(ItemCategoryButton button)
    {
        button.SelectAmong(_buttons);
        OnItemSelected.Raise(button.Name);
    }

    /// <summary>Appends a button, named after its entry, to a list that <see cref="ButtonList"/> has built.</summary>
    internal static ItemCategoryButton AddButton(
        EntryList list,
        string name,
        Sprite? picture,
        Action<ItemCategoryButton> selected
    )
    {
        var button = list.Add(name).Require<ItemCategoryButton>();
        button.SetImage(picture);
        button.SetName(name);
        button.ButtonSelected.Add(selected);
        return button;
    }

    /// <summary>Builds a scrolling table of picture buttons, 20 units from its window's left edge.</summary>
    internal static SceneObject ButtonList(float y, int columns, float rows) =>
        ScrollList(
            "Scroll View",
            At(20, y, columns * (EntryWidth + 4) + 8, rows * (EntryHeight + 4) + 12),
            ItemCategoryButton.Template("ItemButton", At(0, 0, EntryWidth, EntryHeight)),
            columns
        );

    /// <summary>Builds a window that holds a table of picture buttons and a button "Close".</summary>
    internal static SceneObject ButtonWindow(string title, int columns, float rows, out EntryList list)
    {
        var table = ButtonList(56, columns, rows).Bind(out list);
        var size = table.Rect!.SizeDelta;
        return Window(title, size.X + 40, size.Y + 122).With(table).With(Footer(("Close", "Close")));
    }

    protected static SceneObject Template(PictureSelectOverlay view, string title, int columns, float rows) =>
        Dialog(view, ButtonWindow(title, columns, rows, out view._list));
}
