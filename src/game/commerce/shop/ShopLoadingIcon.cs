using System.Numerics;

namespace Zorvane;

/// <summary>The spinner that stands in for a picture until that has loaded.</summary>
public class ShopLoadingIcon : Component
{
    Image Image => Object.Require<Image>();

    public bool hidden
    {
        set => Image.Color = value ? Color.Clear : Color.White;
    }

    public static SceneObject Template(float y = 0) =>
        MenuArt.Picture("Loading", Widgets.GetSprite("spinner"), 0, y).With(new ShopLoadingIcon());

    public virtual void StartLoadAnim()
    {
        StopTweens();
        hidden = false;
        Object.TurnBy(new Vector3(0, 0, -359.9f), new Motion(1.33f, Ease.InOutCirc) { Loops = Motion.Forever });
    }

    /// <summary>Fades the spinner out, and then stops it.</summary>
    public virtual void StopLoadAnim(float time) => Image.FadeTo(0, new Motion(time) { Done = StopTweens });

    void StopTweens()
    {
        World.Tweens.Stop(Image);
        World.Tweens.Stop(Object);
    }
}
