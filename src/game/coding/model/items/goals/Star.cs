namespace Zorvane.Core.Items;

/// <summary>A collectable star, which counts towards the level's star rating.</summary>
public sealed partial class Star : Treasure
{
    const float Rise = 0.8f;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetVisibleChild(Object.Require("star"));
    }

    // Starting or ending a run must not reset the star; only the rewind restores it.
    public override void SetActive() { }

    public override void SetInActive() { }

    /// <summary>Collects the star. Returns false if it was already collected.</summary>
    public bool Collected() => Collect(Rise, Hide);

    void Hide() => Object.Active = false;

    public override void Reset()
    {
        Object.Active = true;
        _burstVFX?.Stop();
        base.Reset();
    }
}
