namespace Zorvane.Core.Items;

/// <summary>Marks a flying robot that lights the way.</summary>
public sealed class LazerFlyBot : Component;
