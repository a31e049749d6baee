using System.Globalization;

namespace Engine;

/// <summary>
/// Facts about the device that the game runs on. The defaults describe a desktop; the command line can override them to
/// imitate a phone.
/// </summary>
public sealed record Device
{
    /// <summary>Language and country, with the script where it matters: "en_GB", "zh_Hant_TW".</summary>
    public string Locale { get; init; } = LocaleOf(CultureInfo.CurrentUICulture);

    /// <summary>The version of this build, which content compares with the version that it requires.</summary>
    public string AppVersion { get; init; } = "1.5";

    public DevicePlatform Platform { get; init; }

    public string Model { get; init; } = "Desktop";

    public int MemoryMegabytes { get; init; } = 8192;

    public int GraphicsMegabytes { get; init; } = 2048;

    /// <summary>Download speed from the asset store in kilobytes per second; 0 means offline.</summary>
    public int KilobytesASecond { get; init; } = 4000;

    /// <summary>Whether the internet counts as reachable. The real network is never asked.</summary>
    public bool IsOnline { get; init; } = true;

    /// <summary>The number of the app store that this build is made for.</summary>
    public int Store { get; init; } = 1;

    /// <summary>True for a touch screen, false for a mouse.</summary>
    public bool Touch { get; init; }

    /// <summary>True in development builds: the log is verbose and all content is unlocked.</summary>
    public bool Development { get; init; }

    /// <summary>The port of a development build's debug console; 0 opens none.</summary>
    public int DebugPort { get; init; }

    /// <summary>Returns the wall-clock date and time. For game time see <see cref="Clock"/>.</summary>
    public Func<DateTimeOffset> Now { get; init; } = () => DateTimeOffset.Now;

    /// <summary>
    /// Converts "ko-KR" or "ko_KR" to the form of <see cref="Locale"/>. Returns null if there is no such locale.
    /// </summary>
    public static string? ParseLocale(string name)
    {
        try
        {
            return LocaleOf(CultureInfo.GetCultureInfo(name.Replace('_', '-'), predefinedOnly: true));
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }

    /// <summary>
    /// Returns a culture's locale name. The script, which "zh-TW" omits, is taken from the parent culture.
    /// </summary>
    internal static string LocaleOf(CultureInfo culture)
    {
        var parts = culture.Name.Split('-');
        var parent = culture.Parent.Name.Split('-');
        return parts.Length == 2 && parent.Length == 2
            ? $"{parts[0]}_{parent[1]}_{parts[1]}"
            : culture.Name.Replace('-', '_');
    }
}

public enum DevicePlatform
{
    Desktop,
    Android,
    iOS,
}
