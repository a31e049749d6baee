namespace Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    /// <summary>A new list of the scene's root objects.</summary>
    public List<SceneObject> Roots => World.Current.Roots.FindAll(root => root.RootScene == this);
}
