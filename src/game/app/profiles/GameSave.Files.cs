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

    /// <summary>The outcome of reading one file. Both values are null if the file is missing or was damaged.</summary>
    readonly record struct ReadResult(PlayerProfile? Profile = null, string? OpenError = null);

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

        // A good copy doesn't replace a file that can't be opened: that file may be one save newer.
        if ((main.OpenError ?? copy.OpenError ?? pending.OpenError) is { } error)
        {
            if (_unreadableIDs.Add(profileID))
                World.Log.Error($"Profile {profileID} can't be opened and is left alone: {error}");
            var fallback = Complete((isSuspect ? copy.Profile : main.Profile) ?? new PlayerProfile());
            fallback.IsFallback = true;
            return fallback;
        }
        _unreadableIDs.Remove(profileID);

        var useCopy = copy.Profile is not null && (main.Profile is null || copy.Profile.ProfileID == profileID);
        if (useCopy && main.Profile is not null)
            SetAside(path, $"It doesn't hold the progress of profile {profileID}.");
        if (((useCopy ? copy.Profile : main.Profile) ?? pending.Profile) is not { } profile)
            return null;
        Complete(profile);
        if (useCopy || pending.Profile is not null)
            WriteProfile(profile, profileID, deletePending: true);
        return profile;

        PlayerProfile Complete(PlayerProfile record)
        {
            record.ProfileID = profileID;
            if (pending.Profile is { } results && results != record)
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
            return World.Files.ReadWithRetry(path, timeout) is { Length: > 0 } bytes ? new(Parse(bytes)) : default;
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

    static PlayerProfile? Parse(byte[] bytes)
    {
        // Unlike Encoding.GetString, a reader handles a byte-order mark.
        using var reader = new StreamReader(new MemoryStream(bytes));
        var text = reader.ReadToEnd();
        // Any JSON object would deserialise, as a profile without progress.
        if (!JObject.Parse(text).ContainsKey(nameof(PlayerProfile.DifficultySaveData)))
            throw new InvalidDataException($"It has no {nameof(PlayerProfile.DifficultySaveData)}.");
        return Json.Read<PlayerProfile>(text);
    }

    void SetAside(string path, string reason)
    {
        World.Log.Error($"{path} can't be used and is set aside. {reason}");
        var aside = path + AsideSuffix;
        for (var number = 2; File.Exists(aside); number++)
            aside = $"{path}{AsideSuffix}{number}";
        try
        {
            File.Move(path, aside);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"{path} can't be set aside: {failure.Message}");
        }
    }

    /// <summary>Writes the profile's file and then its spare copy; null writes a default profile.</summary>
    /// <param name="deletePending">True if the record includes the pending results.</param>
    /// <returns>True if the profile's file was written, even if its copy wasn't.</returns>
    bool WriteProfile(PlayerProfile? profile, int profileID, bool deletePending = false)
    {
        World.Log.Info($"Save: {profileID}");
        var path = GetProfileFilename(profileID);
        var isWritten = false;
        try
        {
            if (profile is null)
            {
                World.Log.Info("----data is null!!");
                // Deleted first, so that an interrupted reset can't be undone from them.
                World.Files.Delete(GetPendingFilename(profileID));
                World.Files.Delete(path + CopySuffix);
                profile = new PlayerProfile();
            }
            var bytes = Encoding.UTF8.GetBytes(GetSaveFileAsString(profile));
            World.Files.Write(path, bytes);
            isWritten = true;
            World.Files.Write(path + CopySuffix, bytes);
            if (deletePending)
                World.Files.Delete(GetPendingFilename(profileID));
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
        var (pending, openError) = ReadFile(path, profile.ProfileID);
        if (openError is not null)
        {
            LogSaveFailure(profile.ProfileID, openError);
            return;
        }
        if (pending is not null)
            ProfileResults.Merge(pending, profile);
        try
        {
            World.Files.Write(path, Encoding.UTF8.GetBytes(GetSaveFileAsString(pending ?? profile)));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            LogSaveFailure(profile.ProfileID, failure.Message);
        }
    }

    void LogSaveFailure(int profileID, string reason) => World.Log.Error($"Profile {profileID} isn't saved: {reason}");
}
