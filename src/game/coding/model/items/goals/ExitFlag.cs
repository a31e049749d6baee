namespace Zorvane.Core.Items;

/// <summary>Marks the cell that the hero has to reach.</summary>
public sealed partial class ExitFlag : PlayStateItem
{
    const float Sway = 5;
    const float SwaySeconds = 0.4f;

    /// <summary>When the goal is reached.</summary>
    public BaseVFX? CollectedVFX;

    SceneObject? _sprite;

    protected override void OnCreated()
    {
        _sprite = Object.Find("Sprite");
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        // The pole stands still.
        var cloth = Object.Find("Sprite/cloth") ?? Object;
        cloth.MoveXTo(
            cloth.Position.X + Sway,
            new Motion(SwaySeconds, Ease.InQuad) { Times = Motion.Forever, BackAndForth = true }
        );
    }

    public void ReachedGoal()
    {
        // On an easter egg's level it is told twice.
        if (_sprite is { Active: false })
            return;
        Show(false);
        CollectedVFX?.Play();
    }

    /// <summary>The ghost that shows the way has reached it, so it stays.</summary>
    public void GhostReachedGoal() => CollectedVFX?.Play();

    /// <summary>Another flag of the section was reached.</summary>
    public void SilentReachedGoal() => Show(false);

    public override void Reset() => Show(true);

    void Show(bool on)
    {
        if (_sprite is not null)
            _sprite.Active = on;
    }
}
