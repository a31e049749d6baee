namespace Zorvane;

/// <summary>Moves its rectangle sideways. When it leaves its range on one side, it comes back from the other.</summary>
public sealed class Drifting : Component
{
    /// <summary>UI units per second; positive is to the right.</summary>
    public float Speed { get; set; }

    /// <summary>The farthest distance from the anchor, in UI units.</summary>
    public float Range { get; set; }

    protected override void OnFrame()
    {
        var rect = Object.Require<UiRect>();
        var x = rect.AnchoredPosition.X + Speed * World.Time.FrameTime;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = MathF.IEEERemainder(x, 2 * Range) };
    }
}
