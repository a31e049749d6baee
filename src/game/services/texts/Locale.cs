namespace Zorvane;

public static class Locale
{
    /// <summary>Returns the device's locale, such as "pt_BR", or "" if it has none.</summary>
    public static string GetLanguage() => GetLocale();

    public static string GetLocale() => World.Current.Device.Locale;
}
