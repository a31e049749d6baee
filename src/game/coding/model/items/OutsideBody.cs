namespace Zorvane.Core.Items;

/// <summary>
/// Marks a picture that reaches out of an item's body, such as a rope or a beam. The level editor shows the body as
/// large as it can, and cuts the rest off.
/// </summary>
public sealed class OutsideBody : Component
{
    /// <summary>Marks a picture, and returns it.</summary>
    public static SceneObject Mark(SceneObject picture)
    {
        picture.Add(new OutsideBody());
        return picture;
    }
}
