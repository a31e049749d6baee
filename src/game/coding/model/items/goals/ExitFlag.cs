namespace Zorvane.Core.Items;

/// <summary>Marks the cell that the hero has to reach.</summary>
public sealed partial class ExitFlag : PlayStateItem
{
    const float Sway = 5;
    const float SwaySeconds = 0.4f;

    /// <summary>Effect that plays when the exit is reached.</summary>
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
        // Only the cloth sways, not the pole.
        var cloth = Object.Find("Sprite/cloth") ?? Object;
        cloth.MoveXTo(
            cloth.Position.X + Sway,
            new Motion(SwaySeconds, Ease.InQuad) { Loops = Motion.Forever, PingPong = true }
        );
    }

    public void ReachedGoal()
    {
        // In an easter egg level this method is called twice.
        if (_sprite is { Active: false })
            return;
        Show(false);
        CollectedVFX?.Play();
    }

    /// <summary>Plays the effect but keeps the flag visible, for when a ghost reaches it.</summary>
    public void GhostReachedGoal() => CollectedVFX?.Play();

    /// <summary>Hides the flag without an effect, for when another flag of the section is reached.</summary>
    public void SilentReachedGoal() => Show(false);

    public override void Reset() => Show(true);

    void Show(bool on)
    {
        if (_sprite is not null)
            _sprite.Active = on;
    }
}
