namespace Zorvane.LevelEditor;

/// <summary>Picks an item for the grid, or a decoration for the background.</summary>
public sealed class ItemSelectOverlay : PictureSelectOverlay
{
    protected override List<SceneObject> Entries(string bundle) => EditorCatalogue.Items(bundle);

    internal static SceneObject Template() =>
        Template(new ItemSelectOverlay(), "Choose an item", columns: 10, rows: 4.5f);
}
