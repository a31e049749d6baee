namespace Zorvane.Core.Items;

/// <summary>Flies or falls like a bullet, but is there to be caught.</summary>
public class Collectable : Bullet
{
    /// <summary>An actor has caught it.</summary>
    public void Collision() { }
}
