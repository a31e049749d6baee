namespace Zorvane.Tests.Child;

/// <summary>
/// Everything that the children have earned or made in one data folder, as numbers that may only grow: pictures, stars,
/// emblems, eggs, unlocked levels, race results and the slots of My Tracks that are in use.
/// </summary>
sealed class SavedResults
{
    readonly Dictionary<string, int> _values = [];

    /// <summary>Reads the profile files, without the game's own reader, and lists the tracks.</summary>
    public static SavedResults Read(string folder)
    {
        var results = new SavedResults();
        for (var id = 0; id < TW_Globals.NUM_PROFILES; id++)
        {
            var file = $"{folder}/{GameSave.USER_DATA_PATH}/{GameSave.USER_PROFILE_PATH}{id}/userprofile{id}.json";
            if (File.Exists(file))
                results.Add(Json.Read<PlayerProfile>(File.ReadAllText(file))!);
            var tracks = $"{folder}/Racing/MyTracks/{id}";
            foreach (var track in Directory.Exists(tracks) ? Directory.GetFiles(tracks, "*.json") : [])
                results.Raise($"{id} track {Path.GetFileName(track)}", new FileInfo(track).Length > 0);
        }
        return results;
    }

    /// <summary>Adds a profile's results, also those that only the running game knows so far.</summary>
    public void Add(PlayerProfile profile)
    {
        var player = $"{profile.ProfileID}";
        Raise($"{player} picture", !string.IsNullOrEmpty(profile.ProfileImage));
        foreach (var (difficulty, saved) in (profile.DifficultySaveData ?? []).Index())
        foreach (var pack in saved.PackSaveData)
        {
            var name = $"{player} {(Difficulty)difficulty} {pack.PackName}";
            Raise($"{name} egg", pack.EasterEggUnlocked);
            Raise($"{name} completed egg", pack.EasterEggeCompleted);
            foreach (var (i, level) in pack.Levels.Index())
            {
                // The first level needs no result.
                Raise($"{name} {level.LevelName} unlocked", i > 0 && level.Unlocked);
                Raise($"{name} {level.LevelName} completed", level.Completed);
                Raise($"{name} {level.LevelName} stars", level.StarsCollected);
                Raise($"{name} {level.LevelName} emblems", level.EmblemsCollected);
            }
        }
        foreach (var pack in profile.RacingDifficultySaveData?.PackSaveData ?? [])
        foreach (var (i, level) in (pack.Levels ?? []).Index())
        {
            var name = $"{player} {pack.PackName} {level.LevelName}";
            Raise($"{name} unlocked", i > 0 && level.Unlocked);
            Raise($"{name} completed", level.Completed);
            Raise($"{name} stars", level.StarsCollected);
            Raise($"{name} objectives", level.ObejctivesCollected);
            if (level.BestTime > 0)
                Raise($"{name} best time", int.MaxValue - level.BestTime);
        }
    }

    void Raise(string name, bool value) => Raise(name, value ? 1 : 0);

    void Raise(string name, int value) => _values[name] = Math.Max(value, _values.GetValueOrDefault(name));

    /// <summary>The sum of the stars, as a measure of how far a run has come.</summary>
    public int Stars =>
        _values
            .Where(static each => each.Key.EndsWith(" stars", StringComparison.Ordinal))
            .Sum(static each => each.Value);

    /// <summary>Returns what has become less since an earlier state.</summary>
    /// <param name="edited">Files of My Tracks that the child has worked on since, and may have cleared.</param>
    public IEnumerable<string> LostSince(SavedResults earlier, IReadOnlySet<string> edited) =>
        from value in earlier._values
        let now = _values.GetValueOrDefault(value.Key)
        where now < value.Value && !edited.Any(value.Key.Contains)
        select $"{value.Key}: {value.Value} before, {now} now";
}
