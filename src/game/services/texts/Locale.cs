namespace Zorvane;

public static class Locale
{
    /// <summary>The language that the device is set to, such as "pt_BR"; empty when it doesn't say.</summary>
    public static string GetLanguage() => World.Current.Device.Locale;
}
