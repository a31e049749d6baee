namespace Zorvane;

/// <summary>The active player's racing progress.</summary>
public sealed class ZVRacingData : Component
{
    RacingDifficultySaveData _saveData = new();

    public RacingEngineMode CurrentMode { get; set; }

    public void LoadRacingData(PlayerProfile profile) => _saveData = profile.RacingDifficultySaveData ?? new();

    public void SaveRacingData(PlayerProfile profile) => profile.RacingDifficultySaveData = _saveData;

    /// <summary>
    /// Will update a racing pack's record to match its levels. Does nothing yet: there are no racing packs.
    /// </summary>
    public void AddSelectedPackAndLevelIfNotFound(string pack, List<string> levels) { }
}
