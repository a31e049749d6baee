using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Something to collect: it turns and twinkles, and whirls away when an actor touches it. It is awake from the start, and
/// comes back only with <see cref="PlayStateItem.Reset"/>.
/// </summary>
public abstract class Treasure : PlayStateItem
{
    const float DegreesASecond = 50;
    const float SecondsToVanish = 0.8f;

    /// <summary>Of the time for which its edge would be seen in an even turn.</summary>
    const float EdgeShare = 0.4f;

    /// <summary>Smaller than a cell, so that who goes by in the next one doesn't touch it.</summary>
    protected static BoxCollider Reach => new() { Size = new Vector3(0.6f, 0.6f, 1), IsTrigger = true };

    /// <summary>What is seen of it.</summary>
    protected SceneObject? _child;

    protected bool _collected;
    protected SpriteAnimationVFX? _burstVFX;
    protected SpriteAnimationVFX? _sparkle;
    Vector3 _startPosition;
    Vector3 _startScale;

    /// <summary>Kept here, as a rotation can be read as other angles than those that made it.</summary>
    Vector3 _angles;

    protected override void OnCreated()
    {
        _gridManager = World.Find<GridManager>();
        _burstVFX = FindEffect("collection_burst_anim");
        _sparkle = FindEffect("twinkle_anim");
        if (_gridManager?.IsTopDown() != true)
            return;
        Object.LocalAngles = new Vector3(-50, 0, 0);
        // The burst stays upright.
        if (_burstVFX is not null)
            _burstVFX.Object.Rotation = Quaternion.Identity;
    }

    protected SpriteAnimationVFX? FindEffect(string path) => Object.Find(path)?.Get<SpriteAnimationVFX>();

    /// <summary>Says what is seen of it, which now stands where it belongs.</summary>
    protected void SetChild(SceneObject child)
    {
        _child = child;
        (_startPosition, _startScale, _angles) = (child.LocalPosition, child.LocalScale, child.LocalAngles);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        _sparkle?.Play();
    }

    protected override void OnFrame()
    {
        if (_child is null || _collected)
            return;
        Turn(ref _angles);
        _child.LocalAngles = _angles with { Y = ShowFace(_angles.Y) };
    }

    /// <summary>Turned evenly, it would show for too long only its edge, by which nobody knows it.</summary>
    static float ShowFace(float angle)
    {
        var (sine, cosine) = MathF.SinCos(angle * MathF.PI / 180);
        return MathF.Atan2(EdgeShare * sine, cosine) * 180 / MathF.PI;
    }

    protected virtual void Turn(ref Vector3 angles) => angles.Y -= DegreesASecond * World.Time.FrameTime;

    /// <summary>False when it had been collected already.</summary>
    /// <param name="rise">Cells that it flies up meanwhile.</param>
    /// <param name="gone">When nothing is left of it.</param>
    protected bool Collect(float rise, Action? gone = null)
    {
        if (_collected || _child is null)
            return false;
        _collected = true;
        _burstVFX?.Play();
        _sparkle?.Stop();
        var motion = new Motion(SecondsToVanish, Ease.InBack);
        _child.TurnBy(new Vector3(0, -720, 0), motion);
        _child.MoveLocalYTo(_startPosition.Y + rise, motion);
        _child.ScaleTo(0, motion with { Done = gone });
        PlaySFX();
        return true;
    }

    public override void Reset()
    {
        _collected = false;
        if (_child is null)
            return;
        World.Tweens.Stop(_child);
        (_child.LocalPosition, _child.LocalScale, _child.Active) = (_startPosition, _startScale, true);
        _sparkle?.Play();
    }
}
