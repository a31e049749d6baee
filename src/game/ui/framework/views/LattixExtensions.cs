namespace Lattix;

public static class LattixExtensions
{
    /// <summary>Returns the class with this full name from the game's assembly, or null.</summary>
    public static Type? GetType(string className) =>
        className.Length == 0 ? null : typeof(LattixExtensions).Assembly.GetType(className);

    /// <summary>
    /// Activates an object and its descendants, except for the parts of a <see cref="Character"/>, which controls their
    /// visibility itself.
    /// </summary>
    public static void EnableAllChildren(this SceneObject root)
    {
        root.Active = true;
        if (root.Get<Character>() is not null)
            return;
        foreach (var child in root.Children.ToArray())
            child.EnableAllChildren();
    }
}
