namespace Zorvane;

/// <summary>
/// Where a page and its files come from. A page from the web can't reach local files. A local page can reach only its
/// own folder and, with "shipped:", the game's shipped files, and never the web.
/// </summary>
sealed class PageSource(string address, GameFiles files)
{
    const string FileScheme = "file://";
    const string ShippedScheme = "shipped:";

    bool IsLocal => address.StartsWith(FileScheme, StringComparison.Ordinal);

    /// <summary>The page's address for a <see cref="WebRequest"/>.</summary>
    public string Page =>
        IsLocal ? address[FileScheme.Length..].Replace("%20", " ", StringComparison.Ordinal) : address;

    /// <summary>The address's query with its "?", or "".</summary>
    public string Query => !IsLocal && Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Query : "";

    /// <summary>Returns the address of a file that the page refers to, or "" if that is out of its reach.</summary>
    public string Resolve(string reference)
    {
        if (!IsLocal)
            return Uri.TryCreate(new Uri(address), reference, out var uri) && uri.Scheme is "http" or "https"
                ? uri.AbsoluteUri
                : "";
        return reference.StartsWith(ShippedScheme, StringComparison.Ordinal)
            ? Within(files.ShippedFolder, reference[ShippedScheme.Length..])
            : Within(Path.GetDirectoryName(Page)!, reference);
    }

    static string Within(string folder, string relative)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(relative, folder);
        return path.StartsWith(folder, StringComparison.Ordinal) ? path : "";
    }
}
