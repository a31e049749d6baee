namespace Zorvane.Core.Items;

/// <summary>Marks an object as a flying robot that lights the path.</summary>
public sealed class LazerFlyBot : Component;
