namespace Zorvane.Core.Items;

/// <summary>Scenery that changes colour when a run fails.</summary>
public sealed class ReactsToActorFailing : PlayStateItem
{
    /// <summary>How one colour transition follows on another.</summary>
    public enum LoopType
    {
        /// <summary>Each begins at the original colour.</summary>
        Restart,

        /// <summary>Every second one leads back.</summary>
        BackAndForth,

        /// <summary>Each begins where the last one ended, so that the colour moves further each time.</summary>
        Incremental,
    }

    public Color ErrorColor = Color.White;

    /// <summary>Seconds that one colour transition takes, in either direction.</summary>
    public float ErrorAnimTime = 0.25f;

    /// <summary>
    /// Number of colour transitions, counting each direction; <see cref="Motion.Forever"/> repeats until the reset.
    /// </summary>
    public int ErrorAnimLoops = 1;

    public LoopType ErrorAnimLoopType = LoopType.BackAndForth;

    public List<SpriteRenderer> TargetSprites = [];
    public SceneObject? ObjectToEnableOnFailure;

    Color[] _startColor = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        _startColor = [.. TargetSprites.Select(static sprite => sprite.Color)];
    }

    public void ActorFailed()
    {
        if (ObjectToEnableOnFailure is not null)
            ObjectToEnableOnFailure.Active = true;
        var motion = new Motion(ErrorAnimTime, Ease.InOutQuad)
        {
            Loops = ErrorAnimLoops,
            PingPong = ErrorAnimLoopType == LoopType.BackAndForth,
            Incremental = ErrorAnimLoopType == LoopType.Incremental,
        };
        foreach (var sprite in TargetSprites)
            sprite.ColorTo(ErrorColor, motion);
        PlaySFX();
    }

    public override void Reset()
    {
        base.Reset();
        for (var i = 0; i < TargetSprites.Count; i++)
        {
            World.Tweens.Stop(TargetSprites[i]);
            TargetSprites[i].Color = _startColor[i];
        }
        if (ObjectToEnableOnFailure is not null)
            ObjectToEnableOnFailure.Active = false;
    }
}
