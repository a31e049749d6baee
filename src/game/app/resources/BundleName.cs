namespace Tarnwick;

/// <summary>Names of bundles come from level files and packs, so none of them may lead out of the folder it belongs in.</summary>
static class BundleName
{
    /// <summary>Null when nothing in the folder can have that name.</summary>
    public static string? PathIn(string folder, string bundle) =>
        bundle is not ("" or "." or "..") && bundle.IndexOfAny(Separators) < 0 ? Path.Combine(folder, bundle) : null;

    static readonly char[] Separators = ['/', '\\', ':', '\0'];
}
