namespace Zorvane.Core.Data;

/// <summary>The playable heroes.</summary>
public enum Character
{
    Rennic = 0,
    Tavish = 1,
    Sorvel = 2,
}
