namespace Zorvane;

/// <summary>Registers the overlay with the helping hand.</summary>
public static class GuideModule
{
    public static void Register(World world) => world.AddView<SimpleHelpOverlay>(SimpleHelpOverlay.Template);
}
