/*
 * Decides what the player sees when the game raises an event, and when the caller may go on.
 * EventTrigger fills a queue, RunTrigger tests its head against the limits and opens a popup or an
 * advert, and TriggerCompleted removes the head and runs the next trigger or ends the run. Skipped
 * and shown triggers alike must reach TriggerCompleted, or _run stays set and later events get an
 * immediate true. The limits keep their counts in _settings, so these outlast a run.
 */
using static Zorvane.MonetisationTrackingEvents;

namespace Zorvane;

// A run takes the triggers of one event through their limits and shows their items, one after the other.
partial class MonetisationManager
{
    /// <summary>The one event that is answered even before the layer is ready, and without an update check.</summary>
    const string AppStart = nameof(AppStart);

    const float TabletAspect = 4f / 3;

    /// <summary>The run in progress. The head of its queue is the trigger being handled.</summary>
    TriggerRun? _run;

    sealed record TriggerRun(Queue<MonetisationTrigger> Triggers, Action<bool>? Callback)
    {
        public HashSet<MonetisationType> BlockedTypes { get; } = [];
    }

    /// <summary>The id of the event that is being answered, or null.</summary>
    public string? CurrentTriggerID => _run?.Triggers.Peek().TriggerID;

    /// <summary>
    /// Answers an event. The callback is called exactly once, at once or when the last item has closed, with true if the
    /// caller may continue.
    /// </summary>
    public virtual void EventTrigger(string triggerID, string subTriggerID, Action<bool>? callback)
    {
        // Events are not queued: one that arrives during a run, AppStart included, is answered
        // with true at once.
        if (_run is not null || (!IsReady() && triggerID != AppStart))
        {
            Diagnose($"State not ready {_currentState} what is trigger {triggerID}");
            callback?.Invoke(true);
            return;
        }
        var triggers = new Queue<MonetisationTrigger>(_config.TriggersFor(triggerID, subTriggerID));
        if (triggers.Count == 0)
        {
            callback?.Invoke(true);
            return;
        }
        // Set before the update check, so that an event raised while the check is under way counts
        // as arriving during a run.
        _run = new TriggerRun(triggers, callback);
        if (triggerID == AppStart)
            BeginRunningTriggersAfterCheckingForUpdates();
        else
            CheckFilesForUpdate(BeginRunningTriggersAfterCheckingForUpdates);
    }

    /// <summary>
    /// Peek finds a trigger because EventTrigger starts no run with an empty queue. The true is the
    /// outcome before the first item, so a run whose triggers are all skipped ends with true.
    /// </summary>
    void BeginRunningTriggersAfterCheckingForUpdates() => RunTrigger(_run!.Triggers.Peek(), true);

    /// <summary>Shows a trigger's item if it passes its limits. A skipped trigger passes the last outcome on.</summary>
    protected virtual void RunTrigger(MonetisationTrigger trigger, bool lastTriggerSuccessValue)
    {
        // The run is kept in a local because a display method may finish at once; when it returns,
        // _run can be null or already another run.
        var (run, type) = (_run!, trigger.Type);
        if (type == MonetisationType.None)
            World.Log.Warning($"[MM] \"{trigger.EventID}\" \"{trigger.SubEventID}\" names nothing that can be shown.");
        // The order matters, because the limit methods change their records and the first failing
        // test ends the chain. A suppressed trigger counts nothing, and one stopped by its
        // frequency leaves the cool-down and time window alone, but one stopped by BlockedTypes
        // has already gone through all three.
        if (
            type == MonetisationType.None
            || FindOverride(trigger) is not null
            || !IncrementFrequency(trigger)
            || !CheckTimeLimit(trigger)
            || !IncrementTimeFrequency(trigger)
            || run.BlockedTypes.Contains(type)
        )
        {
            TriggerCompleted(lastTriggerSuccessValue);
            return;
        }
        TrackMonetisationEvent(
            MONETISATION_TRIGGER_EVENT,
            (TRIGGER_TYPE_PARAM, trigger.TriggerID),
            (TRIGGER_SUBTYPE_PARAM, trigger.SubTriggerID)
        );
        if (type == MonetisationType.IAP)
            DisplayIAPPopup(trigger);
        else
            DisplayAd(trigger);
        // If nothing was shown, the run has already moved on, and this trigger blocks nothing.
        if (trigger.DontShowAnyTriggersAfterThis && run.Triggers.TryPeek(out var current) && current == trigger)
            run.BlockedTypes.Add(type);
    }

