using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>A hidden key, which opens a level of its own.</summary>
public sealed class EasterEgg : PlayStateItem
{
    public void Collected() { }
}
