using Zorvane.LevelEditor;
using Zorvane.Showcase;

namespace Zorvane;

/// <summary>Registers the developer tools' scenes, views and templates.</summary>
public static class ToolsModule
{
    public static void Register(World world)
    {
        ShowcaseScenes.Register(world);
        EditorModule.Register(world);
        world.Templates.Add("resources", Racing.TrackDesignerView.EditorTemplate, TrackDesignerEditor.Template);
    }
}
