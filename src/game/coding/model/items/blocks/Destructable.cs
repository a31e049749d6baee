namespace Zorvane.Core.Items;

/// <summary>A block that breaks under attacks. A <see cref="Collidable"/> stands beside it.</summary>
public sealed partial class Destructable : PlayStateItem
{
    const float SecondsToIdle = 5;

    /// <summary>What breaks in the end; the first child when there is none.</summary>
    public SceneObject? ObjectToDestroy;

    /// <summary>One part for each hit, the last one breaking first; may be empty.</summary>
    public List<SceneObject> ListOfObjectsToDestroy = [];

    /// <summary>Of every hit.</summary>
    public BaseVFX? DestroyVFX;

    /// <summary>Hits that it takes.</summary>
    public int Health = 1;

    /// <summary>What one of its parts is told now and then while it stands; "" for nothing.</summary>
    public string IdleAnimationToPlayRandomly = "";

    int _health;
    Collider? _collider;
    Text? _healthText;

    /// <summary>The last hit has broken it.</summary>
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
            _healthText.Value = health.ToString();
    }

    /// <summary>Takes a hit. False when there was nothing left to break.</summary>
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
        Stand(false);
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

    void Stand(bool on)
    {
        if (_collider is not null)
            (_collider.Enabled, _collider.IsTrigger) = (on, !on);
        if (_healthText is not null)
            _healthText.Object.Active = on;
    }

    /// <summary>It still stands in the way.</summary>
    public new bool Enabled() => _collider is { Enabled: true };

    public override void Reset()
    {
        Stand(true);
        SetHealth(Health);
        Mend(ObjectToDestroy);
        foreach (var part in ListOfObjectsToDestroy)
            Mend(part);
        (_idleTime, _canPlayIdle) = (SecondsToIdle, true);
        ResetIdle();
    }

    void Mend(SceneObject? part)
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
