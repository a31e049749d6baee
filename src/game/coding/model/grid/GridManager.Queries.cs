using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core;

// Queries about the active section. "Clamped" means that coordinates outside the grid select the nearest cell.
public sealed partial class GridManager
{
    SectionData Section => Sections[CurrentSection];

    /// <summary>Returns the cell at (x, y), clamped to the grid.</summary>
    public GridCell GetCell(int x, int y) => _activeSection!.Nearest(x, y);

    /// <summary>Returns the cells of a column, from the bottom up.</summary>
    public GridCell[] GetCellsForCollumn(int collumn) => [.. _activeSection!.Collumn(collumn)];

    /// <summary>False while no section is built, when there are no cells to ask for.</summary>
    public bool HasSection => _activeSection is not null;

    public bool IsPositionWithinBounds(int x, int y) => x >= 0 && x < Collumns && y >= 0 && y < Rows;

    /// <summary>Returns the world position of a cell's centre; the coordinates are clamped to the grid.</summary>
    public Vector3 GetCellPosition(int x, int y) => GetCell(x, y).Object.Position;

    /// <summary>
    /// Like <see cref="GetCellPosition"/>, but rows above the grid continue upwards. The first of them is less than a
    /// cell higher, because little room is left on the screen.
    /// </summary>
    public Vector3 GetOutOfBoundsCellPosition(int x, int y)
    {
        var top = Math.Clamp(y, 0, Rows - 1);
        var position = GetCellPosition(x, top);
        if (y > top)
            position.Y += GetCellPosition(x, y - top).Y;
        return position;
    }

    /// <summary>Returns the type in a cell's record; the coordinates are clamped to the grid.</summary>
    public ItemType GetCellItemType(int x, int y) => GetCell(x, y).Data?.Type ?? ItemType.None;

    /// <summary>Returns the subtype in a cell's record; the coordinates are clamped to the grid.</summary>
    public ItemType GetCellItemSubType(int x, int y) => GetCell(x, y).Data?.SubType ?? ItemType.None;

    /// <summary>
    /// Returns the cell at a world position. For a position outside the grid, returns the nearest cell in play and null
    /// in the editor.
    /// </summary>
    public GridCell? GetCellForPosition(Vector3 position)
    {
        var x = (int)MathF.Floor((position.X - StartX) / CellHeight);
        var y = (int)MathF.Floor((position.Y - StartY) / CellHeight);
        return _isInEditor && _activeSection?.Contains(x, y) != true ? null : GetCell(x, y);
    }

    /// <summary>Returns the cell under a screen position, or null if there is no main camera.</summary>
    public GridCell? GetCellForScreenPosition(Vector3 position) =>
        ScreenToGridPlane(position) is { } point ? GetCellForPosition(point) : null;

    /// <summary>Projects a screen position onto the grid's plane. Returns null if there is no main camera.</summary>
    Vector3? ScreenToGridPlane(Vector3 screen) =>
        _mainCamera.OrNull() is { } camera
            ? camera.ScreenToWorld(screen with { Z = MathF.Abs(camera.Object.Position.Z) })
            : null;

    /// <summary>Finds the item that is in, or covers, the cell under a screen position.</summary>
    public bool ItemExistsInCell(Vector3 screen, out SceneObject? item)
    {
        item = GetCellForScreenPosition(screen) is { Data.Type: ItemType.Item } cell ? cell.Child : null;
        return item is not null;
    }

    /// <summary>
    /// Sets up the actor in the section's start cell and returns it in a list, which is empty if there is none.
    /// </summary>
    public List<BaseActor> PlaceCharacters()
    {
        var actors = new List<BaseActor>();
        foreach (var cell in ActiveCells)
        {
            if (cell.Data?.Type != ItemType.StartFlag || cell.Child?.Get<BaseActor>() is not { } actor)
                continue;
            actor.Setup(this, cell.X, cell.Y);
            actors.Add(actor);
        }
        return actors;
    }

    public List<Star> PlaceStars() => PlacedOf<Star>(ItemType.Star);

    public List<Emblem> PlaceEmblems(Character character)
    {
        var emblems = PlacedOf<Emblem>(ItemType.Emblem);
        foreach (var emblem in emblems)
            emblem.SetActiveEmblem(character);
        return emblems;
    }

