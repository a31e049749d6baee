namespace Zorvane;

public sealed class LevelSelectMenuData : BaseScrollMenuData;

/// <summary>An entry of a level carousel, in either game mode. Its <c>ItemName</c> is the level's file name.</summary>
public sealed class LevelSelectScrollMenuData : BaseScrollMenuDataItem
{
    public enum LockDefinition
    {
        Locked = 0,

        /// <summary>The tile looks locked at first, and then unlocks with an animation.</summary>
        JustUnlocked = 1,
        Unlocked = 2,
    }

    /// <summary>The level's position in its pack, from 0.</summary>
    public int Index { get; set; }

    /// <summary>The tile's title: the level's number, from 1.</summary>
    public string LevelName { get; set; } = "";

    /// <summary>The stars earned or, in the racing mode, the objectives collected: 0 to 3.</summary>
    public int Stars { get; set; }

    /// <summary>The level's hero, as a <see cref="Core.Data.Character"/>.</summary>
    public int EmblemIndex { get; set; }

    /// <summary>The hero's name in lower case, with which the names of the emblem's sprites begin.</summary>
    public string EmblemName { get; set; } = "";

    public bool EmblemCollected { get; set; }

    /// <summary>True if the entry is the pack's hidden level.</summary>
    public bool EasterEggLevel { get; set; }

    /// <summary>True if the entry leads to the player's own tracks.</summary>
    public bool Sandbox { get; set; }

    public LockDefinition LockState { get; set; }

    /// <summary>The best score or, in the racing mode, the most stars collected.</summary>
    public int LevelScore { get; set; }

    /// <summary>True if this slot of My Tracks holds a track, with or without a picture.</summary>
    public bool HasTrack { get; set; }

    /// <summary>The picture of one of the player's own tracks.</summary>
    public Texture? LevelThumbnail { get; set; }
}
