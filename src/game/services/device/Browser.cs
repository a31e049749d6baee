namespace Zorvane;

/// <summary>Opens pages in the device's browser. Callers must have passed the parents gate.</summary>
public static class Browser
{
    /// <summary>The packaged privacy page, relative to the shipped files. No other local file is ever opened.</summary>
    public const string PrivacyPage = "privacy.html";

    /// <summary>The schemes of links to sites and to app stores.</summary>
    public static IReadOnlyList<string> LinkSchemes { get; } = ["http", "https", "market", "amzn"];

    /// <summary>Returns true if an address really has one of the <see cref="LinkSchemes"/>.</summary>
    public static bool IsLink(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && LinkSchemes.Contains(uri.Scheme);

    /// <summary>Opens a link to a site or an app store. Anything else is logged and not opened.</summary>
    public static void OpenLink(string address)
    {
        if (IsLink(address))
            World.Current.BrowserRequested.Raise(new Uri(address));
        else
            World.Current.Log.Error($"\"{address}\" is not opened: it is not a link.");
    }

    /// <summary>Opens a web address or <see cref="PrivacyPage"/>. Anything else is logged and not opened.</summary>
    public static void Open(string address)
    {
        var world = World.Current;
        if (address == PrivacyPage)
            world.BrowserRequested.Raise(
                new Uri(Path.GetFullPath(PrivacyPage, Path.GetFullPath(world.Files.ShippedFolder)))
            );
        else if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http")
            world.BrowserRequested.Raise(uri);
        else
            world.Log.Error($"\"{address}\" is not opened: it is not a web address.");
    }
}
