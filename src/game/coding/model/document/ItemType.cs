namespace Zorvane.Core;

/// <summary>The kinds of content that a cell can hold.</summary>
public enum ItemType
{
    None = 0,
    Character = 1,
    Item = 2,
    StartFlag = 3,
    EndFlag = 4,
    Star = 5,
    Emblem = 6,
    EasterEgg = 7,
}
