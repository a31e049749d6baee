/*
 * Lists the names of the bundle's templates that have a GameBackground on their root;
 * TextSelectOverlay shows them and reports the choice.
 */
using Zorvane.Core;

namespace Zorvane.LevelEditor;

/// <summary>Picks a section's backdrop.</summary>
public sealed class EditorBackgroundSelectOverlay : TextSelectOverlay
{
    protected override IEnumerable<string> Entries(string bundle) =>
        EditorCatalogue.Templates<GameBackground>(bundle).Select(static template => template.Name);

    internal static SceneObject Template() => Template(new EditorBackgroundSelectOverlay(), "Choose a background");
}
