namespace Zorvane;

/// <summary>The steps of a level at which the publisher's layer may come in.</summary>
static class CodingTriggers
{
    /// <summary>Whoever asks goes on when the answer is true. In stores without that layer it is, at once.</summary>
    public static void Pass(string trigger, Action<bool> callback)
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
