using System.Text;
using Newtonsoft.Json;

namespace Zorvane;

// The stored campaign, settings and popup images, and the update check. No failure here stops the game.
partial class MonetisationManager
{
    public const string LOCAL_FOLDER = "TW/MM/";
    public const string LOCAL_CONFIG_PATH = LOCAL_FOLDER + "config.json";
    public const string LOCAL_SETTINGS_PATH = LOCAL_FOLDER + "settings.json";
    public const string LOCAL_IMAGES_PATH = LOCAL_FOLDER + "Images/";

    const string DefaultImagePath = LOCAL_IMAGES_PATH + "defaultPopupImage.png";
    const double GroupAssignmentSeconds = 3600;
    const double WatchdogSeconds = 50;

    /// <summary>The triggers of a run call each other, so their number is bounded by the stack.</summary>
    const int MaxTriggers = 1000;

    MonetisationConfig _config = new();
    MonetisationSettings _settings = new();
    string _savedSettings = "";
    Routine? _timeoutRoutine;
    Routine? _updateStep;
    Action? _updateCompleted;

    protected virtual void LoadLocalSettings()
    {
        if (ReadStored<MonetisationSettings>(LOCAL_SETTINGS_PATH, IsUsable) is { } stored)
        {
            _settings = stored;
            if (World.Device.Development)
                DebugTestGroupLabel?.Value = $"Test Group: {stored.TestGroup}";
            return;
        }
        _settings = new MonetisationSettings { DateTimeOfLastChecked = TimeStamp.Now };
        SaveSettings();
    }

    protected virtual void LoadLocallyStoredConfig()
    {
        var stored = ReadStored<MonetisationConfig>(LOCAL_CONFIG_PATH, IsUsable);
        _config = stored ?? Json.ReadFields<MonetisationConfig>(World.Resource<string>("MM/defaultConfig") ?? "{}");
        // Also after the first run: without its image the shop's offer would be skipped.
        if (!World.Files.Has(DefaultImagePath) && World.Resource<byte[]>("MM/defaultPopupImage") is { } image)
            Store(DefaultImagePath, image);
        // A damaged campaign stays in place for its author to mend.
        if (!World.Files.Has(LOCAL_CONFIG_PATH))
            SaveConfig();
        UseConfig(_config);
        DownloadPopupImages(null);
    }

    void UseConfig(MonetisationConfig config)
    {
        _config = config;
        AssignGUIDs();
        SaveSettings();
        EnterState(State.Ready);
        PreloadAdIDs();
        InitialiseIAPs();
    }

    /// <summary>Enters a state, unless an item is on the screen: only its end leads out of that state.</summary>
    void EnterState(State state)
    {
        if (_currentState != State.DisplayingItem)
            _currentState = state;
    }

    T? ReadStored<T>(string path, Predicate<T> isUsable)
        where T : class
    {
        try
        {
            return World.Files.Read(path) is { } bytes ? Parse(bytes, path, isUsable) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Warning("[MM] " + failure.Message);
            return null;
        }
    }

    /// <summary>Returns a document, or null if it is damaged.</summary>
    T? Parse<T>(byte[] bytes, string source, Predicate<T> isUsable)
        where T : class
    {
        try
        {
            var document = Json.ReadFields<T>(Encoding.UTF8.GetString(bytes));
            return isUsable(document) ? document : throw new JsonException("It has null entries or too many.");
        }
        catch (Exception failure) when (failure is JsonException or OverflowException)
        {
            World.Log.Warning($"[MM] {source} is damaged and isn't used: {failure.Message}");
            return null;
        }
    }

    static bool IsUsable(MonetisationConfig config) =>
        config.Triggers.Count <= MaxTriggers
        && HaveNoNulls(config.Triggers, config.Texts)
        && config.Texts.TrueForAll(static table => HaveNoNulls(table.Text));

    static bool IsUsable(MonetisationSettings settings) =>
        HaveNoNulls(
            settings.EventOverrides,
            settings.Frequencies,
            settings.TimeFrequencies,
            settings.TimeOutFrequencies
        );

    static bool HaveNoNulls(params IEnumerable<object?>[] lists) => !lists.Any(static list => list.Contains(null));

    protected virtual void SaveConfig() => Store(LOCAL_CONFIG_PATH, Encoding.UTF8.GetBytes(Json.WriteFields(_config)));

