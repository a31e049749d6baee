using System.Numerics;

namespace Engine;

/// <summary>
/// A character's parts in their rest pose, parents before children. The sprites are in the atlases of the same name
/// ("rennic_1x", "rennic_2x").
/// </summary>
public sealed record CharacterData(CharacterPart[] Parts)
{
    /// <summary>Ends the name of the finer atlases for a character that grows ("rennic_giant_2x").</summary>
    public const string GiantSuffix = "_giant";

    /// <summary>Replaces damaged character data: a root part without sprites or children.</summary>
    internal static readonly CharacterData Placeholder = new([
        new(Character.RootPartName, "", default, true, default, []),
    ]);
}

/// <summary>A rigid part of a character, which moves and rotates about its pivot.</summary>
/// <param name="Parent">The parent part's name; "" for the root part.</param>
/// <param name="Pivot">In UI units from the root part's pivot, which is between the feet; y up.</param>
/// <param name="Visible">False for parts that start inactive, such as a closed eye.</param>
/// <param name="LookRange">How far a pupil may move in x and y to look at something; zero for other parts.</param>
public sealed record CharacterPart(
    string Name,
    string Parent,
    Vector2 Pivot,
    bool Visible,
    Vector2 LookRange,
    CharacterSprite[] Sprites
);

/// <summary>One sprite of a character part.</summary>
/// <param name="Sprite">The sprite's name in the atlas. Its pivot coincides with the part's.</param>
/// <param name="Order">Draw order within the whole character, from back to front.</param>
public sealed record CharacterSprite(string Sprite, int Order);
