namespace Zorvane;

/// <summary>The kinds of files that a pack consists of.</summary>
public enum DownloadType
{
    /// <summary>The pack's manifest.</summary>
    JSON = 0,

    /// <summary>The pack's icon.</summary>
    Image = 1,
    Video = 2,
    AssetBundle = 3,

    /// <summary>The archive of the pack's levels.</summary>
    ZIP = 4,
}

/// <summary>A pack's file that is queued for download from a content server.</summary>
public sealed record DownloadItem(DownloadType Type, string URL, string FullPackName)
{
    public string PackName { get; } = FileManager.NameOf(FullPackName);
}
