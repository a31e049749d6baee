/*
 * Holds the strings that the monetisation code passes to TrackMonetisationEvent as event and
 * parameter names. They are sent unchanged, so editing a value renames the event or parameter in
 * the analytics data, while renaming a constant does not.
 */
namespace Zorvane;

/// <summary>The names of the monetisation layer's analytics events and their parameters.</summary>
public static class MonetisationTrackingEvents
{
    public const string MONETISATION_TRIGGER_EVENT = "MonetisationTrigger";
    public const string AD_STARTED_EVENT = "AdStarted";
    public const string AD_FULLFILLED_AND_STARTED_EVENT = "AdFullfilledAndStarted";
    public const string AD_COMPLETED_EVENT = "AdCompleted";
    public const string AD_SKIPPED_EVENT = "AdSkipped";
    public const string AD_CLICKED_EVENT = "AdClicked";
    public const string AD_EMPTY = "AdEmpty";
    public const string AD_FAILED_TO_SHOW = "AdFailedToShow";
    public const string AD_FAILED_TO_LOAD = "AdFailedToLoad";
    public const string TEST_GROUP_ASSIGNED_EVENT = "TestGroupAssigned";
    public const string TEST_GROUP_REMOVED_EVENT = "TestGroupRemoved";
    public const string SESSION_START_EVENT = "SessionStart";
    /// <summary>
    /// The values of the level events begin with "TestGroup", which the constants' names leave out;
    /// look for the values in the analytics data.
    /// </summary>
    public const string LEVEL_SELECTED_EVENT = "TestGroupLevelSelected";
    public const string LEVEL_RESTARTED_EVENT = "TestGroupLevelRestarted";
    public const string LEVEL_STARTED_EVENT = "TestGroupLevelStarted";
    public const string LEVEL_CANCELLED_EVENT = "TestGroupLevelCancelled";
    public const string LEVEL_COMPLETED_EVENT = "TestGroupLevelCompleted";
    public const string IAP_POPUP_SHOWN_EVENT = "IAPPopupShown";
    public const string IAP_POPUP_CANCELLED_EVENT = "IAPPopupCancelled";

    /// <summary>
    /// TrackMonetisationEvent adds this and ADS_REMOVED_PARAM to each event itself, so callers
    /// leave them out. Without a test group the value sent is "-1".
    /// </summary>
    public const string TEST_GROUP_PARAM = "TestGroup";
    public const string ADS_REMOVED_PARAM = "AdsRemoved";
    public const string TRIGGER_TYPE_PARAM = "TriggerType";
    public const string TRIGGER_SUBTYPE_PARAM = "TriggerSubType";
    public const string AD_TYPE_ID_PARAM = "AdTypeID";
    public const string SKIPPABLE_AD_PARAM = "Skippable";
    public const string LEVEL_NUMBER_PARAM = "LevelNumber";
    public const string IAP_ID_PARAM = "IAPID";
}
