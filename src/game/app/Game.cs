using Zorvane.LevelEditor;
using Zorvane.Showcase;

namespace Zorvane;

/// <summary>The game's entry point: registers every folder's content with a world and loads the first scene.</summary>
public static class Game
{
    /// <summary>Registers the game and loads the loader scene, or the given scene or template instead.</summary>
    /// <returns>False, after logging an error, when there is no such scene or template.</returns>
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
            world.Scenes.Add("Template", () => TemplateStage.BuildScene(template));
            scene = "Template";
        }
        if (scene == TWScene.Editor)
            scene = EditorModule.LauncherScene;
        if (scene is not null and not TWScene.SplashScene && world.StartsWithView(scene))
        {
            // The game's own screens need the services, so the start-up leads to them instead of the splash screen.
            SceneShortcut.Install(world, scene, static () => null, world.Close);
            scene = null;
        }
        // Opening a scene directly skips the loader, which normally sets the log level.
        if (scene is not null)
            world.Log.Verbose = world.Device.Development;
        world.Scenes.Load(scene ?? TWScene.Loader);
        return scene is null || world.Scenes.Has(scene);
    }

    /// <summary>Sets the culture and registers all fonts, scenes, views and templates with a world.</summary>
    public static void Register(World world)
    {
        GameCulture.Use();
        GameFonts.Use(world, "");
        AppModule.Register(world);
        UiModule.Register(world);
        ServicesModule.Register(world);
        ContentModule.Register(world);
        CodingModule.Register(world);
        MenusModule.Register(world);
        RacingModule.Register(world);
        RacingMenusModule.Register(world);
        DesignerModule.Register(world);
        CommerceModule.Register(world);
        ToolsModule.Register(world);
    }
}
