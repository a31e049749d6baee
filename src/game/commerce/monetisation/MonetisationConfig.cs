using System.Globalization;

namespace Zorvane;

public enum MonetisationType
{
    None = 0,

    /// <summary>The upsell popup.</summary>
    IAP = 1,
    Advert = 2,
}

public enum AdvertType
{
    Reward = 0,
    Interstitial = 1,
}

/// <summary>The campaign: which events show an advert or an offer, how often, and with which texts.</summary>
public sealed class MonetisationConfig
{
    public int CampaignID;
    public bool TestGroupActive;
    public int SecondsBeforeCheckingForUpdate;

    /// <summary>Offline, a rewarded advert that can't be skipped holds the player back.</summary>
    public bool BlockRewardsIfOffline;

    /// <summary>Offline, every advert of either kind holds the player back.</summary>
    public bool BlockInterstitialIfOffline;

    public List<MonetisationTrigger> Triggers = [];

    /// <summary>One table for each language; the first is the fallback.</summary>
    public List<MM_LocalisedText> Texts = [];

    /// <summary>Returns the triggers that answer an event, in the order in which they run.</summary>
    public IEnumerable<MonetisationTrigger> TriggersFor(string triggerID, string subTriggerID)
    {
        var candidates = Triggers.FindAll(trigger => trigger.TriggerID == triggerID);
        var specific = candidates.FindAll(trigger => trigger.SubTriggerID == subTriggerID);
        if (specific.Count == 0 && int.TryParse(subTriggerID, CultureInfo.InvariantCulture, out var number))
            specific = candidates.FindAll(trigger => trigger.HasInRange(number));
        return specific
            .Union(candidates.Where(static trigger => trigger.SubTriggerID == ""))
            .OrderByDescending(static trigger => trigger.Priority);
    }
}

/// <summary>One rule of the campaign. The fields are in the order of the file's keys.</summary>
[Serializable]
public sealed class MonetisationTrigger
{
    /// <summary>The value that switches a time limit off.</summary>
    public const int Off = -1;

    const string RangePrefix = "Range=";

    public string TriggerID = "";

    /// <summary>Empty for every occurrence of the event, otherwise one sub-trigger id or "Range=10-19".</summary>
    public string SubTriggerID = "";

    /// <summary>A name of <see cref="MonetisationType"/>.</summary>
    public string EventID = "";

    /// <summary>For an advert, a name of <see cref="AdvertType"/>.</summary>
    public string SubEventID = "";

    /// <summary>The store id of the shop item that the popup offers.</summary>
    public string IAPBundleID = "";

    public int AdPlacementID;
    public int FallbackAdPlacementID;
    public int AdPlacementMobileID;
    public int AdPlacementTabletID;
    public bool ShowAdCloseButton;
    public bool ShowWarningOnClose;

    /// <summary>Only the part after the last "/" is used: the name of a file in the images folder.</summary>
    public string PopupImageUrl = "";

    public string PopupDescriptionKey = "";

    /// <summary>The key of the trigger's counters. Without one they restart at every launch.</summary>
    public string TriggerGuid = "";

    public bool IsRewardedAdSkippable;
    public bool RequireParentsGate;
    public bool FallbackIDRequiresParentsGate;

    /// <summary>Higher values run first.</summary>
    public int Priority;

    /// <summary>Once this trigger's item has been on screen, the run shows no more items of its type.</summary>
    public bool DontShowAnyTriggersAfterThis;

    /// <summary>The trigger passes every nth time; never if this is 0 or less.</summary>
    public int Frequency;

    /// <summary>The length in seconds of the window in which <see cref="TimeMaxFrequency"/> showings pass.</summary>
    public int TimeCap = Off;

    public int TimeMaxFrequency = Off;
    public int MinSecondsSinceLastView = Off;

    public string GUID
    {
        get
        {
            AssignGUID();
            return TriggerGuid;
        }
    }

    /// <summary><see cref="MonetisationType.None"/> if the trigger names nothing that can be shown.</summary>
    public MonetisationType Type =>
        Names(EventID, MonetisationType.IAP) ? MonetisationType.IAP
        : Names(EventID, MonetisationType.Advert) && (IsReward || Names(SubEventID, AdvertType.Interstitial))
            ? MonetisationType.Advert
        : MonetisationType.None;

    public bool IsReward => Names(SubEventID, AdvertType.Reward);

    public void AssignGUID()
    {
        if (TriggerGuid == "")
            TriggerGuid = Guid.NewGuid().ToString();
    }

    public bool HasInRange(int number) =>
        SubTriggerID.Contains(RangePrefix, StringComparison.Ordinal)
        && SubTriggerID.Replace(RangePrefix, "", StringComparison.Ordinal).Split('-') is [var from, var to, ..]
        && int.TryParse(from, CultureInfo.InvariantCulture, out var first)
        && int.TryParse(to, CultureInfo.InvariantCulture, out var last)
        && first <= number
        && number <= last;

    static bool Names(string text, Enum value) => text.Equals(value.ToString(), StringComparison.OrdinalIgnoreCase);
}

[Serializable]
public sealed class MM_LocalisedText
{
    public string Language = "";
    public List<MM_LocalisedTextObject> Text = [];
}

[Serializable]
public sealed class MM_LocalisedTextObject
{
    public string Key = "";
    public string Value = "";
}
