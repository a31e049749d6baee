namespace Zorvane;

/// <summary>Fetches content that isn't on this device yet.</summary>
public sealed class DownloadManager : AbstractService
{
    public override void Setup() { }
}
