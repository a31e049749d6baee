using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core;

// What others ask about the section shown. Where a column or row is "clamped", one beyond the grid counts as the nearest
// one in it.
public sealed partial class GridManager
{
    SectionData Section => _gridData!.GetLayout(CurrentDifficulty).Sections![CurrentSection];

    /// <summary>Clamped.</summary>
    public GridCell GetCell(int x, int y) => _shown!.Nearest(x, y);

    /// <summary>From the bottom up.</summary>
    public GridCell[] GetCellsForCollumn(int collumn) => [.. _shown!.Collumn(collumn)];

    public bool IsPositionWithinBounds(int x, int y) => x >= 0 && x < Collumns && y >= 0 && y < Rows;

    /// <summary>The middle of the cell; clamped.</summary>
    public Vector3 GetCellPosition(int x, int y) => GetCell(x, y).Object.Position;

    /// <summary>
    /// As <see cref="GetCellPosition"/>, but rows above the top one go on upwards: by little, as only some room is left on
    /// the screen.
    /// </summary>
    public Vector3 GetOutOfBoundsCellPosition(int x, int y)
    {
        var top = Math.Clamp(y, 0, Rows - 1);
        var position = GetCellPosition(x, top);
        if (y > top)
            position.Y += GetCellPosition(x, y - top).Y;
        return position;
    }

    /// <summary>Clamped.</summary>
    public ItemType GetCellItemType(int x, int y) => GetCell(x, y).Data?.Type ?? ItemType.None;

    /// <inheritdoc cref="GetCellItemType"/>
    public ItemType GetCellItemSubType(int x, int y) => GetCell(x, y).Data?.SubType ?? ItemType.None;

    /// <summary>In play every point has a cell, the nearest one; for a level's author only points in the grid.</summary>
    public GridCell? GetCellForPosition(Vector3 position)
    {
        var x = (int)MathF.Floor((position.X - StartX) / CellHeight);
        var y = (int)MathF.Floor((position.Y - StartY) / CellHeight);
        return _isInEditor && _shown?.Holds(x, y) != true ? null : GetCell(x, y);
    }

    /// <summary>The cell that is seen at a point of the screen.</summary>
    public GridCell? GetCellForScreenPosition(Vector3 position) =>
        PointInGrid(position) is { } point ? GetCellForPosition(point) : null;

    /// <summary>What is seen at a point of the screen, where that is in the plane of the grid.</summary>
    Vector3? PointInGrid(Vector3 screen) =>
        _mainCamera.OrNull() is { } camera
            ? camera.ScreenToWorld(screen with { Z = MathF.Abs(camera.Object.Position.Z) })
            : null;

    /// <summary>The item that an author's pointer is on. On the ground he need not be as exact.</summary>
    public bool ItemExistsInCell(Vector3 screen, out SceneObject? item)
    {
        item = null;
        if (_shown is null || PointInGrid(screen) is not { } point)
            return false;
        foreach (var cell in _shown.Cells)
        {
            if (cell.Data is not { AssetBundleName: not (null or ""), AssetName: not (null or "") })
                continue;
            if (Vector3.Distance(cell.Object.Position, point) >= (cell.Y == 0 ? cell.Width : cell.Width / 2))
                continue;
            item = cell.Child;
            return true;
        }
        return false;
    }

    /// <summary>The hero, ready at the start.</summary>
    public List<BaseActor> PlaceCharacters()
    {
        var actors = new List<BaseActor>();
        foreach (var cell in ShownCells)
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
        foreach (var cell in ShownCells)
            if (cell.Data?.Type == type && cell.Child?.GetBelow<T>(inactiveToo: true) is { } thing)
                placed.Add(thing);
        return placed;
    }

    ReadOnlySpan<GridCell> ShownCells => _shown is null ? [] : _shown.Cells;

    /// <summary>What is shown of a class, column after column from the bottom up.</summary>
    /// <param name="inactiveToo">Also what is hidden.</param>
    public T[] GetAllItemsOfType<T>(bool inactiveToo = false)
        where T : class => ShownIn<T>(ShownCells, inactiveToo);

    public T[] GetAllItemsOfTypeInCollumn<T>(int collumn)
        where T : class => ShownIn<T>(_shown!.Collumn(collumn));

    static T[] ShownIn<T>(ReadOnlySpan<GridCell> cells, bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var cell in cells)
            cell.Object.GetAllBelow(found, inactiveToo);
        return [.. found];
    }

    /// <summary>On what stands in the cell itself, not further down. None outside the grid.</summary>
    public T? GetComponentForCell<T>(int x, int y)
        where T : class => IsPositionWithinBounds(x, y) ? GetCell(x, y).Child?.Get<T>() : null;

    /// <summary>A copy of the hero in this cell, which must be free.</summary>
    public void SpawnCharacter(int x, int y)
    {
        World.Log.Info("[SpawnCharacter]");
        var cell = GetCell(x, y);
        cell.PlaceObject(Template(CurrentAssetBundle, CurrentCharacter));
        var actor = cell.Child!.Get<BaseActor>()!;
        actor.Setup(this, x, y);
        actor.SetAsClone();
        OnActorCloned.Raise(actor);
    }

    public List<InstructionData> GetInstructions() => Section.Instructions!;

    public List<bool> GetSlotsActiveStates() => GetInstructions().ConvertAll(slot => slot.Enabled);

    public List<string> GetSlotsHelpInstructions() => GetInstructions().ConvertAll(slot => slot.Instruction ?? "");

    public List<int> GetSlotsHelpInstructionsCount() => GetInstructions().ConvertAll(slot => slot.Count);

    /// <summary>With all that the child has to place, which thereby no longer counts as unavailable.</summary>
    public List<string> GetAvailableInstructions()
    {
        var available = Section.AvailableInstructions!;
        foreach (var slot in GetInstructions())
            if (slot is { Enabled: true, Instruction: { } name } && !available.Contains(name))
                available.Add(name);
        foreach (var name in available)
            Section.UnavailableInstructions!.Remove(name);
        return available;
    }

    public List<string> GetUnAvailableInstructions() => Section.UnavailableInstructions!;

    public bool IsLastStage() => CurrentSection >= GetTotalSections();

    /// <summary>The number of the last section, not how many there are.</summary>
    public int GetTotalSections() => _gridData!.GetLayout(CurrentDifficulty).Sections!.Count - 1;

    public SectionTutorialData GetSectionTutorialData() => _gridData!.TutorialDataForSections![CurrentSection];

    public Character GetCharacterType() => _gridData!.CharacterType;

    public string GetEnemyName() => _gridData!.SelectedEnemy ?? "";

    public bool IsSideOn() => _gridData is { IsSideOn: true };

    public bool IsTopDown() => _gridData is { IsTopDown: true };

    public bool IsTopDownDistant() => _gridData is { IsTopDownDistant: true };
}
