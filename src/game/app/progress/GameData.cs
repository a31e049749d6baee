using System.Collections;
using System.Xml;
using System.Xml.Linq;

namespace Zorvane;

/// <summary>
/// Holds the configuration, the game mode and the active player's progress. Saves the progress when the application is
/// paused or quits.
/// </summary>
public sealed class GameData : AbstractService
{
    public enum GameModes
    {
        Coding = 0,
        Racing = 1,
    }

    int _selectedLevel;

    /// <summary>True to download content from the staging servers.</summary>
    public bool USE_STAGING_SERVER { get; set; }

    public SharedUIConfigData UIConfig => Widgets.Style;

    public XDocument ConfigXML { get; private set; } = new();

    public Config Config { get; private set; } = new();

    public ZVData ZVData { get; private set; } = null!;

    public GameModes CurrentGameMode { get; set; }

    public override void Setup()
    {
        ZVData = Object.Add<ZVData>();
        LoadConfigXML();
        ParseProfileToData(0);
        World.PauseChanged.Add(SaveOnPause);
        World.Quitting.Add(Save);
    }

    void SaveOnPause(bool paused)
    {
        if (paused)
            Save();
    }

    /// <summary>Copies the progress into the active profile and writes the profile's file.</summary>
    public void Save()
    {
        var profile = Services.Save.GetActiveProfile();
        ZVData.SaveData(profile);
        Services.Save.Save(profile);
    }

    /// <summary>Reloads the active profile from its file and loads its progress into <see cref="ZVData"/>.</summary>
    public void SetActiveProfile() => ParseProfileToData(Services.Save.GetActiveProfile().ProfileID);

    /// <summary>
    /// Saves the active player and makes another one active, with every installed pack in their progress. What the last
    /// player has selected, and what their play has proposed or unlocked, is not carried over to someone else.
    /// </summary>
    public void SwitchProfile(int profileID)
    {
        Save();
        var last = Services.Save.GetActiveProfile();
        if (last.ProfileID != profileID || string.IsNullOrEmpty(last.ProfileImage))
        {
            GameService.DifficultyManager.ForgetScores();
            ZVData.NewUnlockedLevelShownToPlayer();
            (ZVData.SelectedLevel, ZVData.Racing.LastEditedTrackIndex) = (null, 0);
        }
        ParseProfileToData(profileID);
        GameService.FileManager.LoadSaveData();
    }

    void ParseProfileToData(int profileID)
    {
        var profile = Services.Save.LoadUserProfile(profileID);
        Services.Save.SetActiveProfile(profile);
        ZVData.LoadData(profile);
    }

    /// <summary>
    /// Deletes a profile. If it is the active one, a default profile becomes active, since the next save would
    /// otherwise restore it.
    /// </summary>
    /// <returns>False if the profile's file can't be read or written; the player stays then.</returns>
    public bool DeleteProfile(int profileID)
    {
        if (!Services.Save.TryResetProfile(profileID))
            return false;
        if (Services.Save.GetActiveProfile().ProfileID == profileID)
            ParseProfileToData(profileID);
        return true;
    }

    /// <summary>
    /// Clears the active profile's coding progress and custom tracks. Its avatar, settings and racing progress stay.
    /// </summary>
    /// <returns>False if the profile is unreadable, or was when it was loaded; nothing is cleared then.</returns>
    public bool ResetData()
    {
        var profile = Services.Save.GetActiveProfile();
        if (profile.IsFallback || Services.Save.IsProfileUnreadable(profile.ProfileID))
            return false;
        Services.Save.DeletePendingResults(profile.ProfileID);
        GameService.FileManager.DeleteAllCustomTracks(profile.ProfileID);
        ZVData.ResetSave();
        GameService.FileManager.LoadSaveData();
        Save();
        return true;
    }

    public void SetLevelSelected(int level) => _selectedLevel = level;

    public int GetSelectedLevel() => _selectedLevel;

    void LoadConfigXML()
    {
        try
        {
            ConfigXML = XDocument.Parse(World.Resource<string>("config") ?? "");
            var groups = new List<Config>();
            LoadFromXML("game", groups);
            Config = groups.LastOrDefault() ?? throw new FormatException("It has no settings group under <game>.");
        }
        catch (Exception failure)
            when (failure is XmlException or FormatException or OverflowException or ArgumentException)
        {
            World.Log.Error($"The resource \"config\" can't be used: {failure.Message}");
        }
    }

    /// <summary>Adds a record to the list for each child node of the configuration elements with this name.</summary>
    public void LoadFromXML<T>(string elementName, List<T> list)
        where T : class, new() => LoadFromXML(ConfigXML.Descendants(elementName), list);

    /// <summary>
    /// Adds a record to the list for each child node of the roots. Each element in that node sets the record's field of
    /// the same name.
    /// </summary>
    public static void LoadFromXML<T>(IEnumerable<XElement> roots, List<T> list)
        where T : class, new()
    {
        foreach (var group in roots.Nodes())
        {
            var record = new T();
            foreach (var value in (group as XElement)?.Elements() ?? [])
                if (typeof(T).GetField(value.Name.LocalName) is { } field)
                    field.SetValue(record, ParseValue(value.Value, field.FieldType));
            list.Add(record);
        }
    }

    static object? ParseValue(string text, Type type)
    {
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (!type.IsAssignableTo(typeof(IList)))
            return Convert.ChangeType(text, type, GameCulture.Culture);
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var piece in text.Split(','))
            list.Add(ParseValue(piece, type.GetGenericArguments()[0]));
        return list;
    }
}
