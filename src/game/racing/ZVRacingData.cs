namespace Zorvane;

/// <summary>The progress of the one who plays in the racing mode.</summary>
public sealed class ZVRacingData : Component
{
    RacingDifficultySaveData _saveData = new();

    public RacingEngineMode CurrentMode { get; set; }

    public void LoadRacingData(PlayerProfile profile) => _saveData = profile.RacingDifficultySaveData ?? new();

    public void SaveRacingData(PlayerProfile profile) => profile.RacingDifficultySaveData = _saveData;

    /// <summary>Nothing to bring in line yet: there are no racing packs, and they will bring their rules along.</summary>
    public void AddSelectedPackAndLevelIfNotFound(string pack, List<string> levels) { }
}
