namespace Lattix;

public static class LattixExtensions
{
    /// <summary>The game's own class of that whole name.</summary>
    public static Type? GetType(string className) =>
        className.Length == 0 ? null : typeof(LattixExtensions).Assembly.GetType(className);

    /// <summary>Switches an object on with all below it. A character itself decides which of its parts show.</summary>
    public static void EnableAllChildren(this SceneObject thing)
    {
        thing.Active = true;
        if (thing.Get<Character>() is not null)
            return;
        foreach (var child in thing.Children.ToArray())
            child.EnableAllChildren();
    }
}
