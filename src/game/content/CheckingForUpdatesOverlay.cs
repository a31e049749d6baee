namespace Zorvane;

/// <summary>Covers the screen while the packs are looked through.</summary>
public sealed partial class CheckingForUpdatesOverlay : AbstractView;
