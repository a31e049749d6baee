namespace Zorvane;

/// <summary>
/// A fading part of a menu screen outside any carousel, such as a group of buttons. Its object needs a
/// <see cref="CanvasGroup"/>.
/// </summary>
public class HQScreenItem : VelmoBehaviour, IHQScreenMenuItem
{
    float _tint;
    TintedSprites? _sprites;

    public virtual void InitAnimation()
    {
        // An earlier fade must not be taken for the sprites' own colours.
        _sprites?.Apply(0);
        _sprites = new TintedSprites(Object, withTexts: false);
        Object.Require<CanvasGroup>().Alpha = 0;
        SetTint(1);
    }

    /// <inheritdoc/>
    /// <remarks>The group only ever fades in, so texts stay when the part hides. The callback is not used.</remarks>
    public virtual void AnimateItem(bool toggleOn, float time, float delay, Action? callback)
    {
        var motion = new Motion(time) { Delay = delay + (toggleOn ? 0 : time) };
        World.Tweens.Start(
            this,
            static item => item._tint,
            static (item, tint) => item.SetTint(tint),
            GetAnimTargetValue(toggleOn),
            motion
        );
        Object.Require<CanvasGroup>().FadeTo(1, motion);
    }

    public virtual float GetAnimTargetValue(bool toggleOn) => toggleOn ? 0 : 1;

    public virtual void UpdateSprites() => (_sprites ??= new TintedSprites(Object, withTexts: false)).Apply(_tint);

    void SetTint(float tint)
    {
        _tint = tint;
        UpdateSprites();
    }
}
