namespace Zorvane;

partial class CheckingForUpdatesOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Make(new CheckingForUpdatesOverlay(), LoadingSpinner.Template(0, 0));
}
