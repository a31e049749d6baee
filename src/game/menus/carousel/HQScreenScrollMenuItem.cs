namespace Zorvane;

/// <summary>Base class of carousel items that fade in and out with their screen.</summary>
public class HQScreenScrollMenuItem : BaseScrollMenuItem, IHQScreenMenuItem
{
    /// <summary>The fade value: 1 hidden, 0 shown.</summary>
    protected float _tint;

    /// <summary>The item's sprites and texts. Available from <see cref="Setup"/> on.</summary>
    protected TintedSprites Sprites { get; private set; } = null!;

    public override void Setup()
    {
        Sprites = new TintedSprites(Object, withTexts: true);
        InitAnimation();
    }

    /// <summary>Takes the current colours of all sprites and texts as those of the shown item.</summary>
    public virtual void CacheSpriteColors() => Sprites.CacheColors();

    /// <summary>Keeps a sprite's new colour through later fades.</summary>
    public virtual void CacheSpriteColor(Drawable sprite) => Sprites.CacheColor(sprite);

    public virtual void InitAnimation() => SetTint(1);

    /// <inheritdoc/>
    /// <remarks>A time of 0 sets the final look at once, and does not call back.</remarks>
    public virtual void AnimateItem(bool toggleOn, float time, float delay, Action? callback)
    {
        var target = GetAnimTargetValue(toggleOn);
        if (time == 0)
        {
            SetTint(target);
            return;
        }
        World.Tweens.Start(
            this,
            static item => item._tint,
            static (item, tint) => item.SetTint(tint),
            target,
            new Motion(time) { Delay = delay + (toggleOn ? 0 : time), Done = callback }
        );
    }

    public virtual float GetAnimTargetValue(bool toggleOn) => toggleOn ? 0 : 1;

    /// <summary>Applies the fade value. Called at every step of a fade.</summary>
    public virtual void UpdateSprites() => Sprites.Apply(_tint);

    void SetTint(float tint)
    {
        _tint = tint;
        UpdateSprites();
    }
}
