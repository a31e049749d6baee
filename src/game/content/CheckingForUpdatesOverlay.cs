namespace Zorvane;

/// <summary>Dims the screen and shows a spinner while packs are checked for updates.</summary>
public sealed partial class CheckingForUpdatesOverlay : AbstractView;
