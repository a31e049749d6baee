/*
 * Holds the schedule as plain data: two numbers and a list of entries whose dates and times stay
 * unparsed text.
 */
namespace Zorvane;

/// <summary>The schedule of notifications, as stored in "notification.json".</summary>
public sealed class NotificationFile
{
    public int version;
    public int daysBeforeNextVersionCheck;
    public List<Notification> notifications = [];
}

[Serializable]
public sealed class Notification
{
    public string title = "";
    public string body = "";
    public string dateToNotify = "";
    public string timeToNotify = "";
}
