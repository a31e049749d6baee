using System.Numerics;

namespace Zorvane;

/// <summary>Turns its picture clockwise for as long as something is awaited.</summary>
public sealed class LoadingSpinner : Component
{
    const float DegreesASecond = 100;

    internal static SceneObject Template(float x, float y) =>
        new("Spinner")
        {
            UiRect.Box(x, y, 64, 64),
            new Image { Sprite = Widgets.Piece("spinner"), CatchesPointers = false },
            new LoadingSpinner(),
        };

    protected override void OnFrame() => Object.LocalAngles -= new Vector3(0, 0, DegreesASecond * World.Time.FrameTime);
}
