namespace Zorvane.Racing;

/// <summary>Sends a race's triggers to the monetisation layer, which may show an advert before the game continues.</summary>
static class RacingTriggers
{
    /// <summary>Sends a trigger for the selected level, and calls back with true if the game may continue.</summary>
    public static void Send(string trigger, Action<bool> callback) =>
        MonetisationTriggers.Send(
            trigger,
            GameService.Data.ZVData.Racing.IsSandbox
                ? "Sandbox"
                : RacingAnalytics.PackID + GameService.Data.GetSelectedLevel(),
            callback
        );
}
