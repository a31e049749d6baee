namespace Lattix;

/// <summary>
/// Keeps its object across scenes and makes it unique by name: a later object with the same name moves its children to
/// the first one and is destroyed.
/// </summary>
public sealed class LattixSingleObject : Component
{
    protected override void OnCreated()
    {
        Object.Root.KeepAcrossScenes();
        var first = World
            .FindAll<LattixSingleObject>(includeInactive: true)
            .Find(other => other != this && other.Name == Name);
        if (first is null)
            return;
        foreach (var child in Object.Children.ToArray())
            child.SetParent(first.Object);
        Object.Destroy();
    }
}
