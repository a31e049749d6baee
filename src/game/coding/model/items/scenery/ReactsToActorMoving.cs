namespace Zorvane.Core.Items;

/// <summary>Scenery that animates while the hero moves horizontally.</summary>
public sealed partial class ReactsToActorMoving : PlayStateItem
{
    const string MoveTrigger = "Move";
    const string ResetTrigger = "Reset";

    /// <summary>Seconds that the hero must stand still before the animation stops.</summary>
    const float Cooldown = 0.25f;

    public List<Animator> AnimationsToPlayOnTrigger = [];

    bool _isMoving;

    /// <summary>Seconds since the hero last moved.</summary>
    float _cooldown;

    public override void UpdateLoop()
    {
        base.UpdateLoop();
        if (_actor is { XPositionChanged: true })
        {
            _cooldown = 0;
            if (_isMoving)
                return;
            _isMoving = true;
            Trigger(MoveTrigger);
            PlaySFX();
        }
        else if (_isMoving)
        {
            _cooldown += World.Time.FrameTime;
            if (_cooldown > Cooldown)
                Rest();
        }
    }

    void Rest()
    {
        _isMoving = false;
        Trigger(ResetTrigger);
    }

    void Trigger(string name)
    {
        foreach (var animator in AnimationsToPlayOnTrigger)
            animator.Trigger(name);
    }

    public override void Reset()
    {
        base.Reset();
        Rest();
    }
}
