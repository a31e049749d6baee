using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zorvane;

// Reading and writing profile files, and recovering from damaged or locked ones.
public sealed partial class GameSave
{
    const string CopySuffix = ".copy";
    const string AsideSuffix = ".aside";

    static readonly TimeSpan _retryTimeout = TimeSpan.FromSeconds(0.2);

    /// <summary>Profiles whose last read failed. Further reads don't wait or log, since menus read often.</summary>
    readonly HashSet<int> _unreadableIDs = [];

    /// <summary>The outcome of reading one file. All values are null if the file is missing or can't be parsed.</summary>
    /// <param name="Remains">What a damaged file still holds: values that don't fit their fields are left out.</param>
    readonly record struct ReadResult(
        PlayerProfile? Profile = null,
        string? OpenError = null,
        PlayerProfile? Remains = null
    );

    /// <summary>Returns the path of the file that collects results while the profile is unreadable.</summary>
    string GetPendingFilename(int id) => $"{World.Files.DataFolder}/{USER_DATA_PATH}/pending{id}.json";

    /// <summary>
    /// Returns the stored profile, after repairing its file from the spare copy and merging pending results if needed.
    /// Returns null if there is no profile, and a fallback record if a file that is needed can't be opened.
    /// </summary>
    PlayerProfile? Read(int profileID)
    {
        var path = GetProfileFilename(profileID);
        var main = ReadFile(path, profileID);
        // A suspect file is missing, damaged or locked, or another profile's file has been put in its place.
        var isSuspect = main.Profile?.DifficultySaveData is null || main.Profile.ProfileID != profileID;
        var copy = isSuspect ? ReadFile(path + CopySuffix, profileID) : default;
        var pending = ReadFile(GetPendingFilename(profileID), profileID);
        var results = pending.Profile ?? pending.Remains;
        var remains = main.Remains ?? copy.Remains;

        // A good copy doesn't replace a file that can't be opened: that file may be one save newer.
        if ((main.OpenError ?? copy.OpenError ?? pending.OpenError) is { } error)
        {
            if (_unreadableIDs.Add(profileID))
                World.Log.Error($"Profile {profileID} can't be opened and is left alone: {error}");
            var fallback = Complete((isSuspect ? copy.Profile : main.Profile) ?? remains ?? new PlayerProfile());
            fallback.IsFallback = true;
            return fallback;
        }
        _unreadableIDs.Remove(profileID);

        var useCopy = copy.Profile is not null && (main.Profile is null || copy.Profile.ProfileID == profileID);
        if (useCopy && main.Profile is not null)
            SetAside(path, $"It doesn't hold the progress of profile {profileID}.");
        if (((useCopy ? copy.Profile : main.Profile) ?? remains ?? results) is not { } profile)
            return null;
        Complete(profile);
        if (profile != main.Profile || results is not null)
            WriteProfile(profile, profileID, deletePending: true);
        return profile;

        PlayerProfile Complete(PlayerProfile record)
        {
            record.ProfileID = profileID;
            if (results is not null && results != record)
                ProfileResults.Merge(record, results);
            return record;
        }
    }

    /// <summary>Reads one file. Bad content is set aside; a file that can't be opened is left alone.</summary>
    ReadResult ReadFile(string path, int profileID)
    {
        try
        {
            var timeout = _unreadableIDs.Contains(profileID) ? TimeSpan.Zero : _retryTimeout;
            return World.Files.ReadWithRetry(path, timeout) is { Length: > 0 } bytes ? Parse(path, bytes) : default;
        }
        catch (Exception failure) when (failure is JsonException or InvalidDataException)
        {
            SetAside(path, failure.Message);
            return default;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return new(OpenError: failure.Message);
        }
    }

