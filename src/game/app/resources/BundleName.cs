namespace Tarnwick;

/// <summary>Validates bundle names, which come from level files and packs and must not escape their folder.</summary>
static class BundleName
{
    /// <summary>Returns the bundle's path in a folder, or null if the name isn't a plain file name.</summary>
    public static string? PathIn(string folder, string bundle) =>
        bundle is not ("" or "." or "..") && bundle.IndexOfAny(_separators) < 0 ? Path.Combine(folder, bundle) : null;

    static readonly char[] _separators = ['/', '\\', ':', '\0'];
}
