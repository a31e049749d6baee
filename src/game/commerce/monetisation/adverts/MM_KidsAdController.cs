/*
 * Plays rewarded and interstitial adverts through one slot each, and tells the caller whether the
 * game may count the advert as a success. Setup must come first, since it creates the slots and
 * connects them to the network's events. Play stores the caller's callback in the slot, and
 * HandleEvent or the GiveUpLater timer later hands the outcome to Slot.Report, which uses the
 * callback up, so whichever comes second changes nothing.
 */
namespace Zorvane;

/// <summary>Drives an <see cref="IAdNetwork"/>, and turns its events into one outcome for each play request.</summary>
public sealed class MM_KidsAdController : MonetisationAdController
{
    /// <summary>Game seconds after which an advert that was shown in a paused application is given up.</summary>
    const double GiveUpSeconds = 1;

    Slot _rewarded = null!;
    Slot _interstitial = null!;
    bool _adClicked;
    bool _applicationPaused;

    /// <summary>One kind of advert, and the one of that kind that was played last.</summary>
    sealed class Slot(AdvertType type, IAdFormat format)
    {
        public readonly IAdFormat Format = format;
        public readonly string TypeID = type.ToString();
        public readonly bool IsReward = type == AdvertType.Reward;
        /// <summary>
        /// Stays true for interstitials; for rewarded adverts PlayRewardedAd sets it anew at each
        /// play.
        /// </summary>
        public bool IsSkippable = type == AdvertType.Interstitial;
        public int Placement;
        public bool HasEnded;
        public Action<bool>? Callback;
        public Routine? GivingUp;

        /// <summary>Reports the outcome if that is still due. The callback may start the next advert.</summary>
        public bool Report(bool success)
        {
            var callback = Callback;
            // Cleared, and the timer stopped, before the call: the callback may start another
            // advert in this slot, whose own callback and timer must survive.
            Callback = null;
            GivingUp?.Stop();
            callback?.Invoke(success);
            return callback is not null;
        }
    }

    /// <summary>The advert service. Replace it before <see cref="Setup"/>.</summary>
    [NotAuthored]
    public IAdNetwork Network { get; set; } = new SampleAdNetwork();

    public override void Setup(MonetisationManager manager, Action? completed)
    {
        base.Setup(manager, completed);
        Network.Initialise(logging: World.Device.Development, TW_Globals.PRODUCT_NAME);
        var options = new AdOptions { TestMode = World.Device.Development, ParentalGate = true };
        _rewarded = Connect(AdvertType.Reward, Network.Video, options with { CloseButton = AdCloseButton.WithWarning });
        _interstitial = Connect(AdvertType.Interstitial, Network.Interstitial, options);
        World.PauseChanged.Add(HandlePauseChanged);
        // Called only after both slots are connected, because the manager goes on with its
        // start-up inside this call.
        completed?.Invoke();
    }

    Slot Connect(AdvertType type, IAdFormat format, AdOptions options)
    {
        var slot = new Slot(type, format);
        format.Options = options;
        format.Events.Add((placement, happened) => HandleEvent(slot, placement, happened));
        return slot;
    }

    /// <summary>
    /// Resuming does not clear the flag, so it tells whether the application has been paused at any
    /// time since the last Play.
    /// </summary>
    void HandlePauseChanged(bool paused) => _applicationPaused |= paused;

    public override void PreloadRewardedAds(List<int> placements) => Preload(Network.Video, placements);

    public override void PreloadInterstitialAds(List<int> placements) => Preload(Network.Interstitial, placements);

    static void Preload(IAdFormat format, List<int> placements)
    {
        // Where is lazy, so each placement's availability is checked just before its own turn to
        // load.
        foreach (var placement in placements.Where(placement => !format.IsAvailable(placement)))
            format.Load(placement);
    }

    public override bool CanPlayRewardedAd(int placement, int fallbackPlacement, out int actualPlacement)
    {
        int? found =
            Network.Video.IsAvailable(placement) ? placement
            : Network.Video.IsAvailable(fallbackPlacement) ? fallbackPlacement
            : null;
        actualPlacement = found ?? 0;
        return found is not null;
    }

    public override bool CanPlayInterstitialAd(int placement) => Network.Interstitial.IsAvailable(placement);

