namespace Zorvane;

/// <summary>The publisher's adverts and offers. There are none yet, so every call succeeds at once.</summary>
public class MonetisationManager : Component
{
    public Signal OnEnabledAds { get; } = new();
    public Signal OnDisabledAds { get; } = new();

    /// <summary>True while one of this layer's popups is on the screen.</summary>
    public virtual bool IsShowingPopup => false;

    public virtual void Init(string platform, Action ready) => ready();

    /// <summary>
    /// Called wherever an advert or offer could appear. The callback receives true if the caller may continue.
    /// </summary>
    public virtual void EventTrigger(string trigger, string subTrigger, Action<bool> callback) => callback(true);
}
