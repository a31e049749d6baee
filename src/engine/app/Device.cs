using System.Globalization;

namespace Engine;

/// <summary>
/// What the game asks of the machine that it runs on. The defaults are a desktop's; each can be set on the command line,
/// so that a phone's can be tried.
/// </summary>
public sealed record Device
{
    /// <summary>Language and country, with the script where it matters: "en_GB", "zh_Hant_TW".</summary>
    public string Locale { get; init; } = LocaleOf(CultureInfo.CurrentUICulture);

    /// <summary>This build's own version. Content says which one it needs.</summary>
    public string AppVersion { get; init; } = "1.5";

    public string Platform { get; init; } = "Desktop";

    public string Model { get; init; } = "Desktop";

    public int MemoryMegabytes { get; init; } = 8192;

    public int GraphicsMegabytes { get; init; } = 2048;

    /// <summary>What the line to the store carries; 0 without one.</summary>
    public int KilobytesASecond { get; init; } = 4000;

    /// <summary>The application store that this build is for, by its number.</summary>
    public int Store { get; init; } = 1;

    /// <summary>Fingers instead of a mouse.</summary>
    public bool Touch { get; init; }

    /// <summary>The development form: its log is full, everything is unlocked.</summary>
    public bool Development { get; init; }

    /// <summary>The calendar's clock; the game's own time is <see cref="Clock"/>.</summary>
    public Func<DateTimeOffset> Now { get; init; } = () => DateTimeOffset.Now;

    /// <summary>"zh-TW" doesn't say how it is written; the culture above it does.</summary>
    internal static string LocaleOf(CultureInfo culture)
    {
        var parts = culture.Name.Split('-');
        var above = culture.Parent.Name.Split('-');
        return parts.Length == 2 && above.Length == 2
            ? $"{parts[0]}_{above[1]}_{parts[1]}"
            : culture.Name.Replace('-', '_');
    }
}
