using Zorvane.Racing;

namespace Zorvane;

/// <summary>One player's racing progress, as stored in the profile file.</summary>
public sealed class RacingDifficultySaveData
{
    public List<RacingPackSaveData>? PackSaveData;
    public bool RecentlyCompletedTutorial;
    public List<UnseenTile>? UnseenUnlockedTiles;
}

/// <summary>The saved progress in one racing pack, or in the player's custom tracks.</summary>
public sealed class RacingPackSaveData
{
    public string? PackName;
    public bool NewLevelUnlockedInPack;
    public List<RacingLevelSaveData>? Levels;
    public bool HasNewLevels;
}

/// <summary>The player's best result on one track.</summary>
public sealed class RacingLevelSaveData
{
    public string? LevelName;
    public bool Completed;
    public bool Unlocked;
    public int StarsCollected;
    public int ObejctivesCollected;
    public int BestTime;

    /// <summary>Forgets the result. The track stays unlocked.</summary>
    public void Reset() => (Completed, StarsCollected, ObejctivesCollected, BestTime) = (false, 0, 0, 0);
}

/// <summary>A track piece that is unlocked, but hasn't been shown to the player yet.</summary>
public record struct UnseenTile
{
    public string? AssetBundle;
    public string? Sprite;
    public TrackType TileType;

    public readonly bool Is(TrackPieceData piece) =>
        AssetBundle == piece.AssetBundle && Sprite == piece.CarouselIconSprite;
}
