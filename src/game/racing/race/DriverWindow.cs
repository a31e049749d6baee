using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The round window in the lower left corner that shows the driver's face, which the chase camera can't see.</summary>
public sealed class DriverWindow : Component
{
    const float Size = 84;

    [Authored]
    SceneObject _window = null!;

    [Authored]
    SceneObject _seat = null!;

    internal static SceneObject Template()
    {
        var window = new DriverWindow();
        var canvas = Widgets.Canvas("Canvas");
        canvas.Add(
            new SceneObject("Window")
            {
                UiRect.At(Vector2.Zero, 50, 48, Size, Size),
                RaceArt.Picture("Sky", "window"),
                new SceneObject("Glass")
                {
                    UiRect.Fill(),
                    new Mask { Shape = RaceArt.Get("window") },
                    new SceneObject("Seat", scale: 1.4f).Bind(out window._seat),
                },
                RaceArt.Picture("Frame", "window-frame"),
            }.Bind(out window._window)
        );
        return new SceneObject("DriverCamera") { window, canvas };
    }

    protected override void OnCreated() => _window.LocalScale = default;

    /// <summary>Seats a copy of a driver's template and opens the window. Without a driver it stays shut.</summary>
    public void Show(SceneObject? template, RacingGameEngine engine)
    {
        if (template?.Get<DriverDisplay>() is null)
            return;
        template.Copy(_seat).Require<DriverDisplay>().Setup(engine);
        _window.ScaleTo(1, new Motion(0.4f, Ease.OutBack));
    }
}
