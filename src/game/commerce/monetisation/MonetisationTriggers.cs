namespace Zorvane;

/// <summary>Sends triggers to the monetisation layer, which may show an advert before the game continues.</summary>
static class MonetisationTriggers
{
    /// <summary>
    /// Sends a trigger and calls back with true if the game may continue. On store platforms without the monetisation
    /// layer it calls back with true immediately.
    /// </summary>
    public static void Send(string trigger, string subTrigger, Action<bool>? callback = null)
    {
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay && Services.monetisationManager is { } layer)
            layer.EventTrigger(trigger, subTrigger, callback);
        else
            callback?.Invoke(true);
    }
}
