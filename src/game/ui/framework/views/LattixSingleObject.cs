namespace Lattix;

/// <summary>
/// Keeps its object through all scenes, and the only one of its name: another that comes with a scene hands over what it
/// holds and goes.
/// </summary>
public sealed class LattixSingleObject : Component
{
    protected override void OnCreated()
    {
        Object.Root.Keep();
        var first = World
            .FindAll<LattixSingleObject>(inactiveToo: true)
            .Find(other => other != this && other.Name == Name);
        if (first is null)
            return;
        foreach (var child in Object.Children.ToArray())
            child.SetParent(first.Object);
        Object.Destroy();
    }
}
