using Zorvane.Showcase;

namespace Zorvane;

/// <summary>Makes the game's scenes, templates and fonts known to a world, and opens the first scene.</summary>
public static class Game
{
    /// <summary>False, after a line in the log, when there is no such scene or template.</summary>
    public static bool Begin(World world, string? scene = null, string? template = null)
    {
        Register(world);
        if (template is not null)
        {
            if (world.Templates.Find(template) is not { } tree)
            {
                world.Log.Error(
                    $"There is no template \"{template}\". There are: {string.Join(", ", world.Templates.Names)}"
                );
                return false;
            }
            world.Scenes.Add("Template", () => TemplateStage.Around(tree));
            scene = "Template";
        }
        world.Scenes.Load(scene ?? TWScene.Loader);
        return scene is null || world.Scenes.Has(scene);
    }

    /// <summary>What any world needs in which the game, or a part of it, is to run.</summary>
    public static void Register(World world)
    {
        GameCulture.Use();
        AddFonts(world);
        GameScenes.Register(world);
        GameViews.Register(world);
        ShowcaseScenes.Register(world);
    }

    static void AddFonts(World world)
    {
        string Path(string file) => System.IO.Path.Combine(world.Files.Shipped, "fonts", file);
        var chinese = new Font(Path("NotoSansCJK-Regular.ttc"), 2);
        var reading = new Font(Path("Andika-Regular.ttf"), 0, chinese);
        world.Interface.Fonts[""] = reading;
        world.Interface.Fonts["Title"] = new Font(Path("Comfortaa-Bold.ttf"), 0, reading, chinese);
    }
}
