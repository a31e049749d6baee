namespace Zorvane.Core.Items;

/// <summary>Marks an object as the level's villain.</summary>
public sealed class Enemy : Component;
