using System.Numerics;

namespace Engine;

/// <summary>
/// A character as it was drawn, before anything moves: its joined parts, each parent before its children.
/// The pictures are in the atlas of the same name, in both sizes ("rennic_1x", "rennic_2x").
/// </summary>
public sealed record CharacterData(CharacterPart[] Parts)
{
    /// <summary>For one that is damaged: a whole without any parts.</summary>
    internal static readonly CharacterData StandIn = new([new(Character.Whole, "", default, true, default, [])]);
}

/// <summary>Something that turns and moves as one, about its pivot.</summary>
/// <param name="Parent">The part that takes it along; "" for the first one, which is the whole character.</param>
/// <param name="Pivot">In interface units from the pivot of the whole, which is between the feet; y up.</param>
/// <param name="Visible">False for what is shown later, such as a closed eye.</param>
/// <param name="Reach">How far it may glide from its place, across and up; a pupil has one.</param>
public sealed record CharacterPart(
    string Name,
    string Parent,
    Vector2 Pivot,
    bool Visible,
    Vector2 Reach,
    CharacterPicture[] Pictures
);

/// <param name="Sprite">Its own pivot is that of the part, so it is drawn right there.</param>
/// <param name="Order">Place in the drawing order of the whole character, from back to front.</param>
public sealed record CharacterPicture(string Sprite, int Order);
