using System.Globalization;

namespace Zorvane;

/// <summary>
/// The culture in which the game parses and formats dates and numbers on every machine: day before month, and a decimal
/// point. It is built from the invariant culture because a machine may have no other culture data.
/// </summary>
public static class GameCulture
{
    public static CultureInfo Culture { get; } = Create();

    static CultureInfo Create()
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        culture.DateTimeFormat.ShortDatePattern = "dd/MM/yyyy";
        culture.DateTimeFormat.MonthDayPattern = "d MMMM";
        return CultureInfo.ReadOnly(culture);
    }

    /// <summary>
    /// Makes <see cref="Culture"/> the current culture of all threads. The UI culture is unchanged, since it gives the
    /// device's language.
    /// </summary>
    public static void Use() => CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = Culture;

    /// <summary>
    /// Parses a date and returns it in UTC, or null if invalid. Text without a time zone is local time.
    /// </summary>
    public static DateTime? ParseDate(string? text) =>
        DateTime.TryParse(text, Culture, DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal, out var date)
            ? date
            : null;

    /// <summary>Parses a number; returns null if the text is invalid.</summary>
    public static float? ParseNumber(string? text) =>
        float.TryParse(text, NumberStyles.Float, Culture, out var number) ? number : null;
}
