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
            if (!world.Templates.Names.Contains(template))
            {
                world.Log.Error(
                    $"There is no template \"{template}\". There are: {string.Join(", ", world.Templates.Names)}"
                );
                return false;
            }
            world.Scenes.Add("Template", () => TemplateStage.Around(template));
            scene = "Template";
        }
        // A scene of its own begins without the loader, which would settle this.
        if (scene is not null)
            world.Log.Verbose = world.Device.Development;
        world.Scenes.Load(scene ?? TWScene.Loader);
        return scene is null || world.Scenes.Has(scene);
    }

    /// <summary>What any world needs in which the game, or a part of it, is to run.</summary>
    public static void Register(World world)
    {
        GameCulture.Use();
        GameFonts.Use(world, "");
        GameScenes.Register(world);
        GameViews.Register(world);
        world.Templates.Add(
            "resources",
            nameof(MonetisationManager),
            () => new SceneObject { new MonetisationManager() }
        );
        LevelTemplates.Register(world);
        ShowcaseScenes.Register(world);
    }
}
