using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.LevelEditor;

/// <summary>A level file that was added to a pack, with what the pack's manifest needs to know about it.</summary>
sealed class PackLevel(string filePath, GridData level)
{
    public string FilePath => filePath;

    public string Name => Path.GetFileName(filePath);

    public string Bundle => level.SelectedPack!;

    public bool IsRequired { get; set; } = true;

    public bool HasEasterEgg =>
        Sections.SelectMany(static section => section.Data ?? []).Any(static cell => cell.Type == ItemType.EasterEgg);

    /// <summary>The version of the game that introduced the newest tile of the level's palettes; 0 if they have none.</summary>
    public float MinimumAppVersion =>
        Sections
            .SelectMany(static section => section.AvailableInstructions ?? [])
            .Select(static name => InstructionManifest.Attach(name, new SceneObject())?.AppVersionCreatedWith())
            .Max(static version => EditorFiles.ParseNumber(version ?? ""))
        ?? 0;

    IEnumerable<SectionData> Sections => level.DifficultyLayout!.SelectMany(static layout => layout.Sections ?? []);
}
