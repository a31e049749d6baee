using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// How the cells of a section come to be, and what is put in them.
public sealed partial class GridManager
{
    List<PlacedCollectable> _placedStars = [];
    List<PlacedCollectable> _placedEmblems = [];
    List<PlacedCollectable> _placedEasterEggs = [];

    /// <summary>Builds all sections of the difficulty, hidden and asleep.</summary>
    public void PreloadAllGridStages()
    {
        foreach (var cells in (_allCells ?? []).Append(_cells))
            DestroyCells(cells);
        _cells = null;
        ForgetCollectables();
        _allCells = [];
        var sections = _gridData!.GetLayout(CurrentDifficulty).Sections!;
        for (var section = 0; section < sections.Count; section++)
            _allCells.Add(BuildCells(section, sections[section], active: false));
    }

    void ForgetCollectables() => (_placedStars, _placedEmblems, _placedEasterEggs) = ([], [], []);

    /// <summary>Shows <see cref="CurrentSection"/> in place of the section shown.</summary>
    public void SetupGrid()
    {
        if (_gridData is null)
        {
            _gridData = new GridData();
            ForgetCollectables();
        }
        var isPrebuilt = _allCells is not null && CurrentSection < _allCells.Count;
        if (_cells is not null)
            DestroyCells(_cells, atOnce: !isPrebuilt);
        _cells = null;
        if (Width * Rows == Height * Collumns)
        {
            var section = CompleteDocument();
            if (isPrebuilt)
            {
                _cells = _allCells![CurrentSection];
                foreach (var cell in _cells)
                    cell.Object.Active = true;
            }
            else
            {
                _cells = BuildCells(CurrentSection, section, active: true);
            }
            Run(LinkLargeItems(_cells));
        }
        if (CurrentSection != _prevSection || GameBackground is null)
        {
            LoadBackgroundForSection();
            AdjustBackgroundPosition(StartX + 270, StartY + 60);
        }
        _prevSection = CurrentSection;
        _loadCompleteCallback?.Invoke();
    }

    static void DestroyCells(GridCell[,]? cells, bool atOnce = false)
    {
        if (cells is null)
            return;
        foreach (var cell in cells)
            if (cell.Exists())
                cell.Object.Destroy(atOnce);
    }

    /// <summary>Gives the document what it lacks for the section to be built.</summary>
    SectionData CompleteDocument()
    {
        var data = _gridData!;
        data.DifficultyLayout ??= [new(), new(), new()];
        AppendUpTo(data.TutorialDataForSections ??= [], CurrentSection);
        AppendUpTo(data.BackgroundsForSections ??= [], CurrentSection);
        var section = AppendUpTo(data.GetLayout(CurrentDifficulty).Sections ??= [], CurrentSection);
        section.Data ??= [];
        section.Instructions ??= [];
        section.AvailableInstructions ??= [];
        section.UnavailableInstructions ??= [];
        return section;
    }

    static T AppendUpTo<T>(List<T> list, int index)
        where T : new()
    {
        while (list.Count <= index)
            list.Add(new T());
        return list[index];
    }

    GridCell[,] BuildCells(int number, SectionData section, bool active)
    {
        section.Data ??= [];
        var cells = new GridCell[Collumns, Rows];
        for (var x = 0; x < Collumns; x++)
        for (var y = 0; y < Rows; y++)
        {
            var cell = new GridCell
            {
                Width = (float)Width / Collumns,
                Height = (float)Height / Rows,
                X = x,
                Y = y,
            };
            World.Add(new SceneObject($"Cell x:{x}-y:{y}", at: CenterOf(x, y), active: active) { cell });
            cells[x, y] = cell;
        }
        for (var x = 0; x < Collumns; x++)
        for (var y = 0; y < Rows; y++)
        {
            var place = y + Rows * x;
            if (place >= section.Data.Count)
                section.Data.Add(
                    new GridCellData
                    {
                        X = x,
                        Y = y,
                        AssetBundleName = "",
                        AssetName = "",
                    }
                );
            var record = section.Data[place];
            if (IsPositionWithinBounds(record.X, record.Y))
                Place(record.X, record.Y, record, cells, number);
            else
                World.Log.Warning($"Column {record.X}, row {record.Y} lies outside the grid");
        }
        return cells;
    }

