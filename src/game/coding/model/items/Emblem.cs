using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core.Items;

/// <summary>The sign of the level's hero.</summary>
public sealed class Emblem : PlayStateItem
{
    /// <summary>True when this call collected it.</summary>
    public bool Collected() => false;

    /// <summary>Shows the sign of this hero.</summary>
    public void SetActiveEmblem(Character character) { }
}
