/*
 * Turns the selected tool and the pointer's position into edits of the grid. A toolbar button sets
 * the current placement state, and a press on a free grid is then carried out by PlaceItems
 * according to that state. In background mode, presses and drags go to the section's scenery
 * instead. UpdateLoop redraws the placement preview each frame and keeps the program bar as wide
 * as the grid.
 */
using System.Numerics;
using Zorvane.Core;

namespace Zorvane.LevelEditor;

// The tools, and what the pointer does with them.
public sealed partial class EditorView
{
    /// <summary>
    /// These values don't follow the toolbar: position 5 there is the egg, while value 5 is Erase.
    /// Go through _tools to get from a button to its state.
    /// </summary>
    public enum PlacementState
    {
        Props = 0,
        Start = 1,
        End = 2,
        Star = 3,
        Emblem = 4,
        Erase = 5,
        EasterEgg = 6,
    }

    /// <summary>The tools in toolbar order. A tool's picture is a shared template's preview, or else an icon.</summary>
    static readonly (PlacementState State, string Button, string Label, string? Template, string? Icon)[] _tools =
    [
        (PlacementState.Props, "ItemCategoryButton", "Item", null, null),
        (PlacementState.Start, "StartFlagButton", "Start", null, "start"),
        (PlacementState.End, "EndFlagButton", "Exit", "EndFlag", null),
        (PlacementState.Star, "StarButton", "Star", "Star", null),
        (PlacementState.Emblem, "EmblemButton", "Emblem", "Emblem", null),
        (PlacementState.EasterEgg, "EasterEggButton", "Egg", "EasterEgg", null),
        (PlacementState.Erase, "EraseButton", "Erase", null, "eraser"),
    ];

    /// <summary>The buttons of <see cref="_tools"/>.</summary>
    [Authored]
    List<ItemCategoryButton> _buttons = [];

    PlacementState _currentPlacementState;

    /// <summary>The item that the props tool places; "" if the pack has none.</summary>
    string _selectedAssetName = "";

    /// <summary>
    /// Worked out on each read, so it follows a change of the pack as well as of the item.
    /// </summary>
    string SelectedAssetBundle => GridManager.BundleOf(Bundle, _selectedAssetName);

    /// <summary>
    /// Guards both placing and the preview, so that a press meant for a popup or the menu doesn't
    /// also edit the grid.
    /// </summary>
    bool IsGridFree => Services.View.GetCurrentOverlays().Count == 0 && !_settingsMenu.IsOpen;

    void SetUpTools()
    {
        // Buttons and tools are paired by position, so both lists need the same order.
        foreach (var (button, tool) in _buttons.Zip(_tools))
        {
            button.ButtonSelected.Add(HandleButtonSelected);
            // Only tools with a template get a preview here. Those with an icon received it when
            // the toolbar was built, and the props button gets its picture from
            // HandleItemSelected.
            if (tool.Template is { } name)
                button.SetImage(ModelPreviews.Of(EditorCatalogue.Find(GridManager.SharedBundle, name)));
        }
        _buttons[0].SetButtonSelected();
    }

    void HandleButtonSelected(ItemCategoryButton button)
    {
        _currentPlacementState = _tools[_buttons.IndexOf(button)].State;
        // This runs before SelectAmong updates the selection, so the picker opens when the props
        // tool is pressed while already selected; the first press only switches to it.
        if (_currentPlacementState == PlacementState.Props && button.Selected)
            PickPicture<ItemSelectOverlay>(_selectedAssetName, HandleItemSelected);
        button.SelectAmong(_buttons);
    }

    void HandleItemSelected(string name)
    {
        // The name is kept for later placing, and the button at position 0, the props tool, shows
        // what will be placed.
        _selectedAssetName = name;
        _buttons[0].SetImage(ModelPreviews.Of(EditorCatalogue.Find(Bundle, name)));
        _buttons[0].SetName(name);
    }

    /// <summary>
    /// The cases are tried in order and one press does one thing: a press that closes the menu
    /// places nothing. The last case needs the item popup to be the only open overlay. It then
    /// switches to the pressed item, and stays as it was if there is none.
    /// </summary>
    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        if (_currentEditState == EditState.Background)
            // The last drag may have ended over the toolbar, from where no release is reported.
            _gridManager.GameBackground?.HandleInputUp();
        else if (IsGridFree)
            PlaceItems(tracker.Position);
        else if (_settingsMenu.IsOpen)
            _settingsMenu.Close();
        else if (Services.View.GetCurrentOverlays().Values.ToList() is [LevelEditorItemInfoPopup])
            ShowItemAt(tracker.Position);
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        base.HandleInputUp(tracker);
        // The section may have no background, in which case there is no drag to end.
        _gridManager.GameBackground?.HandleInputUp();
    }

    void PlaceItems(Vector3 position)
    {
        // Holding left Ctrl erases with any tool, and the selected tool is back once the key is
        // released.
        switch (World.Input.IsDown(Key.LeftControl) ? PlacementState.Erase : _currentPlacementState)
        {
            case PlacementState.Props:
                // An occupied cell opens its values instead of being filled. The lookup comes
                // first, so items can be inspected even when there is nothing to place.
                if (!ShowItemAt(position) && _selectedAssetName != "")
                    _gridManager.PlaceItemInGrid(SelectedAssetBundle, _selectedAssetName, position);
                break;
            case PlacementState.Start:
                _gridManager.PlaceStartFlag(position);
                break;
            case PlacementState.End:
                _gridManager.PlaceEndFlag(position);
                break;
            case PlacementState.Star:
                _gridManager.PlaceStar(position);
                break;
            case PlacementState.Emblem:
                _gridManager.PlaceEmblem(position);
                break;
            case PlacementState.EasterEgg:
                _gridManager.PlaceEasterEgg(position);
                break;
            case PlacementState.Erase:
                _gridManager.Clear(position);
                break;
        }
    }

    /// <summary>
    /// Opens the values of the item, star or emblem at a screen position. Returns false if there is none.
    /// </summary>
    bool ShowItemAt(Vector3 position)
    {
        // A star or emblem is looked for only if the grid reports no item in the cell. The pattern
        // also requires a child object, so a cell that has the type but nothing in it doesn't
        // count.
        if (
            !_gridManager.ItemExistsInCell(position, out var item)
            && _gridManager.GetCellForScreenPosition(position)
                is { Data.Type: ItemType.Star or ItemType.Emblem, Child: { } treasure }
        )
            item = treasure;
        if (item is null)
            return false;
        RequestOverlay<LevelEditorItemInfoPopup>().SetItem(item);
        return true;
    }

    public override void UpdateLoop()
    {
        // The width is compared here each frame, so a change made elsewhere, such as by loading a
        // level, needs no call of its own.
        MatchBarToGrid();
        // Highlights last for one frame. Without this, cells the pointer has left would stay lit.
        _gridManager.UnHighlightAllCells();
        if (_currentEditState == EditState.Background)
        {
            // Scenery follows the pointer only while the press that began the drag is still held.
            if (_currentTracker is { Alive: true } held)
                _gridManager.GameBackground?.HandleInput(held);
        }
        else if (_currentPlacementState == PlacementState.Props && _selectedAssetName != "" && IsGridFree)
        {
            var mouse = new Vector3(World.Input.Pointer(0).Position, 0);
            _gridManager.VisualiseItemPlacement(SelectedAssetBundle, _selectedAssetName, mouse);
        }
    }
}
