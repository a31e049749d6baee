namespace Lattix;

/// <summary>
/// Lets a template hand its parts to its view without leaving the tree literal. The receiving field must be marked
/// <see cref="AuthoredAttribute"/>, so that each copy of the template refers to its own part.
/// <code>PopupTemplate.Title("Title", rect).Bind(out view._title)</code>
/// </summary>
public static class TemplateParts
{
    /// <summary>Stores the part's component of the field's type in the field, and returns the part.</summary>
    /// <exception cref="InvalidOperationException">The part has no such component.</exception>
    public static SceneObject Bind<T>(this SceneObject part, out T field)
        where T : Component
    {
        field = part.Require<T>();
        return part;
    }

    /// <summary>Stores the part itself in the field, and returns the part.</summary>
    public static SceneObject Bind(this SceneObject part, out SceneObject field) => field = part;
}
