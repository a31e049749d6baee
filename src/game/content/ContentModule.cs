namespace Zorvane;

/// <summary>Registers the overlays for update checks and downloads.</summary>
public static class ContentModule
{
    public static void Register(World world)
    {
        world.AddView<CheckingForUpdatesOverlay>(CheckingForUpdatesOverlay.Template);
        world.AddView<DownloadErrorOverlay>(DownloadErrorOverlay.Template);
        world.AddView<DownloadProgressOverlay>(DownloadProgressOverlay.Template);
    }
}
