namespace Zorvane;

/// <summary>Registers the monetisation layer's template.</summary>
public static class CommerceModule
{
    public static void Register(World world) =>
        world.Templates.Add(
            "resources",
            nameof(MonetisationManager),
            () => new SceneObject { new MonetisationManager() }
        );
}
