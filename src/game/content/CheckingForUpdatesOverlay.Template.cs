/*
 * Builds the update check's popup: a centred spinner, without any buttons.
 */
namespace Zorvane;

partial class CheckingForUpdatesOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Create("UICanvas", new CheckingForUpdatesOverlay(), LoadingSpinner.Template(0, 0));
}
