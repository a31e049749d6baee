using System.Numerics;

namespace Bake;

/// <summary>A sprite before it is painted. Size and border are in interface units, the pivot is a share of the size.</summary>
public sealed record Piece(string Name, string Svg, Vector2 Size, Vector2 Pivot, Vector4 Border);
