using System.Numerics;

namespace Zorvane;

/// <summary>
/// The sunflower behind a carousel's centred item. Its head turns slowly, and swells when an item snaps into it.
/// </summary>
public sealed class ItemFrame : Component
{
    [Authored]
    SceneObject _head = null!;

    TintedSprites? _sprites;
    Tween? _animTween;
    float _tint;

    /// <summary>Builds the sunflower, with the centre of its head at a height.</summary>
    public static SceneObject Template(float y = 0)
    {
        var frame = new ItemFrame { _head = MenuArt.Picture("Head", "item-frame") };
        frame._head.Add(new Turning { DegreesPerSecond = -6 });
        return new SceneObject("ItemFrame")
        {
            UiRect.Box(0, y, 0, 0),
            frame,
            MenuArt.Picture("Stalk", "item-stalk"),
            frame._head,
        };
    }

    protected override void OnCreated() => Object.GetInParents<BaseScrollMenu>()?.Settled.Add(Swell);

    public void Hide() => SetTint(1);

    public void TweenFrame(bool toggleOn, float time)
    {
        _animTween?.Stop();
        _animTween = World.Tweens.Start(
            this,
            static frame => frame._tint,
            static (frame, tint) => frame.SetTint(tint),
            toggleOn ? 0f : 1f,
            time
        );
    }

    public void Swell()
    {
        World.Tweens.Stop(_head);
        _head.LocalScale = Vector3.One;
        _head.ScaleTo(1.05f, new Motion(0.14f) { Loops = 2, PingPong = true });
    }

    void SetTint(float tint)
    {
        _tint = tint;
        (_sprites ??= new TintedSprites(Object, withTexts: false)).Apply(tint);
    }
}
