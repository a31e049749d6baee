using System.Globalization;

namespace Zorvane;

/// <summary>
/// How the game reads and writes dates and numbers: day before month, a point before decimals, the same on every machine.
/// It is made here because a machine may lack the data of any culture.
/// </summary>
public static class GameCulture
{
    public static CultureInfo Culture { get; } = Make();

    static CultureInfo Make()
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        culture.DateTimeFormat.ShortDatePattern = "dd/MM/yyyy";
        culture.DateTimeFormat.MonthDayPattern = "d MMMM";
        return CultureInfo.ReadOnly(culture);
    }

    /// <summary>For the whole program. The culture of texts stays: it tells the device's language.</summary>
    public static void Use() => CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = Culture;

    /// <summary>In universal time; a text that names no zone means this machine's. Null when it is no date.</summary>
    public static DateTime? Date(string? text) =>
        DateTime.TryParse(text, Culture, DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal, out var date)
            ? date
            : null;

    /// <summary>Null when it is no number.</summary>
    public static float? Number(string? text) =>
        float.TryParse(text, NumberStyles.Float, Culture, out var number) ? number : null;
}
