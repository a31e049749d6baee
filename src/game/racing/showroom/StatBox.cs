using System.Numerics;

namespace Zorvane.Racing;

/// <summary>One of a vehicle's qualities, as a picture and a row of up to six beads.</summary>
public sealed class StatBox : Component
{
    const float Seconds = 0.2f;
    const float TopLevel = 6;

    [Authored]
    Image _statBar = null!;

    internal static SceneObject Template(string name, float x, string color)
    {
        var box = new StatBox();
        var bar = ShowRoomStage.Picture("StatBar", "stat-bar", 19, 1);
        box._statBar = bar.Require<Image>();
        (box._statBar.FillMode, box._statBar.Color) = (FillMode.Horizontal, Color.Hex(color));
        var icon = ShowRoomStage.Picture("Icon", "stat-" + name.ToLowerInvariant(), -43, 0.5f);
        return MenuParts.Group(name + "Stat", x, 0, ShowRoomStage.Picture("Plate", "stat-plate"), bar, icon).With(box);
    }

    protected override void OnCreated() => (_statBar.FillAmount, Object.LocalScale) = (0, Vector3.Zero);

    /// <param name="statLevel">The number of beads, from 0 to 6.</param>
    /// <param name="delay">Seconds before the box pops up.</param>
    public void Show(int statLevel, float delay)
    {
        World.Tweens.Stop(Object);
        _statBar.FillAmount = Math.Clamp(statLevel / TopLevel, 0, 1);
        Object.ScaleTo(1, new Motion(Seconds, Ease.OutBack) { Delay = delay });
    }

    public void Hide(float delay)
    {
        World.Tweens.Stop(Object);
        Object.ScaleTo(0, new Motion(Seconds, Ease.InBack) { Delay = delay });
    }
}
