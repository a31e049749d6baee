/*
 * Lists the template names from the bundle's LevelCompleteCharacterMap in row order; without such
 * a map the list is empty and TextSelectOverlay shows its note instead.
 */
namespace Zorvane.LevelEditor;

/// <summary>Picks the character that the level's result shows.</summary>
public sealed class EditorLevelCompleteEnemySelectOverlay : TextSelectOverlay
{
    protected override IEnumerable<string> Entries(string bundle) =>
        GameService
            .Resources.Load<LevelCompleteCharacterMap>(bundle, nameof(LevelCompleteCharacterMap))
            ?.Lookup.Select(static row => row.CharacterTemplateName)
        ?? [];

    internal static SceneObject Template() => Template(new EditorLevelCompleteEnemySelectOverlay(), "Choose an enemy");
}
