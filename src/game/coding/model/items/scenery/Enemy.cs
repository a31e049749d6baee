namespace Zorvane.Core.Items;

/// <summary>Marks the villain of a level.</summary>
public sealed class Enemy : Component;
