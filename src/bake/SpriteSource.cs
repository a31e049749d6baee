using System.Numerics;

namespace Bake;

/// <summary>
/// A sprite that has not been rasterized yet. Size and border are in UI units; the pivot is a fraction of the size,
/// measured from the bottom left.
/// </summary>
public sealed record SpriteSource(string Name, string Svg, Vector2 Size, Vector2 Pivot, Vector4 Border);
