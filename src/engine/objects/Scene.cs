namespace Engine;

/// <summary>A set of objects that came together and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    /// <summary>Its objects that hang on no other.</summary>
    public IEnumerable<SceneObject> Roots => World.Current.Roots.Where(root => root.OwnScene == this);
}