    /// <summary>Gives a cell its record and puts there what the record names.</summary>
    void Place(int x, int y, GridCellData record, GridCell[,] cells, int section)
    {
        var cell = cells[x, y];
        cell.Data = record;
        switch (record.Type)
        {
            case ItemType.Item:
                cell.PlaceObject(Template(record.AssetBundleName, record.AssetName));
                break;
            case ItemType.StartFlag:
                foreach (var other in cells)
                    if (other != cell && other.Data?.Type == ItemType.StartFlag)
                        other.Clear();
                cell.PlaceObject(Template(CurrentAssetBundle, CurrentCharacter));
                break;
            case ItemType.Star:
                PlaceCollectable(cell, nameof(Star), _placedStars, MAX_STARS, cells, section);
                break;
            case ItemType.Emblem:
                PlaceCollectable(cell, nameof(Emblem), _placedEmblems, MAX_EMBLEMS, cells, section);
                break;
            case ItemType.EasterEgg:
                PlaceCollectable(cell, nameof(EasterEgg), _placedEasterEggs, MAX_EASTER_EGGS, cells, section);
                break;
        }
        if (record.SubType == ItemType.EndFlag)
            cell.PlaceSubObject(Template(SharedBundle, "EndFlag"));
    }

    static SceneObject? Template(string? bundle, string? name) =>
        bundle is null or "" || name is null or "" ? null : GameService.Resources.Load<SceneObject>(bundle, name);

    /// <summary>One too many takes the oldest away, wherever in the level it was.</summary>
    void PlaceCollectable(
        GridCell cell,
        string template,
        List<PlacedCollectable> placed,
        int limit,
        GridCell[,] cells,
        int section
    )
    {
        cell.PlaceObject(Template(SharedBundle, template));
        var own = new PlacedCollectable(cell.X, cell.Y, section);
        // Of stars there are several, so that two sections may have one in the same cell.
        if (!placed.Exists(other => limit > 1 ? other == own : other.X == own.X && other.Y == own.Y))
            placed.Add(own);
        if (placed.Count <= limit)
            return;
        var oldest = placed[0];
        placed.RemoveAt(0);
        if (oldest.Section == section)
            cells[oldest.X, oldest.Y].Clear();
        else if (_allCells is not null && oldest.Section < _allCells.Count)
            _allCells[oldest.Section][oldest.X, oldest.Y].Clear();
        else
            _gridData!.GetLayout(CurrentDifficulty).Sections![oldest.Section].Data![oldest.Y + Rows * oldest.X].Type =
                ItemType.None;
    }

    /// <summary>Lets the cells that a large item covers know of it, once its colliders stand where they belong.</summary>
    IEnumerator<Wait> LinkLargeItems(GridCell[,] cells)
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (cells != _cells)
            yield break;
        foreach (var cell in cells)
        {
            if (cell.Object.GetBelow<GameItem>() is not { } item)
                continue;
            foreach (var component in item.Object.Components)
                if (component is Collider collider)
                    foreach (var other in cells)
                        if (Holds(collider.Bounds, other.Object.Position))
                            Link(cell, other);
        }
    }

    static bool Holds(Box box, Vector3 point) =>
        Vector3.Min(box.Min, point) == box.Min && Vector3.Max(box.Max, point) == box.Max;

    static void Link(GridCell cell, GridCell covered)
    {
        if (cell.Data is null)
            return;
        covered.Data = cell.Data;
        covered.Child = cell.Child;
        covered.ParentCell = cell;
        if (covered != cell && !cell.LinkedCells.Contains(covered))
            cell.LinkedCells.Add(covered);
        cell.ParentCell = cell;
    }

    public void LoadBackgroundForSection()
    {
        GameBackground?.Unload();
        _currentBackground = null;
        if (
            _gridData!.BackgroundsForSections?.ElementAtOrDefault(CurrentSection)
                is not { SelectedBackground: { Length: > 0 } name } entry
            || Template(CurrentAssetBundle, name)?.Copy() is not { } backdrop
        )
            return;
        _currentBackground = backdrop.GetOrAdd<GameBackground>();
        _currentBackground.Setup(this);
        _currentBackground.PositionOffset = entry.BackgroundOffset;
        _currentBackground.PlaceItems(CurrentAssetBundle!, entry.BackgroundItemData ?? []);
    }

    public void AdjustBackgroundPosition(int x, int y) => GameBackground?.AddEditorPositionOffset(x, y);
}
