using System.Numerics;

namespace Zorvane;

/// <summary>The sleeping padlock on a locked item. It stays opaque when the item around it is pale.</summary>
public sealed class Padlock : Component
{
    public static SceneObject Template(string name, float x, float y, float scale)
    {
        var padlock = MenuArt.Picture(name, "padlock", x, y, scale);
        padlock.Add(new CanvasGroup { IgnoresOuterGroups = true });
        padlock.Add(new Padlock());
        return padlock;
    }

    /// <summary>The opacity. The item must set it as it fades, since its groups don't reach the padlock.</summary>
    public float Alpha
    {
        get => Object.Require<CanvasGroup>().Alpha;
        set => Object.Require<CanvasGroup>().Alpha = value;
    }

    public void Show(bool shown)
    {
        World.Tweens.Stop(Object);
        (Object.Active, Object.LocalScale, Object.LocalAngleZ) = (shown, Vector3.One, 0);
    }

    /// <summary>Rattles, as the answer to a tap.</summary>
    public void Shake()
    {
        if (!IsActive)
            return;
        Show(true);
        Object.LocalAngleZ = 24;
        Object.TurnTo(Vector3.Zero, new Motion(0.8f, Ease.OutElastic));
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop_Error);
    }

    /// <summary>Swells, spins away and hides.</summary>
    public void SpringOpen()
    {
        Services.Sound.SFXChannel.Play(Sounds.Pop);
        Object.TurnBy(new Vector3(0, 0, -100), new Motion(0.5f, Ease.InQuad));
        Object.ScaleTo(1.45f, 0.2f);
        Object.ScaleTo(0, new Motion(0.3f, Ease.InQuad) { Delay = 0.2f, Done = () => Show(false) });
    }
}
