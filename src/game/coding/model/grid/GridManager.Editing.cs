using Zorvane.Core.Data;

namespace Zorvane.Core;

// Level editor: sections, difficulties, backgrounds, programs and the level's settings.
public sealed partial class GridManager
{
    /// <summary>The sections of the current difficulty.</summary>
    List<SectionData> Sections => _gridData!.GetLayout(CurrentDifficulty).Sections!;

    /// <summary>The background records, which all difficulties share.</summary>
    List<BackgroundForSectionData> Backgrounds => _gridData!.BackgroundsForSections!;

    /// <summary>Changes the number of columns and rows, but not the cells' size. Rebuilds in the next frame.</summary>
    public void Resize(int collumns, int rows) =>
        (Width, Height, Collumns, Rows) = (collumns * CellHeight, rows * CellHeight, collumns, rows);

    /// <summary>Appends an empty section to the current difficulty, without showing it.</summary>
    public void AddNewSection()
    {
        Sections.Add(new SectionData());
        AppendUpTo(Backgrounds, Sections.Count - 1);
    }

    public void SetActiveSection(int section)
    {
        CurrentSection = section;
        SetupGrid();
    }

    /// <summary>
    /// Removes a section of the current difficulty, without a rebuild. A background stays for as long as any
    /// difficulty has a section for it.
    /// </summary>
    public void RemoveSection(int index)
    {
        Sections.RemoveAt(index);
        ForgetCollectables(placed => placed.Section == index);
        RemoveUnusedBackgrounds();
    }

    /// <summary>Removes the backgrounds beyond the longest difficulty, but never the first.</summary>
    void RemoveUnusedBackgrounds()
    {
        var inUse = Math.Max(1, _gridData!.DifficultyLayout!.Max(static layout => layout.Sections?.Count ?? 0));
        if (Backgrounds.Count > inUse)
            Backgrounds.RemoveRange(inUse, Backgrounds.Count - inUse);
    }

    public void SetDifficulty(int difficulty)
    {
        CurrentDifficulty = difficulty;
        ListPlacedCollectables();
        SetupGrid();
    }

    /// <summary>Replaces one difficulty's sections with copies of another's.</summary>
    public void CloneDifficulty(int from, int to)
    {
        _gridData!.DifficultyLayout![to] = _gridData.GetLayout(from).Clone();
        RemoveUnusedBackgrounds();
        if (to == CurrentDifficulty)
            ListPlacedCollectables();
        SetupGrid();
    }

    /// <summary>
    /// Changes the current section's backdrop; its decorations stay. An empty name only hides the background.
    /// </summary>
    public void LoadBackground(string name)
    {
        UnloadBackground();
        if (name == "")
            return;
        Backgrounds[CurrentSection].SelectedBackground = name;
        SetupGrid();
    }

    /// <summary>Stores the shown background's offset, decorations and light colour in the document.</summary>
    public void SaveBackgroundLayout()
    {
        if (GameBackground is not { } background)
            return;
        var (record, color) = (Backgrounds[CurrentSection], background.LightingColor.Packed);
        record.BackgroundOffset = background.PositionOffset;
        record.BackgroundItemData = background.PositionedItems;
        record.LightingColor = $"#{color & 255:X2}{color >> 8 & 255:X2}{color >> 16 & 255:X2}";
    }

    /// <summary>Tints the shown background. <see cref="SaveBackgroundLayout"/> stores the colour.</summary>
    public void SetLightingColor(Color color) => GameBackground?.LightingColor = color;

    public void SetBackgroundZ(float z)
    {
        if (GameBackground is not { } background)
            return;
        background.PositionOffset = background.PositionOffset with { Z = z };
        Backgrounds[CurrentSection].BackgroundOffset = background.PositionOffset;
    }

    public float GetBackgroundZ() => GameBackground?.PositionOffset.Z ?? 0;

    /// <summary>
    /// Replaces one section's background with a copy of another's. For an unknown index, logs an error and returns
    /// false.
    /// </summary>
    public bool CloneBackground(int from, int to)
    {
        if (Math.Min(from, to) < 0 || Math.Max(from, to) >= Backgrounds.Count)
        {
            World.Log.Error($"Cant clone background as the values are not in range. From: {from} to:{to}");
            return false;
        }
        Backgrounds[to] = Backgrounds[from].Clone();
        UnloadBackground();
        SetupGrid();
        return true;
    }

    public void SetInstructions(List<InstructionData> instructions) => Section.Instructions = instructions;

    public void AddAvailableInstruction(string name) => Section.AvailableInstructions!.Add(name);

    public void AddUnavailableInstruction(string name) => Section.UnavailableInstructions!.Add(name);

    public void RemoveAvailableInstruction(string name) => Section.AvailableInstructions!.Remove(name);

    public void RemoveUnavailableInstruction(string name) => Section.UnavailableInstructions!.Remove(name);

    public void SetEnemyName(string name) => _gridData!.SelectedEnemy = name;

    public void SetLevelFailedVFX(CameraFXType effect) => FailedVFX = _gridData!.FailedVFX = effect;

    public void SetIsSideOn() => SetView(sideOn: true);

    public void SetIsTopDown() => SetView(topDown: true);

    public void SetIsTopDownDistant() => SetView(distant: true);

    void SetView(bool sideOn = false, bool topDown = false, bool distant = false) =>
        (_gridData!.IsSideOn, _gridData.IsTopDown, _gridData.IsTopDownDistant) = (sideOn, topDown, distant);
}
