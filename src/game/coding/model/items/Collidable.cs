namespace Zorvane.Core.Items;

/// <summary>Whatever an actor can run into and a bullet can hit.</summary>
public class Collidable : PlayStateItem
{
    Collider? _collider;

    protected override void OnCreated() => _collider = Object.Get<Collider>();

    /// <summary>An actor has run into it.</summary>
    public virtual void Collision() => PlaySFX();

    public bool isEnabled() => _collider is { Enabled: true };
}

/// <summary>Hurts from above too: whoever is right over it fails.</summary>
public sealed class CollidableFromAllSides : Collidable;
