using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// Building a section: its cells, their contents and the background.
public sealed partial class GridManager
{
    List<PlacedCollectable> _placedStars = [];
    List<PlacedCollectable> _placedEmblems = [];
    List<PlacedCollectable> _placedEasterEggs = [];

    bool CellsAreSquare => Width * Rows == Height * Collumns;

    /// <summary>The grid settings that cause a rebuild when they change.</summary>
    (int, int, int, int) Geometry => (StartX, StartY, Collumns, Rows);

    void ClearPlacedCollectables() => (_placedStars, _placedEmblems, _placedEasterEggs) = ([], [], []);

    /// <summary>Lists the collectables of the current difficulty, also those in sections that haven't been built.</summary>
    void ListPlacedCollectables()
    {
        ClearPlacedCollectables();
        // A new level has no layouts yet, and a difficulty that was never opened has no sections.
        var sections = _gridData?.DifficultyLayout?.ElementAtOrDefault(CurrentDifficulty)?.Sections;
        foreach (var (number, section) in (sections ?? []).Index())
        foreach (var record in section.Data ?? [])
        {
            var placed = record.Type switch
            {
                ItemType.Star => _placedStars,
                ItemType.Emblem => _placedEmblems,
                ItemType.EasterEgg => _placedEasterEggs,
                _ => null,
            };
            placed?.Add(new(record.X, record.Y, number));
        }
    }

    /// <summary>Destroys the built sections and builds all sections of the current difficulty, inactive.</summary>
    public void PreloadAllGridStages()
    {
        Clear();
        ClearPlacedCollectables();
        if (!CellsAreSquare)
            return;
        var count = _gridData!.GetLayout(CurrentDifficulty).Sections!.Count;
        for (var number = 0; number < count; number++)
            Build(number);
    }

    /// <summary>
    /// Destroys the active section and activates <see cref="CurrentSection"/>, building it if needed.
    /// </summary>
    public void SetupGrid()
    {
        if (_gridData is null)
        {
            _gridData = new GridData();
            ClearPlacedCollectables();
        }
        DestroyActiveSection();
        if (CellsAreSquare)
        {
            _activeSection = _sections.GetValueOrDefault(CurrentSection) ?? Build(CurrentSection);
            _activeSection.Object.Active = true;
        }
        _builtWith = Geometry;
        if (CurrentSection != _prevSection || GameBackground is null)
        {
            LoadBackgroundForSection();
            AdjustBackgroundPosition(StartX + 270, StartY + 60);
        }
        _prevSection = CurrentSection;
        _loadCompleteCallback?.Invoke();
    }

    void DestroyActiveSection()
    {
        if (_activeSection is null)
            return;
        _sections.Remove(_activeSection.Number);
        _activeSection.Object.Destroy(immediately: _isInEditor);
        _activeSection = null;
    }

    /// <summary>Rebuilds the section when the editor has moved the grid or changed its columns or rows.</summary>
    protected override void OnFrame()
    {
        if (_builtWith is not { } geometry || geometry == Geometry)
            return;
        Clear();
        SetupGrid();
    }

    /// <summary>
    /// Adds any missing lists and records that a section needs to the document, and returns the section's data.
    /// </summary>
    SectionData CompleteDocument(int number)
    {
        var data = _gridData!;
        AppendUpTo(data.DifficultyLayout ??= [], (int)Difficulty.Hard);
        AppendUpTo(data.TutorialDataForSections ??= [], number);
        AppendUpTo(data.BackgroundsForSections ??= [], number);
        var section = AppendUpTo(data.GetLayout(CurrentDifficulty).Sections ??= [], number);
        section.Instructions ??= [];
        section.AvailableInstructions ??= [];
        section.UnavailableInstructions ??= [];
        if (section.Arrange(Collumns, Rows) is > 0 and var unused)
            World.Log.Warning($"Section {number}: {unused} records belong to no cell of the grid");
        return section;
    }

    static T AppendUpTo<T>(List<T> list, int index)
        where T : new()
    {
        while (list.Count <= index)
            list.Add(new T());
        return list[index];
    }

