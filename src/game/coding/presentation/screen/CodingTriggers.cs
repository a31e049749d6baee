namespace Zorvane;

/// <summary>
/// Sends a level's triggers to the monetisation layer, which may show an advert before the game continues.
/// </summary>
static class CodingTriggers
{
    /// <summary>Sends a trigger for the selected level, and calls back with true if the game may continue.</summary>
    public static void Send(string trigger, Action<bool> callback) =>
        MonetisationTriggers.Send(trigger, SubTrigger(GameService.Data.ZVData), callback);

    static string SubTrigger(ZVData progress) =>
        progress.IsEasterEggLevel ? "EasterEgg"
        : GameService.FileManager.GetPackDataManifest(progress.SelectedPack) is { } pack
            ? pack.TrackingID + GameService.Data.GetSelectedLevel()
        : "";
}
