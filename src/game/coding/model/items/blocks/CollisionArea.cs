namespace Zorvane.Core.Items;

/// <summary>Marks the part of an object that actors can collide with.</summary>
public sealed class CollisionArea : Component;
