namespace Zorvane;

/// <summary>The publisher's adverts and offers. There are none yet: it is ready at once and lets everybody pass.</summary>
public class MonetisationManager : Component
{
    public Signal OnEnabledAds { get; } = new();
    public Signal OnDisabledAds { get; } = new();

    public virtual void Init(string platform, Action ready) => ready();

    /// <summary>Asked at each step on which an offer could stand; the caller goes on with true.</summary>
    public virtual void EventTrigger(string trigger, string subTrigger, Action<bool> callback) => callback(true);
}
