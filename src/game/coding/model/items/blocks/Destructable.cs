using System.Globalization;

namespace Zorvane.Core.Items;

/// <summary>A block that attacks can break. Used together with a <see cref="Collidable"/> on the same object.</summary>
public sealed partial class Destructable : PlayStateItem
{
    const float SecondsToIdle = 5;

    /// <summary>The object that breaks on the last hit; defaults to the first child.</summary>
    public SceneObject? ObjectToDestroy;

    /// <summary>Parts that break one per hit, from the end of the list to its start. May be empty.</summary>
    public List<SceneObject> ListOfObjectsToDestroy = [];

    /// <summary>Effect that plays on every hit.</summary>
    public BaseVFX? DestroyVFX;

    /// <summary>Number of hits needed to break the block.</summary>
    public int Health = 1;

    /// <summary>Animator trigger that is set periodically on a random unbroken part; "" for none.</summary>
    public string IdleAnimationToPlayRandomly = "";

    int _health;
    Collider? _collider;
    Text? _healthText;

    /// <summary>Raised when the last hit breaks the block.</summary>
    public new Signal OnDestroyed { get; } = new();

    protected override void OnCreated()
    {
        ObjectToDestroy ??= Object.Children.FirstOrDefault();
        _healthText = Object.Find("Health")?.Get<Text>();
        _collider = Object.Get<Collider>();
        SetHealth(Health);
    }

    void SetHealth(int health)
    {
        _health = health;
        if (_healthText is not null)
            _healthText.Value = health.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Applies one hit. Returns false if the block was already broken.</summary>
    public bool Destroy()
    {
        if (_health < 1)
            return false;
        World.Log.Info("Destroy!");
        if (_health <= ListOfObjectsToDestroy.Count)
            Break(ListOfObjectsToDestroy[_health - 1]);
        SetHealth(_health - 1);
        DestroyVFX?.Play(0);
        PlaySFX();
        if (_health >= 1)
            return true;

        Break(ObjectToDestroy);
        SetSolid(false);
        OnDestroyed.Raise();
        return true;
    }

    static void Break(SceneObject? part)
    {
        if (part?.Get<Animator>() is { } animator)
            animator.Trigger("Destroy");
        else if (part is not null)
            part.Active = false;
    }

    void SetSolid(bool on)
    {
        if (_collider is not null)
            (_collider.Enabled, _collider.IsTrigger) = (on, !on);
        if (_healthText is not null)
            _healthText.Object.Active = on;
    }

    /// <summary>Returns true while the block is unbroken and still an obstacle.</summary>
    public new bool Enabled() => _collider is { Enabled: true };

    public override void Reset()
    {
        SetSolid(true);
        SetHealth(Health);
        Restore(ObjectToDestroy);
        foreach (var part in ListOfObjectsToDestroy)
            Restore(part);
        (_idleTime, _canPlayIdle) = (SecondsToIdle, true);
        ResetIdle();
    }

    void Restore(SceneObject? part)
    {
        if (part is null)
            return;
        part.Active = true;
        if (part.Get<Animator>() is not { } animator)
            return;
        animator.ClearTrigger("Destroy");
        animator.ClearTrigger(IdleAnimationToPlayRandomly);
        animator.Trigger("Idle");
    }

    public override void UpdateLoop() => UpdateIdle();

    public override void PlayIdle()
    {
        if (IdleAnimationToPlayRandomly.Length == 0 || _health < 1)
            return;
        var part =
            ListOfObjectsToDestroy.Count == 0
                ? ObjectToDestroy
                : ListOfObjectsToDestroy[World.Random.Next(Math.Min(_health, ListOfObjectsToDestroy.Count))];
        part?.Get<Animator>()?.Trigger(IdleAnimationToPlayRandomly);
    }
}