    void TriggerCompleted(bool success)
    {
        var run = _run!;
        run.Triggers.Dequeue();
        if (run.Triggers.TryPeek(out var next))
        {
            // If an advert ends with false and the next trigger is skipped, that false is passed
            // on; if an IAP popup follows instead, closing it makes the outcome true.
            RunTrigger(next, success);
            return;
        }
        (_run, _currentState) = (null, State.Ready);
        // Called last, when _run is null and the state is Ready, so that the callback can itself
        // raise an event and have it handled.
        run.Callback?.Invoke(success);
    }

    // Limits.

    protected virtual bool IncrementFrequency(MonetisationTrigger trigger)
    {
        var counter = RecordOf(trigger, _settings.Frequencies);
        // With Frequency 3 the count goes 1, 2, 3, passes at 3 and starts again at 1. With 1 each
        // evaluation passes; with 0 the count becomes 1 and does not match.
        counter.TimesViewed = counter.TimesViewed >= trigger.Frequency ? 1 : Math.Max(0, counter.TimesViewed) + 1;
        SaveSettings();
        return counter.TimesViewed == trigger.Frequency;
    }

    /// <summary>The cool-down, whose clock starts at the first evaluation and restarts at each pass.</summary>
    protected virtual bool CheckTimeLimit(MonetisationTrigger trigger)
    {
        if (trigger.MinSecondsSinceLastView == MonetisationTrigger.Off)
            return true;
        // A new record is stamped with the present time, so a limit of 60 seconds fails at the
        // first evaluation and passes once 60 have gone by. An unreadable stamp counts as
        // infinitely old and passes.
        var clock = RecordOf(trigger, _settings.TimeOutFrequencies);
        if (TimeStamp.SecondsSince(clock.DateTimeWhenLastViewed) < trigger.MinSecondsSinceLastView)
            return false;
        clock.DateTimeWhenLastViewed = TimeStamp.Now;
        SaveSettings();
        return true;
    }

    protected virtual bool IncrementTimeFrequency(MonetisationTrigger trigger)
    {
        var window = RecordOf(trigger, _settings.TimeFrequencies);
        if (trigger is { TimeCap: not MonetisationTrigger.Off, TimeMaxFrequency: not MonetisationTrigger.Off })
        {
            // With TimeCap 60 and TimeMaxFrequency 2, two evaluations pass, a third within the 60
            // seconds is counted but fails, and one at 60 seconds or later opens a new window with
            // a count of 1.
            window.TimesViewed++;
            if (TimeStamp.SecondsSince(window.DateTimeSinceLastReset) >= trigger.TimeCap)
                (window.DateTimeSinceLastReset, window.TimesViewed) = (TimeStamp.Now, 1);
        }
        SaveSettings();
        return trigger.TimeMaxFrequency >= window.TimesViewed
            || trigger is { TimeCap: MonetisationTrigger.Off, TimeMaxFrequency: MonetisationTrigger.Off };
    }

    static T RecordOf<T>(MonetisationTrigger trigger, List<T> records)
        where T : TriggerRecord, new()
    {
        if (records.Find(record => record.TriggerGUID == trigger.GUID) is { } found)
            return found;
        // The new record is in the list before the caller gets it, so changes made to it are
        // changes to the settings. Saving is left to the caller.
        records.Add(new T { TriggerGUID = trigger.GUID });
        return records[^1];
    }

    /// <summary>Suppresses the campaign's triggers of this type and sub-event, if it has any.</summary>
    public void SetEventOverride(MonetisationType type, string subEventID)
    {
        var trigger = _config.Triggers.Find(each => each.EventID == type.ToString() && each.SubEventID == subEventID);
        if (trigger is not null && FindOverride(trigger) is null)
            _settings.EventOverrides.Add(new MonetisationOverride { eventType = type, param = subEventID });
    }

    /// <summary>
    /// An override belongs to a type and sub-event and not to one trigger, so removing it also
    /// frees other triggers that share both.
    /// </summary>
    public void ClearEventOverride(MonetisationTrigger trigger)
    {
        if (FindOverride(trigger) is { } found)
            _settings.EventOverrides.Remove(found);
    }

