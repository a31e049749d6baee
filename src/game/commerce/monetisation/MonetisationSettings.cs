using System.Globalization;

namespace Zorvane;

/// <summary>The counters and time stamps that the monetisation layer keeps between launches.</summary>
public sealed class MonetisationSettings
{
    public const int NoTestGroup = -1;

    public string DateTimeOfLastChecked = "";
    public string DateTimeOfLastGroupAssignment = "";
    public int VersionOfLastChecked = -1;
    public int TestGroup = NoTestGroup;
    public List<MonetisationOverride> EventOverrides = [];
    public List<TriggerFrequency> Frequencies = [];
    public List<TriggerTimeFrequency> TimeFrequencies = [];
    public List<TriggerTimeOutFrequency> TimeOutFrequencies = [];
}

/// <summary>Suppresses the triggers of a type whose <c>SubEventID</c> is <see cref="param"/>.</summary>
[Serializable]
public sealed class MonetisationOverride
{
    public MonetisationType eventType;
    public string param = "";
}

/// <summary>The base of the records that belong to one trigger.</summary>
[Serializable]
public abstract class TriggerRecord
{
    public string TriggerGUID = "";
}

/// <summary>Counts up to a trigger's <c>Frequency</c>.</summary>
[Serializable]
public sealed class TriggerFrequency : TriggerRecord
{
    public int TimesViewed;
}

/// <summary>Counts within a trigger's time window.</summary>
[Serializable]
public sealed class TriggerTimeFrequency : TriggerRecord
{
    public string DateTimeSinceLastReset = TimeStamp.Now;
    public int TimesViewed;
}

/// <summary>The clock of a trigger's cool-down.</summary>
[Serializable]
public sealed class TriggerTimeOutFrequency : TriggerRecord
{
    /// <summary>Always 0; part of the file format.</summary>
    public int TimesViewed;

    public string DateTimeWhenLastViewed = TimeStamp.Now;
}

/// <summary>The settings' time stamps: UTC in the general British form, whatever the device's culture.</summary>
static class TimeStamp
{
    const string DATE_TIME_FORMAT = "dd/MM/yyyy HH:mm:ss";

    static CultureInfo DATE_TIME_PROVIDER => CultureInfo.InvariantCulture;

    static DateTime UtcNow => World.Current.Device.Now().UtcDateTime;

    public static string Now => UtcNow.ToString(DATE_TIME_FORMAT, DATE_TIME_PROVIDER);

    /// <summary>Returns the seconds since a stamp. An unreadable one counts as the earliest possible time.</summary>
    public static double SecondsSince(string stamp) =>
        DateTime.TryParseExact(stamp, DATE_TIME_FORMAT, DATE_TIME_PROVIDER, DateTimeStyles.None, out var then)
            ? (UtcNow - then).TotalSeconds
            : double.PositiveInfinity;
}
