namespace Zorvane;

/// <summary>
/// The service that records analytics events. Tracking never throws: an event is dropped if it can't be recorded, or if
/// <see cref="Analytics"/> isn't ready yet.
/// </summary>
public sealed class AnalyticsTrackingManager : AbstractService
{
    /// <summary>Seconds before the backend is checked, so that the check doesn't slow down start-up.</summary>
    const double CheckDelay = 0.2;

    bool _canTrack;

    /// <summary>The real time at which the current session began, in seconds.</summary>
    double _timeSinceStartup;

    /// <summary>The backend that receives events. Replace it before its availability check, just after setup.</summary>
    public IAnalytics Analytics { get; set; } = new EventLog();

    public override void Setup()
    {
        World.PauseChanged.Add(OnPaused);
        Run(DelayedSetup());
    }

    IEnumerator<Wait> DelayedSetup()
    {
        yield return Wait.Seconds(CheckDelay);
        var check = Analytics.CheckAsync();
        yield return Wait.Until(() => check.IsCompleted);
        if (!check.IsCompletedSuccessfully || check.Result != AnalyticsStatus.Available)
        {
            World.Log.Error(
                $"Analytics is unavailable: {check.Exception?.InnerException?.Message ?? $"{check.Result}"}"
            );
            yield break;
        }
        _canTrack = true;
        World.Log.Info("Tracking has started!");
        if (!GameService.Data.ZVData.IsFirstRun())
            yield break;
        TrackEvent(
            ZorvaneTrackingEvents.EVENT_APP_OPEN,
            [
                new(ZorvaneTrackingEvents.PARAM_NATIVE_LANG, Services.CMS.GetDeviceLanguage()),
                new(ZorvaneTrackingEvents.PARAM_USED_LANG, Services.CMS.GetCurrentLanguage()),
            ]
        );
        GameService.Data.ZVData.SetFirstRun();
        _timeSinceStartup = World.Time.RealNow;
    }

    /// <summary>Records the session's duration when the application pauses; starts a new session on resume.</summary>
    void OnPaused(bool paused)
    {
        var now = World.Time.RealNow;
        if (paused)
            TrackEvent(
                ZorvaneTrackingEvents.EVENT_SESSION_DURATION,
                ZorvaneTrackingEvents.EVENT_SECONDS,
                (float)(now - _timeSinceStartup)
            );
        else
            _timeSinceStartup = now;
    }

    /// <summary>Records an event with one string parameter, or with none if both name and value are empty.</summary>
    public void TrackEvent(string eventName, string paramName, string paramValue)
    {
        if (string.IsNullOrEmpty(paramName) && string.IsNullOrEmpty(paramValue))
            Send(eventName, []);
        else
            Send(eventName, [new(paramName, paramValue)]);
    }

    public void TrackEvent(string eventName, string paramName, int paramValue) =>
        Send(eventName, [new(paramName, (long)paramValue)]);

    public void TrackEvent(string eventName, string paramName, float paramValue) =>
        Send(eventName, [new(paramName, (double)paramValue)]);

    public void TrackEvent(string eventName, TrackingParams[] parms)
    {
        var parameters = new List<KeyValuePair<string, object>>();
        foreach (var parameter in parms)
            if (parameter.Value is { } value)
                parameters.Add(new(parameter.paramName, value));
        Send(eventName, parameters);
    }

    void Send(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters)
    {
        if (!_canTrack)
            return;
        World.Log.Info(
            $"{eventName} {string.Join(", ", parameters.Select(static pair => $"{pair.Key}: {pair.Value}"))}"
        );
        try
        {
            Analytics.Log(eventName, parameters);
        }
        catch (Exception failure)
        {
            World.Log.Warning($"Failed to record {eventName}: {failure.Message}");
        }
    }
}
