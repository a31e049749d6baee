using static Zorvane.MonetisationTrackingEvents;

namespace Zorvane;

/// <summary>
/// What the <see cref="MonetisationManager"/> asks of an advert service, and the analytics events of an advert's life.
/// A play request calls its callback exactly once, with true if the player may continue.
/// </summary>
public abstract class MonetisationAdController : Component
{
    protected MonetisationManager _manager = null!;

    /// <summary>Stores the manager. An override must call back when adverts can be loaded.</summary>
    public virtual void Setup(MonetisationManager manager, Action? completed) => _manager = manager;

    public abstract void PreloadRewardedAds(List<int> placements);

    public abstract void PreloadInterstitialAds(List<int> placements);

    /// <summary>Returns whether one of the two placements has an advert, and gives that one's id or else 0.</summary>
    public abstract bool CanPlayRewardedAd(int placement, int fallbackPlacement, out int actualPlacement);

    public abstract void PlayRewardedAd(
        int placement,
        bool showCloseButton,
        bool showWarningWhenClosing,
        bool allowSkip,
        bool requireParentsGate,
        Action<bool>? adCompleted
    );

    public abstract bool CanPlayInterstitialAd(int placement);

    public abstract void PlayInterstitialAd(int placement, bool requireParentsGate, Action<bool>? adCompleted);

    public virtual void AdStarted(string adTypeID, bool skippable) => Track(AD_STARTED_EVENT, adTypeID, skippable);

    public virtual void AdFullfilledAndStarted(string adTypeID, bool skippable) =>
        Track(AD_FULLFILLED_AND_STARTED_EVENT, adTypeID, skippable);

    public virtual void AdEmpty(string adTypeID, bool skippable) => Track(AD_EMPTY, adTypeID, skippable);

    public virtual void AdFailedToLoad(string adTypeID, bool skippable) =>
        Track(AD_FAILED_TO_LOAD, adTypeID, skippable);

    public virtual void AdFailedToShow(string adTypeID, bool skippable) =>
        Track(AD_FAILED_TO_SHOW, adTypeID, skippable);

    public virtual void AdCompleted(string adTypeID, bool skippable) => Track(AD_COMPLETED_EVENT, adTypeID, skippable);

    public virtual void AdSkipped(string adTypeID, bool skippable) => Track(AD_SKIPPED_EVENT, adTypeID, skippable);

    public virtual void AdClicked(string adTypeID, bool skippable) => Track(AD_CLICKED_EVENT, adTypeID, skippable);

    void Track(string eventName, string adTypeID, bool skippable) =>
        _manager.TrackMonetisationEvent(
            eventName,
            (AD_TYPE_ID_PARAM, adTypeID),
            (SKIPPABLE_AD_PARAM, skippable ? "1" : "0")
        );
}