    public override void PlayRewardedAd(
        int placement,
        bool showCloseButton,
        bool showWarningWhenClosing,
        bool allowSkip,
        bool requireParentsGate,
        Action<bool>? adCompleted
    )
    {
        Network.Video.Options = Network.Video.Options with
        {
            CloseButton =
                !showCloseButton ? AdCloseButton.None
                : showWarningWhenClosing ? AdCloseButton.WithWarning
                : AdCloseButton.Plain,
        };
        // Remembered for the outcome: closing a skippable advert early still counts as a success.
        _rewarded.IsSkippable = allowSkip;
        Play(_rewarded, placement, requireParentsGate, adCompleted);
    }

    public override void PlayInterstitialAd(int placement, bool requireParentsGate, Action<bool>? adCompleted) =>
        Play(_interstitial, placement, requireParentsGate, adCompleted);

    void Play(Slot slot, int placement, bool requireParentsGate, Action<bool>? adCompleted)
    {
        _adClicked = _applicationPaused = false;
        slot.Format.Options = slot.Format.Options with { ParentalGate = requireParentsGate };
        // An unavailable advert is answered with false straight away, and the slot keeps its
        // previous placement and callback.
        if (!slot.Format.IsAvailable(placement))
        {
            _manager.Diagnose($"No {slot.TypeID} advert for {placement}");
            adCompleted?.Invoke(false);
            return;
        }
        (slot.Placement, slot.Callback) = (placement, adCompleted);
        // The slot is filled and the start tracked before the network plays, so events raised
        // during the Play call find both done.
        AdStarted(slot.TypeID, slot.IsSkippable);
        slot.Format.Play(placement);
    }

    void HandleEvent(Slot slot, int placement, AdEvent happened)
    {
        _manager.Diagnose($"{slot.TypeID} {placement}: {happened}");
        // Other placements are preloaded while an advert plays. Their failures must not end it.
        if (placement != slot.Placement)
            return;
        // Read now: reporting may start the next advert in this slot.
        var (type, isSkippable, hasEnded) = (slot.TypeID, slot.IsSkippable, slot.HasEnded);
        // Events without a matching case, such as Loaded or Paused, are only logged.
        switch (happened)
        {
            case AdEvent.Empty:
                // After an advert is over, its placement may be preloaded again and turn up empty.
                // No outcome is due then, so Report returns false and nothing is tracked.
                if (slot.Report(true))
                    AdEmpty(type, isSkippable);
                break;
            case AdEvent.FailedToLoad:
                slot.Report(true);
                break;
            case AdEvent.Shown:
                slot.HasEnded = false;
                // An advert shown after a pause may never send Closed, so a timer makes sure that
                // the caller gets an answer.
                if (_applicationPaused)
                    slot.GivingUp = Run(GiveUpLater(slot));
                AdFullfilledAndStarted(type, isSkippable);
                break;
            // Rewarded adverts track the failure before reporting and interstitials after it. Both
            // use the values read above, since Report may change the slot.
            case AdEvent.FailedToShow when slot.Callback is not null:
                if (slot.IsReward)
                    AdFailedToShow(type, isSkippable);
                slot.Report(true);
                if (!slot.IsReward)
                    AdFailedToShow(type, isSkippable);
                break;
            case AdEvent.Clicked when !_adClicked:
                _adClicked = true;
                AdClicked(type, isSkippable);
                break;
            case AdEvent.Ended:
                slot.HasEnded = true;
                break;
            case AdEvent.Closed:
                // A rewarded advert closed before its end gives false unless it is skippable; an
                // interstitial gives true either way. If the outcome was already reported, a
                // rewarded advert tracks nothing more, but an interstitial is still tracked.
                if (!slot.Report(hasEnded || isSkippable) && slot.IsReward)
                    break;
                if (hasEnded)
                    AdCompleted(type, isSkippable);
                else
                    AdSkipped(type, isSkippable);
                break;
        }
    }

    IEnumerator<Wait> GiveUpLater(Slot slot)
    {
        var prefix = slot.IsReward ? "" : "INT ";
        _manager.Diagnose(prefix + "Waiting for ad to finish naturally");
        yield return Wait.Seconds(GiveUpSeconds);
        _manager.Diagnose(prefix + "Ad failed to finish naturally, marking as failed");
        // Only a skippable rewarded advert is given up with true; an interstitial gets false here,
        // although its IsSkippable is true.
        slot.Report(slot.IsReward && slot.IsSkippable);
    }
}
