using System.Globalization;
using static Zorvane.MonetisationTrackingEvents;

namespace Zorvane;

/// <summary>
/// Answers the game's events with adverts and offers, as the campaign says. It lives until the end of the run. This
/// file has its start-up, its states and its analytics.
/// </summary>
public partial class MonetisationManager : Component
{
    public enum State
    {
        None = 0,
        DownloadingConfig = 1,
        Ready = 2,
        DisplayingItem = 3,
    }

    public const string PLATFORM_IOS = "apple";
    public const string PLATFORM_GOOGLE = "google";
    public const string PLATFORM_AMAZON = "amazon";

    const string DefaultLanguage = "en_GB";

    /// <summary>A pause of more minutes than this ends the session.</summary>
    const double SessionBreakMinutes = 2;

    public bool EnableDebugLogs;
    public Text? DebugTestGroupLabel;
    public MonetisationAdController AdController = null!;
    public MonetisationPopup MonetisationPopup = null!;

    MonetisationLocalisation? _localisation;
    State _currentState;
    string _cachedLanguage = "";
    Action? _initCompleteCallback;
    DateTimeOffset? _pausedTime;
    bool _hasApplicationLostFocus;

    sealed class Live
    {
        public MonetisationManager? Manager;
    }

    public static MonetisationManager? Instance => World.Current.Singleton<Live>().Manager.OrNull();

    public Signal OnEnabledAds { get; } = new();
    public Signal OnDisabledAds { get; } = new();

    public MonetisationLocalisation Localisation =>
        _localisation ?? throw new InvalidOperationException($"{this} has not been initialised.");

    /// <summary>True while one of this layer's popups is on the screen.</summary>
    public bool IsShowingPopup => MonetisationPopup is { IsShowingPopup: true };

    internal static SceneObject Template()
    {
        var (adverts, popup) = (new MM_KidsAdController(), new MonetisationPopup());
        return new SceneObject
        {
            new MonetisationManager { AdController = adverts, MonetisationPopup = popup },
            adverts,
            popup,
            MonetisationPopup.CanvasTemplate(),
        };
    }

    protected override void OnCreated()
    {
        EnableDebugLogs = World.Device.Development;
        if (Instance is not null)
        {
            Object.Destroy();
            return;
        }
        Object.KeepAcrossScenes();
        World.Singleton<Live>().Manager = this;
    }

    /// <summary>Loads the campaign and the settings, and calls back once when the first update check is over.</summary>
    /// <param name="platform">One of the PLATFORM constants.</param>
    public virtual void Init(string platform, Action initComplete)
    {
        _initCompleteCallback = initComplete;
        _localisation = Object.Add<MonetisationLocalisation>();
        Diagnose("Initting");
        World.PauseChanged.Add(HandlePauseChanged);
        World.FocusChanged.Add(HandleFocusChanged);
        AdController.Setup(this, HandleAdControllerReady);
    }

    void HandleAdControllerReady()
    {
        Diagnose("AdManagerSetupComplete");
        MonetisationPopup.Setup(this);
        LoadLocalSettings();
        LoadLocallyStoredConfig();
        CheckFilesForUpdate(() => _initCompleteCallback?.Invoke());
        TrackMonetisationEvent(SESSION_START_EVENT);
    }

    /// <summary>Drops the callback of <see cref="Init"/>, for a caller that no longer waits for it.</summary>
    public void ManuallyCompletedInit() => _initCompleteCallback = null;

    public bool IsReady() => _currentState == State.Ready;

    public bool IsOnline() => World.Device.IsOnline;

    public void ChangeStoreLanguage(string languageCode)
    {
        _cachedLanguage = languageCode;
        _localisation?.SetLanguage(languageCode);
    }

    /// <summary>Sets up the campaign's texts. The device's locale stands in for the store's language.</summary>
    protected virtual void InitialiseIAPs() =>
        Localisation.Init(
            _cachedLanguage != "" ? _cachedLanguage
                : World.Device.Locale != "" ? World.Device.Locale
                : DefaultLanguage,
            _config.Texts
        );

    void HandlePauseChanged(bool paused)
    {
        if (paused)
        {
            _pausedTime = World.Device.Now();
            return;
        }
        if (_pausedTime is not { } since)
            return;
        CheckFilesForUpdate(null);
        if (
            (World.Device.Now() - since).TotalMinutes > SessionBreakMinutes
            && _currentState is State.None or State.Ready
        )
            TrackMonetisationEvent(SESSION_START_EVENT);
    }

    void HandleFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            _hasApplicationLostFocus = true;
        else if (_hasApplicationLostFocus)
            CheckFilesForUpdate(null);
    }

    /// <summary>Sends an event straight to the analytics backend, with the test group added. Never throws.</summary>
    public void TrackMonetisationEvent(string eventName, params (string Name, string Value)[] parameters)
    {
        var group = _settings.TestGroup.ToString(CultureInfo.InvariantCulture);
        (string Name, string Value)[] all = [.. parameters, (TEST_GROUP_PARAM, group), (ADS_REMOVED_PARAM, "0")];
        Diagnose($"Tracking monetisation event {eventName} test Group:: {group}");
        try
        {
            Services.Tracking.Analytics.Log(
                eventName,
                Array.ConvertAll(all, static it => new KeyValuePair<string, object>(it.Name, it.Value))
            );
        }
        catch (Exception failure)
        {
            World.Log.Warning($"•••• Track Event Error : {eventName} | {failure.Message}");
        }
    }

    internal void Diagnose(string line)
    {
        if (EnableDebugLogs)
            World.Log.Info("[MM] " + line);
    }
}