    protected virtual void SaveSettings()
    {
        var text = Json.WriteFields(_settings);
        if (text != _savedSettings && Store(LOCAL_SETTINGS_PATH, Encoding.UTF8.GetBytes(text)))
            _savedSettings = text;
    }

    bool Store(string path, byte[] bytes)
    {
        try
        {
            World.Files.Write(path, bytes);
            return true;
        }
        catch (IOException failure)
        {
            World.Log.Warning("[MM] " + failure.Message);
            return false;
        }
    }

    protected virtual void AssignGUIDs() => _config.Triggers.ForEach(static trigger => trigger.AssignGUID());

    /// <summary>Returns the path at which a trigger's popup image belongs, or null if it names no file.</summary>
    static string? PathOfPopupImage(MonetisationTrigger trigger)
    {
        var name = trigger.PopupImageUrl[(trigger.PopupImageUrl.LastIndexOf('/') + 1)..];
        var isFileName = name.Trim('.') != "" && !name.AsSpan().ContainsAny(Path.GetInvalidFileNameChars());
        return isFileName ? LOCAL_IMAGES_PATH + name : null;
    }

    /// <summary>Returns the path of a trigger's popup image, or null if there is no such file.</summary>
    string? FindPopupImage(MonetisationTrigger trigger) =>
        PathOfPopupImage(trigger) is { } path && World.Files.Has(path) ? path : null;

    List<MonetisationTrigger> TriggersWithoutImage() =>
        _config.Triggers.FindAll(trigger =>
            trigger.EventID == nameof(MonetisationType.IAP)
            && PathOfPopupImage(trigger) is { } path
            && !World.Files.Has(path)
        );

    /// <summary>Reports the missing popup images. Their popups are skipped until an update check has fetched them.</summary>
    protected virtual void DownloadPopupImages(Action? completed)
    {
        foreach (var trigger in TriggersWithoutImage())
            Diagnose("Downloading image " + trigger.PopupImageUrl);
        EnterState(State.Ready);
        completed?.Invoke();
    }

    /// <summary>
    /// Asks for a newer campaign, or for a test group if there is none, when that is due. While an item is on the screen
    /// it does nothing, and doesn't call back.
    /// </summary>
    public virtual void CheckFilesForUpdate(Action? completed)
    {
        if (_currentState == State.DisplayingItem)
            return;
        _updateCompleted += completed;
        if (_timeoutRoutine is not null)
            return;
        if (IsTestGroupAssigned() && CanCheckForConfigUpdates())
            RunUpdateStep(State.DownloadingConfig, CheckForConfigUpdates());
        else if (
            !IsTestGroupAssigned()
            && TimeStamp.SecondsSince(_settings.DateTimeOfLastGroupAssignment) >= GroupAssignmentSeconds
        )
        {
            _settings.DateTimeOfLastGroupAssignment = TimeStamp.Now;
            SaveSettings();
            RunUpdateStep(State.None, StartAssigningTestGroup());
        }
        else
            EndUpdateCheck();
    }

    protected virtual bool IsTestGroupAssigned() => _settings.TestGroup != MonetisationSettings.NoTestGroup;

    /// <summary>Returns true, and restarts the interval, if the campaign's interval has passed.</summary>
    protected virtual bool CanCheckForConfigUpdates()
    {
        if (TimeStamp.SecondsSince(_settings.DateTimeOfLastChecked) < _config.SecondsBeforeCheckingForUpdate)
            return false;
        _settings.DateTimeOfLastChecked = TimeStamp.Now;
        return true;
    }

    void RunUpdateStep(State state, IEnumerator<Wait> step)
    {
        EnterState(state);
        // The watchdog starts first, because a step that ends at once has to stop it.
        _timeoutRoutine = Run(Watchdog());
        _updateStep = Run(StepThenEnd());

        IEnumerator<Wait> Watchdog()
        {
            yield return Wait.RealSeconds(WatchdogSeconds);
            _updateStep?.Stop();
            EndUpdateCheck();
        }

        IEnumerator<Wait> StepThenEnd()
        {
            while (step.MoveNext())
                yield return step.Current;
            _timeoutRoutine?.Stop();
            EndUpdateCheck();
        }
    }

    void EndUpdateCheck()
    {
        var completed = _updateCompleted;
        EnterState(State.Ready);
        (_timeoutRoutine, _updateCompleted) = (null, null);
        completed?.Invoke();
    }
}
