namespace Zorvane.Core.Items;

/// <summary>Deactivates all children but a random one, so that copies of a template look different.</summary>
public sealed class RandomlyEnableChildObject : Component
{
    protected override void OnCreated()
    {
        if (Object.Children.Count == 0)
            return;
        var chosen = World.Random.Next(Object.Children.Count);
        for (var i = 0; i < Object.Children.Count; i++)
            if (i != chosen)
                Object.Children[i].Active = false;
    }
}
