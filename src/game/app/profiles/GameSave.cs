namespace Zorvane;

/// <summary>
/// Loads and saves the players' profile files, and holds the active profile. Each file has a spare copy, so that a
/// damaged file loses no progress.
/// </summary>
public sealed partial class GameSave : AbstractService
{
    /// <summary>The data for one button of the profile menu. The image is null for an empty slot.</summary>
    public sealed class ProfileVOForButton
    {
        public string? profileImage;
        public int slotID;
        public int profileID;
    }

    public const string USER_DATA_PATH = "user";
    public const string USER_PROFILE_PATH = "userprofile";

    PlayerProfile _activeProfile = new();

    public override void Setup() => CreateFirstRunSaveFile(0);

    public PlayerProfile GetActiveProfile() => _activeProfile;

    public void SetActiveProfile(PlayerProfile profile) => _activeProfile = profile;

    public string GetProfileFolder(int id) => $"{World.Files.DataFolder}/{USER_DATA_PATH}/{USER_PROFILE_PATH}{id}/";

    public string GetProfileFilename(int id) => $"{GetProfileFolder(id)}{USER_PROFILE_PATH}{id}.json";

    public void CreateFirstRunSaveFile(int id) => LoadUserProfile(id);

    /// <summary>
    /// Reads a profile into a new record, creating a default profile if there is none. Returns a fallback record
    /// (<see cref="PlayerProfile.IsFallback"/>) if the profile is unreadable. Doesn't change the active profile.
    /// </summary>
    public PlayerProfile LoadUserProfile(int profileID)
    {
        if (Read(profileID) is { } profile)
            return profile;
        WriteProfile(null, profileID);
        return new PlayerProfile { ProfileID = profileID };
    }

    /// <summary>
    /// Tries the profile's files again and returns true if one that is needed can't be opened, for example because
    /// another program has locked it. Such an id is taken, even if the slot lists show no avatar for it, and can't be
    /// reset or deleted. It can be played: results are kept in a separate file and merged in at a later load.
    /// </summary>
    public bool IsProfileUnreadable(int profileID) => Read(profileID) is { IsFallback: true };

    public void Save(PlayerProfile profile) => Save(profile, profile.ProfileID);

    /// <summary>
    /// Writes a record to its profile's file and spare copy; null writes a default profile under
    /// <paramref name="profileID"/>. A failed write is logged and leaves the old file intact; the record then stays in
    /// memory until it can be written. After a failed write, and for a fallback record or an unreadable profile, the
    /// level results are also kept in a separate file.
    /// </summary>
    public void Save(PlayerProfile? profile, int profileID)
    {
        profileID = profile?.ProfileID ?? profileID;
        if (profile is null)
        {
            if (!IsProfileUnreadable(profileID))
                WriteProfile(null, profileID);
        }
        else if (profile.IsFallback || (_unreadableIDs.Contains(profileID) && IsProfileUnreadable(profileID)))
            WritePendingResults(profile);
        else if (!WriteProfile(profile, profileID))
            WritePendingResults(profile);
    }

    public string GetSaveFileAsString(PlayerProfile profile) => Json.Write(profile, indented: true);

    /// <summary>
    /// Deletes the profile's custom tracks and overwrites its file with a default profile, unless it is unreadable.
    /// Returns the record unchanged; if it is the active one, the next save writes it back. To delete a player, use
    /// <see cref="GameData.DeleteProfile"/>.
    /// </summary>
    public PlayerProfile ResetProfile(PlayerProfile profile)
    {
        TryResetProfile(profile.ProfileID);
        return profile;
    }

    /// <summary>Like <see cref="ResetProfile"/>; returns false if the profile is unreadable or can't be written.</summary>
    internal bool TryResetProfile(int profileID)
    {
        if (IsProfileUnreadable(profileID) || !WriteProfile(null, profileID))
            return false;
        GameService.FileManager.DeleteAllCustomTracks(profileID);
        return true;
    }

    public void ResetActiveProfile() => ResetProfile(_activeProfile);

    /// <summary>Returns true if no language has been selected, despite the name.</summary>
    public bool LanguageSelected() => string.IsNullOrEmpty(_activeProfile.SelectedLanguage);

    /// <summary>Returns the avatar name in each menu slot, or "" for an empty slot.</summary>
    public List<string> GetAllProfileImagesUsed() =>
        [.. GetAllProfileImagesVOUsed().Select(button => button.profileImage ?? "")];

    /// <summary>
    /// Returns the button data for each menu slot. A profile whose slot is invalid or taken is given another and saved.
    /// An unreadable profile is listed only if one of its files could be read.
    /// </summary>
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
            // The menu may have given this slot away while the profile was unreadable.
            if (buttons[profile.SlotID].profileImage is not null)
                SetSlotIDForProfile(id, profile.SlotID = buttons.FindIndex(button => button.profileImage is null));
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

    /// <summary>Returns the ids that a new profile may use: those that have no avatar and aren't unreadable.</summary>
    public List<int> GetEmptyProfileSlots() =>
        [
            .. Enumerable
                .Range(0, TW_Globals.NUM_PROFILES)
                .Where(id => Read(id) is null or { IsFallback: false, ProfileImage: null or "" }),
        ];

    public void SetSlotIDForProfile(int profileID, int slot)
    {
        World.Log.Info($"Setting slot for profile {profileID} {slot}");
        // The active record is newer than its file, and its next save would restore the old slot.
        var isActive = _activeProfile.ProfileID == profileID && !_activeProfile.IsFallback;
        var profile = isActive ? _activeProfile : LoadUserProfile(profileID);
        profile.SlotID = slot;
        Save(profile);
    }
}
