namespace Engine;

/// <summary>A set of objects that came together and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    /// <summary>Its objects that hang on no other.</summary>
    public List<SceneObject> Roots => World.Current.Roots.FindAll(root => root.OwnScene == this);
}
