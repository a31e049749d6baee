using System.Collections;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Zorvane;

/// <summary>
/// What the whole game shares: settings, the game mode, and the progress of the one who plays, which is saved here.
/// </summary>
public sealed class GameData : AbstractService
{
    public enum GameModes
    {
        Coding = 0,
        Racing = 1,
    }

    int _selectedLevel;

    /// <summary>Fetch from the servers on which new content is tried out.</summary>
    public bool USE_STAGING_SERVER { get; set; }

    public SharedUIConfigData UIConfig { get; private set; } = new();

    public XDocument ConfigXML { get; private set; } = new();

    public Config Config { get; private set; } = new();

    public ZVData ZVData { get; private set; } = null!;

    public GameModes CurrentGameMode { get; set; }

    public override void Setup()
    {
        UIConfig = World.Resource<SharedUIConfigData>("UI/UIConfig") ?? UIConfig;
        ZVData = Object.Add<ZVData>();
        LoadConfigXML();
        ParseProfileToData(0);
        World.Paused.Add(SaveWhenPutAway);
        World.Quitting.Add(Save);
    }

    void SaveWhenPutAway(bool paused)
    {
        if (paused)
            Save();
    }

    /// <summary>Writes the progress into the file of the one who plays.</summary>
    public void Save()
    {
        var profile = Services.Save.GetActiveProfile();
        ZVData.SaveData(profile);
        Services.Save.Save(profile);
    }

    /// <summary>The player whose record is in force starts to play.</summary>
    public void SetActiveProfile() => ParseProfileToData(Services.Save.GetActiveProfile().ProfileID);

    void ParseProfileToData(int profileID)
    {
        var profile = Services.Save.LoadUserProfile(profileID);
        Services.Save.SetActiveProfile(profile);
        ZVData.LoadData(profile);
    }

    /// <summary>
    /// Takes a player away for good. Where it was the one in force, a new player takes the place: the next save would
    /// bring the old one back.
    /// </summary>
    public void DeleteProfile(int profileID)
    {
        Services.Save.ResetProfile(Services.Save.LoadUserProfile(profileID));
        if (Services.Save.GetActiveProfile().ProfileID == profileID)
            ParseProfileToData(profileID);
    }

    /// <summary>The player begins anew, but keeps the picture, the settings and the races.</summary>
    public void ResetData()
    {
        GameService.FileManager.DeleteAllCustomTracks(Services.Save.GetActiveProfile().ProfileID);
        ZVData.ResetSave();
        GameService.FileManager.LoadSaveData();
        Save();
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
            Config = groups.LastOrDefault() ?? throw new FormatException("It holds no group.");
        }
        catch (Exception failure)
            when (failure is XmlException or FormatException or OverflowException or ArgumentException)
        {
            World.Log.Error($"The resource \"config\" can't be used: {failure.Message}");
        }
    }

    /// <summary>Adds a record for each group below the elements of this name.</summary>
    public void LoadFromXML<T>(string elementName, List<T> list)
        where T : class, new() => LoadFromXML(ConfigXML.Descendants(elementName), list);

    /// <summary>The elements in a group are named after the fields that they set.</summary>
    public static void LoadFromXML<T>(IEnumerable<XElement> roots, List<T> list)
        where T : class, new()
    {
        foreach (var group in roots.Nodes())
        {
            var record = new T();
            foreach (var value in (group as XElement)?.Elements() ?? [])
                if (typeof(T).GetField(value.Name.LocalName) is { } field)
                    field.SetValue(record, Read(value.Value, field.FieldType));
            list.Add(record);
        }
    }

    static object? Read(string text, Type type)
    {
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (!type.IsAssignableTo(typeof(IList)))
            return Convert.ChangeType(text, type, GameCulture.Culture);
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var piece in text.Split(','))
            list.Add(Read(piece, type.GetGenericArguments()[0]));
        return list;
    }
}
