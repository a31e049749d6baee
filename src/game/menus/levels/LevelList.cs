using System.Globalization;
using static Zorvane.LevelSelectScrollMenuData;

namespace Zorvane;

/// <summary>
/// The entries that the level screen shows for a pack, worked out from the player's progress. Positions count tiles,
/// which differ from the manifest's levels when one has expired.
/// </summary>
sealed class LevelList
{
    public const string EasterEgg = nameof(EasterEgg);
    public const string Sandbox = nameof(Sandbox);

    readonly PackData _pack;

    LevelList(PackData pack) => _pack = pack;

    public LevelSelectMenuData Data { get; } = new();

    /// <summary>
    /// The tile to start on: the one after the level played last, or that level itself if it hasn't been solved. Without
    /// one it is the first open level that hasn't been completed, or -1.
    /// </summary>
    public int StartIndex { get; private set; } = -1;

    /// <summary>The tile that stays locked until the hidden level's popup has closed, or -1.</summary>
    public int WaitingIndex { get; private set; } = -1;

    public bool AllCompleted { get; private set; } = true;

    /// <summary>True if the last tile, the hidden level or the sandbox, has been earned since the last visit.</summary>
    public bool LastJustUnlocked { get; private set; }

    /// <summary>True if every track of a racing pack has been completed with all of its objectives.</summary>
    public bool HasAllObjectives { get; private set; } = true;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>Lists a coding pack. It marks a newly found key as shown.</summary>
    public static LevelList ForCoding(string packID, PackData pack)
    {
        var list = new LevelList(pack);
        var saved = Progress.GetPackSaveData(packID) ?? new PackSaveData();
        if (Progress.UnlockAllLevels)
        {
            saved.Levels.ForEach(static record => record.Unlocked = true);
            saved.EasterEggUnlocked = true;
        }
        list.LastJustUnlocked =
            pack.EasterEggLevels.Count > 0 && saved is { EasterEggUnlocked: true, EasterEggJustUnlocked: true };

        for (var i = 0; i < pack.Pack.Count; i++)
        {
            var record = saved.Levels.Find(record => record.LevelName == pack.Pack[i]) ?? new();
            if (list.AddLevel(i, record.Unlocked, record.Completed) is not { } entry)
                continue;
            var hero = Progress.GetCharacterForLevel(packID, entry.ItemName);
            (entry.Stars, entry.LevelScore) = (record.StarsCollected, record.Score);
            (entry.EmblemIndex, entry.EmblemName) = ((int)hero, hero.ToString().ToLowerInvariant());
            entry.EmblemCollected = record.EmblemsCollected > 0;
        }
        list.MarkFrontier();

        if (pack.EasterEggLevels.Count > 0)
        {
            list.AddEasterEgg(saved);
            saved.EasterEggJustUnlocked = false;
        }
        return list;
    }

    /// <summary>Lists a racing pack. It marks a newly earned sandbox as shown.</summary>
    public static LevelList ForRacing(string packID, PackData pack)
    {
        var list = new LevelList(pack);
        var racing = Progress.Racing;
        var saved = racing.GetPackSaveData(packID)?.Levels ?? [];
        for (var i = 0; i < pack.Pack.Count; i++)
        {
            var record = saved.Find(record => record.LevelName == pack.Pack[i]) ?? new();
            record.Unlocked |= Progress.UnlockAllLevels;
            list.HasAllObjectives &= record.ObejctivesCollected >= ZVRacingData.ObjectivesPerLevel;
            if (list.AddLevel(i, record.Unlocked, record.Completed) is { } entry)
                (entry.Stars, entry.LevelScore) = (record.ObejctivesCollected, record.StarsCollected);
        }

        list.LastJustUnlocked = racing.HasTutorialLevelBeenRecentlyCompleted;
        racing.HasTutorialLevelBeenRecentlyCompleted = false;
        list.AddLast(
            new LevelSelectScrollMenuData
            {
                ItemName = Sandbox,
                Sandbox = true,
                Completed = true,
                LockState =
                    list.LastJustUnlocked ? LockDefinition.JustUnlocked
                    : racing.HasCompletedTutorial(false) ? LockDefinition.Unlocked
                    : LockDefinition.Locked,
            }
        );
        return list;
    }

    /// <summary>Appends and returns a level's entry, or returns null if the level has expired.</summary>
    LevelSelectScrollMenuData? AddLevel(int index, bool unlocked, bool completed)
    {
        var name = _pack.Pack[index];
        var position = Data.DataItems.Count;
        var isListed = Progress.IsLevelWithinExpirationData(_pack.ExpiringLevels, name);
        AllCompleted &= completed || !isListed;
        // A level that has just been solved isn't completed here if the difficulty has changed since.
        if (unlocked && name == Progress.SelectedLevel)
            StartIndex = isListed && (completed || Progress.NewLevelUnlocked) ? position + 1 : position;
        else if (unlocked && !completed && isListed && StartIndex < 0)
            StartIndex = position;
        if (!isListed)
            return null;
        var entry = new LevelSelectScrollMenuData
        {
            Index = index,
            ItemName = name,
            LevelName = (index + 1).ToString(CultureInfo.InvariantCulture),
            Completed = completed,
            LockState = unlocked ? LockDefinition.Unlocked : LockDefinition.Locked,
        };
        Data.DataItems.Add(entry);
        return entry;
    }

    /// <summary>Sets the lock state of the farthest level that can be played, unless it has been completed.</summary>
    void MarkFrontier()
    {
        var levels = Data.DataItems.ConvertAll(static item => (LevelSelectScrollMenuData)item);
        var index = levels.FindLastIndex(static level => level.LockState == LockDefinition.Unlocked);
        if (index < 0 || levels[index].Completed)
            return;
        if (LastJustUnlocked)
            (levels[index].LockState, WaitingIndex) = (LockDefinition.Locked, index);
        else if (Progress.NewLevelUnlocked)
            levels[index].LockState = LockDefinition.JustUnlocked;
    }

    void AddEasterEgg(PackSaveData saved)
    {
        if (
            _pack.EasterEggLevels[0] == Progress.SelectedLevel
            && saved is { EasterEggUnlocked: true, EasterEggeCompleted: false }
        )
            StartIndex = Data.DataItems.Count;
        AddLast(
            new LevelSelectScrollMenuData
            {
                ItemName = EasterEgg,
                EasterEggLevel = true,
                Completed = saved.EasterEggeCompleted,
                LockState =
                    saved.EasterEggUnlocked && !LastJustUnlocked ? LockDefinition.Unlocked : LockDefinition.Locked,
            }
        );
    }

    /// <summary>Appends the hidden level or the sandbox. While it is locked, the list starts on the level before it.</summary>
    void AddLast(LevelSelectScrollMenuData entry)
    {
        if (entry.LockState == LockDefinition.Locked && StartIndex == Data.DataItems.Count)
            StartIndex--;
        Data.DataItems.Add(entry);
    }
}
