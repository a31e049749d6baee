namespace Zorvane;

/// <summary>The bar at the top of the game's screens.</summary>
public sealed class GameUIOverlay : AbstractView { }
