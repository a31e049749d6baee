namespace Zorvane.Racing;

/// <summary>The road's measures in world units. The pieces' colliders and their looks are both built from these.</summary>
public static class RoadShape
{
    /// <summary>The width and length of a grid cell. A piece's pivot is the centre of its cell.</summary>
    public const float CellSize = 10;

    /// <summary>The distance from the road's centre line to the inner face of either wall.</summary>
    public const float HalfWidth = 3;

    /// <summary>The radius of a bend's centre line, about the cell corner between its open sides.</summary>
    public const float BendRadius = CellSize / 2;

    /// <summary>The height of the road's surface on a raised piece.</summary>
    public const float DeckHeight = 4;

    /// <summary>The height of a jump's lip.</summary>
    public const float JumpHeight = DeckHeight / 2;

    /// <summary>The distance from the centre of a start or finish piece to the wall across its closed end.</summary>
    public const float EndWallDistance = 4;

    /// <summary>Returns a ramp's height at a fraction of the way from its foot to its top.</summary>
    public static float RampProfile(float u) => DeckHeight * u * u * (3 - 2 * u);

    /// <summary>Returns a jump's height at a fraction of the way from its foot to its lip.</summary>
    public static float JumpProfile(float u) => JumpHeight * u * u;
}
