namespace Zorvane;

/// <summary>The dates between which a pack or an item of the shop is available.</summary>
static class DateWindow
{
    /// <summary>
    /// Returns true from one hour after the start until one day after the end. A window that lacks either date is
    /// always open; one with an invalid date never is.
    /// </summary>
    public static bool IsOpen(string? startDate, string? endDate)
    {
        if (string.IsNullOrEmpty(startDate) || string.IsNullOrEmpty(endDate))
            return true;
        if (GameCulture.ParseDate(startDate) is not { } start || GameCulture.ParseDate(endDate) is not { } end)
        {
            World.Current.Log.Info("Cant parse date time from string...");
            return false;
        }
        var now = World.Current.Device.Now().UtcDateTime;
        return now - start >= TimeSpan.FromHours(1) && now - end < TimeSpan.FromDays(1);
    }
}
