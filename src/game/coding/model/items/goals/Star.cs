namespace Zorvane.Core.Items;

/// <summary>Counts towards the level's stars.</summary>
public sealed partial class Star : Treasure
{
    const float Rise = 0.8f;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetChild(Object.Find("star")!);
    }

    // Only the rewind brings it back.
    public override void SetActive() { }

    public override void SetInActive() { }

    /// <summary>True when this call collected it.</summary>
    public bool Collected() => Collect(Rise, Hide);

    void Hide() => Object.Active = false;

    public override void Reset()
    {
        Object.Active = true;
        _burstVFX?.Stop();
        base.Reset();
    }
}
