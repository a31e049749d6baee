namespace Zorvane;

partial class CheckingForUpdatesOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Make("UICanvas", new CheckingForUpdatesOverlay(), LoadingSpinner.Template(0, 0));
}
