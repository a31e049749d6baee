namespace Zorvane;

/// <summary>The kinds of files that a pack consists of.</summary>
public enum DownloadType
{
    /// <summary>The manifest.</summary>
    JSON = 0,

    /// <summary>The icon.</summary>
    Image = 1,
    Video = 2,
    AssetBundle = 3,

    /// <summary>The levels.</summary>
    ZIP = 4,
}

/// <summary>A file of a pack that is to be fetched from a server.</summary>
public sealed record DownloadItem(DownloadType Type, string URL, string FullPackName)
{
    public string PackName { get; } = FileManager.NameOf(FullPackName);
}
