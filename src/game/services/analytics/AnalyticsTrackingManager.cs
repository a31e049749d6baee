namespace Zorvane;

/// <summary>
/// Notes what is played, for the makers of the game. It never holds anybody up: what can't be noted is dropped, and so is
/// everything before <see cref="Analytics"/> is ready.
/// </summary>
public sealed class AnalyticsTrackingManager : AbstractService
{
    /// <summary>Seconds, so that the start comes first.</summary>
    const double CheckDelay = 0.2;

    bool _canTrack;

    /// <summary>Real seconds at which the session began.</summary>
    double _timeSinceStartup;

    /// <summary>Set it before it is asked whether it is ready.</summary>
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
            World.Log.Error($"Events can't be noted: {check.Exception?.InnerException?.Message ?? $"{check.Result}"}");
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

    /// <summary>A session lasts from one time that the game is taken up to the next that it is put away.</summary>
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

    /// <summary>With neither a name nor a value, the event is noted by itself.</summary>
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
            $"{eventName} {string.Join(", ", parameters.Select(static said => $"{said.Key}: {said.Value}"))}"
        );
        try
        {
            Analytics.Log(eventName, parameters);
        }
        catch (Exception failure)
        {
            World.Log.Warning($"{eventName} isn't noted: {failure.Message}");
        }
    }
}
