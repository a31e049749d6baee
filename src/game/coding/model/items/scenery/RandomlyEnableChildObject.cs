namespace Zorvane.Core.Items;

/// <summary>Keeps one of its children, by chance, so that copies of one thing look different.</summary>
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
