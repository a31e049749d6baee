/*
 * Offers the bundle's templates that have a BaseActor on their root; PictureSelectOverlay shows
 * them and reports each press.
 */
using Zorvane.Core.Actors;

namespace Zorvane.LevelEditor;

/// <summary>Picks the level's hero.</summary>
public sealed class CharacterSelectOverlay : PictureSelectOverlay
{
    protected override List<SceneObject> Entries(string bundle) => EditorCatalogue.Templates<BaseActor>(bundle);

    internal static SceneObject Template() =>
        Template(new CharacterSelectOverlay(), "Choose a hero", columns: 5, rows: 2);
}