    MonetisationOverride? FindOverride(MonetisationTrigger trigger) =>
        _settings.EventOverrides.Find(each => each.eventType == trigger.Type && each.param == trigger.SubEventID);

    // Items.

    protected virtual void DisplayIAPPopup(MonetisationTrigger trigger)
    {
        _currentState = State.DisplayingItem;
        if (
            trigger.IAPBundleID != ""
            && FindPopupImage(trigger) is { } image
            && MonetisationPopup.Load(trigger.IAPBundleID, image, trigger.PopupDescriptionKey, IAPPopupClosed)
        )
            TrackMonetisationEvent(IAP_POPUP_SHOWN_EVENT, (IAP_ID_PARAM, trigger.IAPBundleID));
        else
            TriggerCompleted(true);
    }

    void IAPPopupClosed() => TriggerCompleted(true);

    protected virtual void DisplayAd(MonetisationTrigger trigger)
    {
        _currentState = State.DisplayingItem;
        var needsConnection =
            _config.BlockInterstitialIfOffline
            || (_config.BlockRewardsIfOffline && trigger is { IsReward: true, IsRewardedAdSkippable: false });
        // The offline popup gives false when it closes, a started advert reports its own outcome
        // to HandleAdCompleted, and if none can be started the outcome is true, so a missing
        // advert does not hold up the game.
        if (needsConnection && !IsOnline())
            MonetisationPopup.ShowErrorPopup(
                Strings.offline_error_heading,
                Strings.offline_error,
                HandleOfflinePopupClosed
            );
        else if (!(trigger.IsReward ? TryPlayRewardedAd(trigger) : TryPlayInterstitialAd(trigger)))
            HandleAdCompleted(true);
    }

    bool TryPlayRewardedAd(MonetisationTrigger trigger)
    {
        if (
            !AdController.CanPlayRewardedAd(trigger.AdPlacementID, trigger.FallbackAdPlacementID, out var id)
            || id == 0
        )
            return false;
        // The fallback placement has its own parents' gate setting, so the setting follows the id
        // that was chosen.
        AdController.PlayRewardedAd(
            id,
            trigger.ShowAdCloseButton,
            trigger.ShowWarningOnClose,
            trigger.IsRewardedAdSkippable,
            id == trigger.AdPlacementID ? trigger.RequireParentsGate : trigger.FallbackIDRequiresParentsGate,
            HandleAdCompleted
        );
        return true;
    }

    bool TryPlayInterstitialAd(MonetisationTrigger trigger)
    {
        var (mobile, tablet) = (trigger.AdPlacementMobileID, trigger.AdPlacementTabletID);
        // A 16:9 screen (about 1.78) tries the mobile placement first, and one at 1.25 the tablet
        // placement. The other is the fallback; FindIndex gives -1 when neither can be played.
        int[] placements = World.Display.Aspect > TabletAspect ? [mobile, tablet] : [tablet, mobile];
        var playable = Array.FindIndex(placements, AdController.CanPlayInterstitialAd);
        if (playable >= 0)
            AdController.PlayInterstitialAd(placements[playable], trigger.RequireParentsGate, HandleAdCompleted);
        return playable >= 0;
    }

    void HandleOfflinePopupClosed() => HandleAdCompleted(false);

    void HandleAdCompleted(bool success)
    {
        // This may start the next advert before it returns, so the preloading below can run while
        // that advert plays.
        TriggerCompleted(success);
        PreloadAdIDs();
    }

    protected virtual void PreloadAdIDs()
    {
        var rewarded = _config.Triggers.FindAll(static it => it.SubEventID == nameof(AdvertType.Reward));
        AdController.PreloadRewardedAds([
            .. rewarded.Select(static it => it.AdPlacementID),
            .. rewarded.Select(static it => it.FallbackAdPlacementID),
        ]);
        var interstitial = _config.Triggers.FindAll(static it => it.SubEventID == nameof(AdvertType.Interstitial));
        PreloadInterstitials(interstitial.Select(static it => it.AdPlacementMobileID));
        PreloadInterstitials(interstitial.Select(static it => it.AdPlacementTabletID));
    }

    void PreloadInterstitials(IEnumerable<int> placements) =>
        AdController.PreloadInterstitialAds([.. placements.Where(static id => id != 0)]);
}