    /// <summary>
    /// Builds a section inactive, so that all of its objects exist before the first OnCreated hook runs.
    /// </summary>
    GridSection Build(int number)
    {
        var data = CompleteDocument(number);
        var section = new GridSection(number, Collumns, Rows);
        _sections[number] = section;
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
            section.Object.Add(new SceneObject($"Cell x:{x}-y:{y}", at: CenterOf(x, y)) { cell });
            cell.Setup();
            section[x, y] = cell;
        }
        World.Add(section.Object);
        for (var i = 0; i < section.Cells.Length; i++)
            FillCell(section.Cells[i], data.Data![i], number);
        foreach (var cell in section.Cells)
            LinkCoveredCells(section, cell);
        return section;
    }

    Vector3 CenterOf(int x, int y)
    {
        var (width, height) = ((float)Width / Collumns, (float)Height / Rows);
        return new Vector3(StartX + width * x + width / 2, StartY + height * y + height / 2, 0);
    }

    /// <summary>Assigns a record to a cell and places the objects that the record names.</summary>
    void FillCell(GridCell cell, GridCellData record, int section)
    {
        cell.Data = record;
        switch (record.Type)
        {
            case ItemType.Item:
                var bundle = BundleOf(record.AssetBundleName ?? "", record.AssetName ?? "");
                cell.PlaceObject(LoadTemplate(bundle, record.AssetName));
                break;
            case ItemType.StartFlag:
                foreach (var other in _sections[section].Cells)
                    if (other != cell && other.Data?.Type == ItemType.StartFlag)
                        other.ClearChild();
                cell.PlaceObject(LoadTemplate(CurrentAssetBundle, CurrentCharacter));
                break;
            case ItemType.Star:
                PlaceCollectable(cell, nameof(Star), _placedStars, MAX_STARS, section);
                break;
            case ItemType.Emblem:
                PlaceCollectable(cell, nameof(Emblem), _placedEmblems, MAX_EMBLEMS, section);
                break;
            case ItemType.EasterEgg:
                PlaceCollectable(cell, nameof(EasterEgg), _placedEasterEggs, MAX_EASTER_EGGS, section);
                break;
        }
        if (record.SubType == ItemType.EndFlag)
            cell.PlaceSubObject(LoadExit());
    }

    /// <summary>A routine that deactivates an object after two frames, so that it has started before.</summary>
    public static IEnumerator<Wait> DisableGO(SceneObject item)
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        item.Active = false;
    }

    SceneObject? LoadExit() => LoadTemplate(BundleOf(CurrentAssetBundle ?? "", "EndFlag"), "EndFlag");

    /// <summary>Returns the bundle to take a template from: the level's own, unless only the shared one has it.</summary>
    internal static string BundleOf(string levelBundle, string name) =>
        BundleOf(World.Current.Templates, levelBundle, name);

    internal static string BundleOf(Templates templates, string levelBundle, string name) =>
        !templates.Has(levelBundle, name) && templates.Has(SharedBundle, name) ? SharedBundle : levelBundle;

    /// <summary>Loads a template from a bundle. Logs a warning and returns null if there is no such template.</summary>
    internal static SceneObject? LoadTemplate(string? bundle, string? name)
    {
        var template = string.IsNullOrEmpty(bundle)
            ? null
            : GameService.Resources.Load<SceneObject>(bundle, name ?? "");
        if (template is null)
            World.Current.Log.Warning($"Level template \"{name}\" was not found in the bundle \"{bundle}\"");
        return template;
    }

    /// <summary>
    /// Places a collectable. If that exceeds the level's limit, removes the oldest of its kind from any section.
    /// </summary>
    void PlaceCollectable(GridCell cell, string template, List<PlacedCollectable> placed, int limit, int section)
    {
        cell.PlaceObject(LoadTemplate(SharedBundle, template));
        var entry = new PlacedCollectable(cell.X, cell.Y, section);
        if (placed.Contains(entry))
            return;
        placed.Add(entry);
        while (placed.Count > limit)
        {
            Remove(cell.Data!.Type, placed[0]);
            placed.RemoveAt(0);
        }
    }

    /// <summary>Removes a start or a collectable, also from a section or a cell that isn't built.</summary>
    void Remove(ItemType type, PlacedCollectable placed)
    {
        if (_sections.TryGetValue(placed.Section, out var built) && built.Contains(placed.X, placed.Y))
        {
            var cell = built[placed.X, placed.Y];
            if (cell.Data?.Type == type)
                cell.ClearChild();
            return;
        }
        var section = _gridData!.GetLayout(CurrentDifficulty).Sections!.ElementAtOrDefault(placed.Section);
        if (section?.Data?.Find(record => (record.X, record.Y) == (placed.X, placed.Y)) is { } record)
            if (record.Type == type)
                record.Type = ItemType.None;
    }

    /// <summary>Links a cell's item to the cells that its colliders cover. Occupied cells are skipped.</summary>
    static void LinkCoveredCells(GridSection section, GridCell cell)
    {
        if (cell.Object.GetInChildren<GameItem>() is not { CoversCells: true } item)
            return;
        foreach (var component in item.Object.Components)
            if (component is Collider collider)
                foreach (var other in section.Cells)
                    if ((other == cell || other.IsFree) && Contains(collider.Bounds, other.Object.Position))
                        cell.Cover(other);
    }

    static bool Contains(Box box, Vector3 point) =>
        Vector3.Min(box.Min, point) == box.Min && Vector3.Max(box.Max, point) == box.Max;

    void UnloadBackground()
    {
        GameBackground?.Unload();
        _currentBackground = null;
    }

    public void LoadBackgroundForSection()
    {
        UnloadBackground();
        if (
            _gridData!.BackgroundsForSections?.ElementAtOrDefault(CurrentSection)
                is not { SelectedBackground: { Length: > 0 } name } entry
            || LoadTemplate(CurrentAssetBundle, name)?.Copy() is not { } backdrop
        )
            return;
        _currentBackground = backdrop.GetOrAdd<GameBackground>();
        _currentBackground.Setup(this);
        _currentBackground.PositionOffset = entry.BackgroundOffset;
        _currentBackground.LightingColor = ParseColor(entry.LightingColor);
        _currentBackground.PlaceItems(CurrentAssetBundle!, entry.BackgroundItemData ?? []);
    }

    static Color ParseColor(string? text) =>
        text is ['#', .. { Length: 6 } digits] && digits.All(char.IsAsciiHexDigit) ? Color.Hex(text) : Color.White;

    public void AdjustBackgroundPosition(int x, int y) => GameBackground?.AddEditorPositionOffset(x, y);
}
