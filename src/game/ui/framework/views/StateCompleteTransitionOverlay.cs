namespace Zorvane;

/// <summary>The wipe that covers the screen while the scene behind it changes.</summary>
public sealed class StateCompleteTransitionOverlay : AbstractView { }