    ReadResult Parse(string path, byte[] bytes)
    {
        // Unlike Encoding.GetString, a reader handles a byte-order mark.
        using var reader = new StreamReader(new MemoryStream(bytes));
        var text = reader.ReadToEnd();
        // Any JSON object would deserialise, as a profile without progress.
        if (!JObject.Parse(text).ContainsKey(nameof(PlayerProfile.DifficultySaveData)))
            throw new InvalidDataException($"It has no {nameof(PlayerProfile.DifficultySaveData)}.");
        var invalid = new List<string>();
        var profile = Json.Read<PlayerProfile>(
            text,
            place =>
            {
                invalid.Add(place);
                return true;
            }
        );
        // The parser skips zero bytes, which a failing disk leaves in place of what was there.
        if (text.Contains('\0'))
            invalid.Add("zero bytes");
        if (invalid.Count == 0)
            return new(profile);
        SetAside(path, $"These values are invalid: {string.Join(", ", invalid)}.");
        return new(Remains: profile);
    }

    /// <summary>Writes a record beside its profile's file, under a name that is never overwritten.</summary>
    public void KeepCopy(PlayerProfile profile, string reason)
    {
        var aside = PathAside(GetProfileFilename(profile.ProfileID));
        World.Log.Info($"The progress so far is kept in {aside}. {reason}");
        try
        {
            World.Files.WriteOrKeep(aside, Serialize(profile));
        }
        catch (IOException failure)
        {
            World.Log.Error(failure.Message);
        }
    }

    string PathAside(string path)
    {
        var aside = path + AsideSuffix;
        for (var number = 2; File.Exists(aside) || World.Files.Has(aside); number++)
            aside = $"{path}{AsideSuffix}{number}";
        return aside;
    }

    void SetAside(string path, string reason)
    {
        World.Log.Error($"{path} can't be used and is set aside. {reason}");
        try
        {
            File.Move(path, PathAside(path));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"{path} can't be set aside: {failure.Message}");
        }
    }

    /// <summary>
    /// Writes the profile's file and then its spare copy; null writes a default profile. A record that can't be written
    /// stays in memory and is what the next read returns; a default profile then changes nothing.
    /// </summary>
    /// <param name="deletePending">True if the record includes the pending results.</param>
    /// <returns>True if the profile's file was written, even if its copy wasn't.</returns>
    bool WriteProfile(PlayerProfile? profile, int profileID, bool deletePending = false)
    {
        World.Log.Info($"Save: {profileID}");
        var path = GetProfileFilename(profileID);
        var isWritten = false;
        try
        {
            var bytes = Serialize(profile ?? new PlayerProfile());
            if (profile is null)
            {
                World.Log.Info("----data is null!!");
                // Deleted first, so that an interrupted reset can't be undone from them.
                DeletePendingResults(profileID);
                World.Files.Delete(path + CopySuffix);
                World.Files.Write(path, bytes);
            }
            else
                World.Files.WriteOrKeep(path, bytes);
            isWritten = true;
            World.Files.WriteOrKeep(path + CopySuffix, bytes);
            if (deletePending)
                DeletePendingResults(profileID);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            LogSaveFailure(profileID, failure.Message);
        }
        return isWritten;
    }

    /// <summary>Adds a record's results to the pending file, which the next successful read merges in.</summary>
    void WritePendingResults(PlayerProfile profile)
    {
        var path = GetPendingFilename(profile.ProfileID);
        var file = ReadFile(path, profile.ProfileID);
        if (file.OpenError is not null)
        {
            LogSaveFailure(profile.ProfileID, file.OpenError);
            return;
        }
        var pending = file.Profile ?? file.Remains;
        if (pending is not null)
            ProfileResults.Merge(pending, profile);
        try
        {
            World.Files.WriteOrKeep(path, Serialize(pending ?? profile));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            LogSaveFailure(profile.ProfileID, failure.Message);
        }
    }

    /// <summary>Deletes the results that wait to be merged, so that they can't undo a reset.</summary>
    internal void DeletePendingResults(int profileID) => World.Files.Delete(GetPendingFilename(profileID));

    byte[] Serialize(PlayerProfile profile) => Encoding.UTF8.GetBytes(GetSaveFileAsString(profile));

    void LogSaveFailure(int profileID, string reason) => World.Log.Error($"Profile {profileID} isn't saved: {reason}");
}