    public List<EasterEgg> PlaceEasterEgg() => PlacedOf<EasterEgg>(ItemType.EasterEgg);

    List<T> PlacedOf<T>(ItemType type)
        where T : class
    {
        var placed = new List<T>();
        foreach (var cell in ActiveCells)
            if (cell.Data?.Type == type && cell.Child?.GetInChildren<T>(includeInactive: true) is { } component)
                placed.Add(component);
        return placed;
    }

    ReadOnlySpan<GridCell> ActiveCells => _activeSection is null ? [] : _activeSection.Cells;

    /// <summary>Returns all components of a type in the active section, column by column from the bottom up.</summary>
    /// <param name="inactiveToo">True to include inactive objects.</param>
    public T[] GetAllItemsOfType<T>(bool inactiveToo = false)
        where T : class => ComponentsIn<T>(ActiveCells, inactiveToo);

    public T[] GetAllItemsOfTypeInCollumn<T>(int collumn)
        where T : class => ComponentsIn<T>(_activeSection!.Collumn(collumn));

    static T[] ComponentsIn<T>(ReadOnlySpan<GridCell> cells, bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var cell in cells)
            cell.Object.GetAllInChildren(found, inactiveToo);
        return [.. found];
    }

    /// <summary>
    /// Returns a component of the cell's object, without searching its descendants. Returns null outside the grid.
    /// </summary>
    public T? GetComponentForCell<T>(int x, int y)
        where T : class => IsPositionWithinBounds(x, y) ? GetCell(x, y).Child?.Get<T>() : null;

    /// <summary>Creates a clone of the hero in a free cell and raises <see cref="OnActorCloned"/>.</summary>
    public void SpawnCharacter(int x, int y)
    {
        World.Log.Info("[SpawnCharacter]");
        var cell = GetCell(x, y);
        cell.PlaceObject(LoadTemplate(CurrentAssetBundle, CurrentCharacter));
        var actor = cell.Child!.Require<BaseActor>();
        actor.Setup(this, x, y);
        actor.SetAsClone();
        OnActorCloned.Raise(actor);
    }

    public List<InstructionData> GetInstructions() => Section.Instructions!;

    public List<bool> GetSlotsActiveStates() => GetInstructions().ConvertAll(slot => slot.Enabled);

    public List<string> GetSlotsHelpInstructions() => GetInstructions().ConvertAll(slot => slot.Instruction ?? "");

    public List<int> GetSlotsHelpInstructionsCount() => GetInstructions().ConvertAll(slot => slot.Count);

    /// <summary>
    /// Returns the palette's instructions. First adds those that the solution needs in open slots, and removes all of
    /// them from the unavailable list.
    /// </summary>
    public List<string> GetAvailableInstructions()
    {
        var available = Section.AvailableInstructions!;
        foreach (var slot in GetInstructions())
            if (
                slot
                    is { Enabled: true, Instruction: not (null or InstructionManifest.DefaultInstruction) and var name }
                && !available.Contains(name)
            )
                available.Add(name);
        foreach (var name in available)
            Section.UnavailableInstructions!.Remove(name);
        return available;
    }

    /// <summary>True if the palette or the program of any section has an instruction.</summary>
    public bool LevelUses(string instruction) =>
        Sections.Exists(section =>
            section.AvailableInstructions?.Contains(instruction) == true
            || section.Instructions?.Exists(slot => slot.Instruction == instruction) == true
        );

    public List<string> GetUnAvailableInstructions() => Section.UnavailableInstructions!;

    public bool IsLastStage() => CurrentSection >= GetTotalSections();

    /// <summary>Returns the index of the last section, which is one less than the number of sections.</summary>
    public int GetTotalSections() => Sections.Count - 1;

    public SectionTutorialData GetSectionTutorialData() => _gridData!.TutorialDataForSections![CurrentSection];

    public Character GetCharacterType() => _gridData!.CharacterType;

    public string GetEnemyName() => _gridData!.SelectedEnemy ?? "";

    public bool IsSideOn() => _gridData is { IsSideOn: true };

    public bool IsTopDown() => _gridData is { IsTopDown: true };

    public bool IsTopDownDistant() => _gridData is { IsTopDownDistant: true };
}
