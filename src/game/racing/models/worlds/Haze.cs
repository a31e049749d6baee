using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Fades toys into a colour with distance, while it is enabled.</summary>
public sealed class Haze : Component
{
    public const string ColorProperty = "hazeColor";
    const string RangeProperty = "hazeRange";

    /// <summary>The haze's colour; its alpha is the most that it covers.</summary>
    public Color Color { get; set; }

    /// <summary>The distances from the camera at which it begins and is thickest.</summary>
    public Vector2 Range { get; set; } = new(8, 190);

    protected override void OnEnabled()
    {
        World.Rendering.Globals.Set(ColorProperty, Color);
        World.Rendering.Globals.Set(RangeProperty, new Vector4(Range, 0, 0));
    }

    protected override void OnDisabled() => World.Rendering.Globals.Set(ColorProperty, Color.Clear);
}
