using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Rings the cell where the test car crashed and points at it, until the child drops a piece. An empty cell would have
/// nothing else to show.
/// </summary>
public sealed class CrashMark : Component
{
    const int SortingOrder = 20;

    internal static SceneObject Template()
    {
        var ring = DesignerArt.Sprite("Ring", "crash_ring", SortingOrder);
        ring.Add(new Swaying { Swell = new Vector2(0.07f), Seconds = 0.9f });
        var arrow = DesignerArt.Sprite("Arrow", "crash_arrow", SortingOrder, y: GridGeometry.TILE_HEIGHT * 0.4f);
        arrow.Add(new Swaying { Swell = new Vector2(-0.06f, 0.14f), Seconds = 0.9f });
        return new SceneObject("CrashMark", active: false) { new CrashMark(), ring, arrow };
    }

    public void Show(int x, int y)
    {
        Object.Active = true;
        Object.Position = GridGeometry.Surface(x, y);
        // In the top row the arrow points up from below, where it isn't cut off.
        Object.LocalAngleZ = y == 0 ? 180 : 0;
        World.Tweens.Stop(Object);
        Object.LocalScale = new Vector3(2);
        Object.ScaleTo(1, new Motion(0.35f, Ease.OutBack));
    }

    public void Hide() => Object.Active = false;
}
