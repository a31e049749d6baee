using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Base class of stars, emblems and easter eggs. A treasure turns and twinkles, and shrinks away when an actor touches
/// it. It is enabled from its creation, and only <see cref="PlayStateItem.Reset"/> restores it.
/// </summary>
public abstract class Treasure : PlayStateItem
{
    const float DegreesPerSecond = 50;
    const float SecondsToVanish = 0.8f;

    /// <summary>The furthest that a treasure turns from the camera, in degrees. Edge-on it is hard to recognise.</summary>
    const float MaxTurn = 34;

    /// <summary>Phase difference per world unit of X, in radians, so that neighbours don't turn in step.</summary>
    const float PhasePerUnit = 0.02f;

    /// <summary>
    /// Creates the pickup trigger, which is smaller than a cell so that actors in adjacent cells don't touch it.
    /// </summary>
    protected static BoxCollider PickupTrigger => new() { Size = new Vector3(0.6f, 0.6f, 1), IsTrigger = true };

    /// <summary>The child object that holds the treasure's sprites.</summary>
    protected SceneObject? _child;

    protected bool _collected;
    protected SpriteAnimationVFX? _burstVFX;
    protected SpriteAnimationVFX? _sparkle;
    Vector3 _startPosition;
    Vector3 _startScale;

    /// <summary>
    /// The child's Euler angles. Stored because angles read back from a rotation can differ from those that were set.
    /// </summary>
    Vector3 _angles;

    /// <summary>True from the moment when an actor touches the treasure until it is reset.</summary>
    public bool IsCollected => _collected;

    protected override void OnCreated()
    {
        _gridManager = World.Find<GridManager>();
        _burstVFX = FindEffect("collection_burst_anim");
        _sparkle = FindEffect("twinkle_anim");
        if (_gridManager?.IsTopDown() != true)
            return;
        Object.LocalAngles = new Vector3(-50, 0, 0);
        // The burst effect stays upright.
        if (_burstVFX is not null)
            _burstVFX.Object.Rotation = Quaternion.Identity;
    }

    protected SpriteAnimationVFX? FindEffect(string path) => Object.Find(path)?.Get<SpriteAnimationVFX>();

    /// <summary>Sets the visible child, and records its current transform as the one to reset to.</summary>
    protected void SetVisibleChild(SceneObject child)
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
        Spin(ref _angles);
        _child.LocalAngles = _angles with { Y = Swing(_angles.Y) };
    }

    /// <summary>Maps a spin angle to a swing from side to side, which always shows the treasure's face.</summary>
    float Swing(float angle) =>
        MaxTurn * MathF.Sin(2 * float.DegreesToRadians(angle) + PhasePerUnit * Object.Position.X);

    protected virtual void Spin(ref Vector3 angles) => angles.Y -= DegreesPerSecond * World.Time.FrameTime;

    /// <summary>
    /// Plays the collection animation and sound. Returns false if the treasure was already collected.
    /// </summary>
    /// <param name="rise">Height in cells that the treasure rises during the animation.</param>
    /// <param name="onVanished">Called when the animation ends.</param>
    protected bool Collect(float rise, Action? onVanished = null)
    {
        if (_collected || _child is null)
            return false;
        _collected = true;
        _burstVFX?.Play();
        _sparkle?.Stop();
        var motion = new Motion(SecondsToVanish, Ease.InBack);
        _child.TurnBy(new Vector3(0, -720, 0), motion);
        _child.MoveLocalYTo(_startPosition.Y + rise, motion);
        _child.ScaleTo(0, motion with { Done = onVanished });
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
