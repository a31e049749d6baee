namespace Zorvane.Core.Items;

/// <summary>Flies or falls one cell a tick; whoever it meets fails, unless it is something to collect.</summary>
public class Bullet : VelmoBehaviour { }
