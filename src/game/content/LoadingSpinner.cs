/*
 * Builds a 64 by 64 spinner image and turns it a little on each frame.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>Rotates its object clockwise on game time, as a busy indicator.</summary>
public sealed class LoadingSpinner : Component
{
    const float DegreesPerSecond = 100;

    internal static SceneObject Template(float x, float y) =>
        new("Spinner")
        {
            UiRect.Box(x, y, 64, 64),
            new Image { Sprite = Widgets.GetSprite("spinner"), BlocksPointers = false },
            new LoadingSpinner(),
        };

    /// <summary>
    /// Scaling by the frame time keeps the speed independent of the frame rate: 0.02 seconds turn
    /// it 2 degrees.
    /// </summary>
    protected override void OnFrame() =>
        Object.LocalAngles -= new Vector3(0, 0, DegreesPerSecond * World.Time.FrameTime);
}
