namespace Zorvane;

partial class CheckingForUpdatesOverlay
{
    internal static SceneObject Template() =>
        DownloadOverlays.Over(new CheckingForUpdatesOverlay(), [], DownloadOverlays.Spinner(0, 0));
}
