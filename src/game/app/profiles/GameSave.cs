using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zorvane;

/// <summary>
/// Keeps the players' files, and the record of the one who plays. Beside each file lies a copy, so that a damaged one
/// costs nobody a level.
/// </summary>
public sealed partial class GameSave : AbstractService
{
    /// <summary>What a menu needs for the button of one player; empty where there is none.</summary>
    public sealed class ProfileVOForButton
    {
        public string? profileImage;
        public int slotID;
        public int profileID;
    }

    public const string USER_DATA_PATH = "user";
    public const string USER_PROFILE_PATH = "userprofile";

    const string Copy = ".copy";
    const string Aside = ".aside";

    PlayerProfile _activeProfile = new();

    public override void Setup() => CreateFirstRunSaveFile(0);

    public PlayerProfile GetActiveProfile() => _activeProfile;

    public void SetActiveProfile(PlayerProfile profile) => _activeProfile = profile;

    public string GetProfileFolder(int id) => $"{World.Files.Written}/{USER_DATA_PATH}/{USER_PROFILE_PATH}{id}/";

    public string GetProfileFilename(int id) => $"{GetProfileFolder(id)}{USER_PROFILE_PATH}{id}.json";

    public void CreateFirstRunSaveFile(int id) => LoadUserProfile(id);

    /// <summary>
    /// A new record, as the file has it; a new player where there is none. Who plays is another matter: see
    /// <see cref="GameData.SetActiveProfile"/>.
    /// </summary>
    public PlayerProfile LoadUserProfile(int profileID)
    {
        if (Read(profileID) is { } profile)
            return profile;
        Save(null, profileID);
        return new PlayerProfile { ProfileID = profileID };
    }

    /// <summary>Null when nothing is known of this player.</summary>
    PlayerProfile? Read(int profileID)
    {
        var path = GetProfileFilename(profileID);
        var profile = ReadFile(path);
        // The file is damaged or gone, or another player's has been put in its place.
        if (
            (profile?.DifficultySaveData is null || profile.ProfileID != profileID)
            && ReadFile(path + Copy) is { } copy
            && (profile is null || copy.ProfileID == profileID)
        )
        {
            if (profile is not null)
                SetAside(path, $"It doesn't hold the progress of profile {profileID}.");
            profile = copy;
            profile.ProfileID = profileID;
            Save(profile);
        }
        if (profile is not null)
            profile.ProfileID = profileID;
        return profile;
    }

    /// <summary>Null when there is no file, or one that can't be understood and is out of the way now.</summary>
    PlayerProfile? ReadFile(string path)
    {
        try
        {
            if (World.Files.Read(path) is not { Length: > 0 } bytes)
                return null;
            // Unlike Encoding.GetString, a reader handles a byte-order mark.
            using var reader = new StreamReader(new MemoryStream(bytes));
            var text = reader.ReadToEnd();
            // Any JSON object would deserialise, as a profile without progress.
            if (!JObject.Parse(text).ContainsKey(nameof(PlayerProfile.DifficultySaveData)))
                throw new InvalidDataException($"It has no {nameof(PlayerProfile.DifficultySaveData)}.");
            return Json.Read<PlayerProfile>(text);
        }
        catch (Exception failure)
            when (failure is JsonException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            SetAside(path, failure.Message);
            return null;
        }
    }

    void SetAside(string path, string reason)
    {
        World.Log.Error($"{path} can't be used and is set aside. {reason}");
        try
        {
            File.Move(path, path + Aside, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"{path} stays where it is: {failure.Message}");
        }
    }

    public void Save(PlayerProfile profile) => Save(profile, profile.ProfileID);

    /// <summary>
    /// Without a record, what was known of this player is gone. When the disk takes nothing, the file stays as it was,
    /// and the next save may do better.
    /// </summary>
    public void Save(PlayerProfile? profile, int profileID)
    {
        World.Log.Info($"Save: {profileID}");
        var path = GetProfileFilename(profile?.ProfileID ?? profileID);
        try
        {
            if (profile is null)
            {
                World.Log.Info("----data is null!!");
                World.Files.Delete(path + Copy);
                profile = new PlayerProfile();
            }
            var bytes = Encoding.UTF8.GetBytes(GetSaveFileAsString(profile));
            World.Files.Write(path, bytes);
            World.Files.Write(path + Copy, bytes);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"Player {profileID} isn't saved: {failure.Message}");
        }
    }

    public string GetSaveFileAsString(PlayerProfile profile) => Json.Write(profile, indented: true);

    /// <summary>
    /// Leaves a new player in the file and none of the player's tracks. The record itself stays as it is, also in force:
    /// to take a player away, see <see cref="GameData.DeleteProfile"/>.
    /// </summary>
    public PlayerProfile ResetProfile(PlayerProfile profile)
    {
        GameService.FileManager.DeleteAllCustomTracks(profile.ProfileID);
        Save(null, profile.ProfileID);
        return profile;
    }

    public void ResetActiveProfile() => ResetProfile(_activeProfile);

    /// <summary>No language has been chosen yet.</summary>
    public bool LanguageSelected() => string.IsNullOrEmpty(_activeProfile.SelectedLanguage);

    /// <summary>By their places in the menu; "" where there is nobody.</summary>
    public List<string> GetAllProfileImagesUsed() =>
        [.. GetAllProfileImagesVOUsed().Select(button => button.profileImage ?? "")];

    /// <summary>By their places in the menu.</summary>
    public List<ProfileVOForButton> GetAllProfileImagesVOUsed()
    {
        var buttons = Enumerable.Range(0, TW_Globals.NUM_PROFILES).Select(_ => new ProfileVOForButton()).ToList();
        for (var id = 0; id < TW_Globals.NUM_PROFILES; id++)
        {
            if (Read(id) is not { ProfileImage: { Length: > 0 } image } profile)
                continue;
            World.Log.Info($"Slot id{id} {profile.SlotID} {buttons.Count}");
            if (profile.SlotID < 0 || profile.SlotID >= buttons.Count)
                SetSlotIDForProfile(id, profile.SlotID = id);
            buttons[profile.SlotID] = new ProfileVOForButton
            {
                profileImage = image,
                slotID = profile.SlotID,
                profileID = id,
            };
        }
        return buttons;
    }

    public int GetNumberOfProfiles() => GetAllProfileImagesUsed().Count(image => image != "");

    /// <summary>The ids that a new player can take.</summary>
    public List<int> GetEmptyProfileSlots() =>
        [.. Enumerable.Range(0, TW_Globals.NUM_PROFILES).Where(id => string.IsNullOrEmpty(Read(id)?.ProfileImage))];

    public void SetSlotIDForProfile(int profileID, int slot)
    {
        World.Log.Info($"Setting slot for profile {profileID} {slot}");
        // The record in force is the newer one, and would write its old place back.
        var profile = _activeProfile.ProfileID == profileID ? _activeProfile : LoadUserProfile(profileID);
        profile.SlotID = slot;
        Save(profile);
    }
}
