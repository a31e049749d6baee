namespace Zorvane;

/// <summary>Keeps the players' files, and the record of the one who plays.</summary>
public sealed class GameSave : AbstractService
{
    PlayerProfile _activeProfile = new();

    public override void Setup() { }

    public PlayerProfile GetActiveProfile() => _activeProfile;

    public void SetActiveProfile(PlayerProfile profile) => _activeProfile = profile;

    public void Save(PlayerProfile profile) { }
}
