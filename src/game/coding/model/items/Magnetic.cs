namespace Zorvane.Core.Items;

/// <summary>A block that moves one way on one tick and back on the next, unless the hero is in its way.</summary>
public sealed class Magnetic : BaseMoveablePlayStateItem;
