namespace Zorvane.Core.Items;

/// <summary>Marks what of a thing can be run into.</summary>
public sealed class CollisionArea : Component;
