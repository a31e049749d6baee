using System.Numerics;
using Zorvane.Core.Data;

namespace Zorvane.Core;

// Level editor: placing and erasing with the pointer. A screen position outside the grid changes nothing.
public sealed partial class GridManager
{
    /// <summary>The cells that the item of the last placement test would cover.</summary>
    readonly List<GridCell> _coveredCells = [];

    /// <summary>Moves the hero's start to the cell under a screen position.</summary>
    public void PlaceStartFlag(Vector3 position)
    {
        if (GetCellForScreenPosition(position) is not { } cell)
            return;
        foreach (var start in Section.Data!.FindAll(static record => record.Type == ItemType.StartFlag))
            Remove(ItemType.StartFlag, new(start.X, start.Y, CurrentSection));
        Place(cell, ItemType.StartFlag);
    }

    /// <summary>Adds an exit flag to the cell under a screen position, whatever else the cell holds.</summary>
    public void PlaceEndFlag(Vector3 position)
    {
        if (GetCellForScreenPosition(position) is not { } cell)
            return;
        var record = RecordOf(cell);
        record.SubType = ItemType.EndFlag;
        cell.Data ??= record;
        cell.PlaceSubObject(LoadExit());
    }

    public void PlaceStar(Vector3 position) => PlaceUnlessThere(position, ItemType.Star);

    public void PlaceEmblem(Vector3 position) => PlaceUnlessThere(position, ItemType.Emblem);

    public void PlaceEasterEgg(Vector3 position) => PlaceUnlessThere(position, ItemType.EasterEgg);

    void PlaceUnlessThere(Vector3 position, ItemType collectable)
    {
        if (GetCellForScreenPosition(position) is { } cell && RecordOf(cell).Type != collectable)
            Place(cell, collectable);
    }

    /// <summary>Places an item at a screen position, unless a cell that it would cover is taken.</summary>
    public void PlaceItemInGrid(string bundle, string asset, Vector3 position)
    {
        if (GetCellForScreenPosition(position) is not { } cell || !CanPlace(LoadTemplate(bundle, asset), cell))
            return;
        Place(cell, ItemType.Item, bundle, asset);
        LinkCoveredCells(_activeSection!, cell);
    }

    void Place(GridCell cell, ItemType type, string bundle = "", string asset = "")
    {
        var record = Vacate(cell);
        (record.Type, record.AssetBundleName, record.AssetName) = (type, bundle, asset);
        FillCell(cell, record, CurrentSection);
    }

    /// <summary>Empties the cell under a screen position. An item that covers it is removed as a whole.</summary>
    public void Clear(Vector3 position)
    {
        if (GetCellForScreenPosition(position) is not { } cell)
            return;
        Vacate(cell);
        cell.Clear();
    }

    /// <summary>Removes the object that is in a cell or covers it, but not its exit. Returns the cell's record.</summary>
    GridCellData Vacate(GridCell cell)
    {
        var owner = cell.ParentCell ?? cell;
        foreach (var linked in owner.LinkedCells)
            (linked.Child, linked.ParentCell, linked.Data) = (null, null, RecordOf(linked));
        owner.LinkedCells.Clear();
        owner.ParentCell = null;
        owner.ClearChild();

        var here = new PlacedCollectable(cell.X, cell.Y, CurrentSection);
        ForgetCollectables(placed => placed == here);
        return cell.Data = RecordOf(cell);
    }

    void ForgetCollectables(Predicate<PlacedCollectable> match)
    {
        _placedStars.RemoveAll(match);
        _placedEmblems.RemoveAll(match);
        _placedEasterEggs.RemoveAll(match);
    }

    /// <summary>Returns a cell's own record, also while the cell refers to that of an item which covers it.</summary>
    GridCellData RecordOf(GridCell cell) => Section.Data![cell.Y + Rows * cell.X];

    /// <summary>Highlights the cells that an item would cover at a screen position: red if it doesn't fit.</summary>
    public void VisualiseItemPlacement(string bundle, string asset, Vector3 position)
    {
        if (GetCellForScreenPosition(position) is not { } cell)
            return;
        var fits = CanPlace(LoadTemplate(bundle, asset), cell);
        foreach (var covered in _coveredCells)
            if (fits)
                covered.HighlightEditorPlacement();
            else
                covered.UnavailableEditorPlacement();
    }

    public void UnHighlightAllCells()
    {
        foreach (var cell in ActiveCells)
            cell.UnHighlightEditorPlacement();
    }

    /// <summary>
    /// Returns true if all cells that a template's colliders would cover are free, and lists those cells in
    /// <see cref="_coveredCells"/>.
    /// </summary>
    bool CanPlace(SceneObject? template, GridCell target)
    {
        _coveredCells.Clear();
        if (template is null)
            return false;
        foreach (var collider in template.Components.OfType<BoxCollider>())
        {
            // In a template one unit is one cell.
            var box = new Box(collider.Center - collider.Size / 2, collider.Center + collider.Size / 2);
            foreach (var cell in ActiveCells)
                if (Contains(box, new Vector3(cell.X - target.X, cell.Y - target.Y, 0)))
                    _coveredCells.Add(cell);
        }
        return _coveredCells.TrueForAll(static cell => cell.Child is null);
    }

    /// <summary>Replaces the hero in the start cell with <see cref="CurrentCharacter"/>.</summary>
    public void UpdateCharacter()
    {
        foreach (var cell in ActiveCells)
            if (cell.Data is { Type: ItemType.StartFlag } record)
                FillCell(cell, record, CurrentSection);
    }

    /// <summary>
    /// Returns true if the current difficulty has at least as many starts, and as many exits, as it has sections.
    /// </summary>
    public bool HasSetStartAndEndFlags()
    {
        var records = Sections.SelectMany(static section => section.Data ?? []).ToList();
        var starts = records.Count(static record => record.Type == ItemType.StartFlag);
        var exits = records.Count(static record =>
            record is { Type: not ItemType.StartFlag, SubType: ItemType.EndFlag }
        );
        return starts >= Sections.Count && exits >= Sections.Count;
    }
}
