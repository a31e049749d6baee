namespace Zorvane;

/// <summary>
/// Sends a level's triggers to the monetisation layer, which may show an advert before the game continues.
/// </summary>
static class CodingTriggers
{
    /// <summary>
    /// Sends a trigger and calls back with true if the game may continue. On store platforms without the monetisation
    /// layer it calls back with true immediately.
    /// </summary>
    public static void Send(string trigger, Action<bool> callback)
    {
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay && Services.monetisationManager is { } layer)
            layer.EventTrigger(trigger, SubTrigger(GameService.Data.ZVData), callback);
        else
            callback(true);
    }

    static string SubTrigger(ZVData progress) =>
        progress.IsEasterEggLevel ? "EasterEgg"
        : GameService.FileManager.GetPackDataManifest(progress.SelectedPack) is { } pack
            ? pack.TrackingID + progress.SelectedLevelIndex
        : "";
}
