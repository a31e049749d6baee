namespace Zorvane;

/// <summary>What went wrong with a download.</summary>
public sealed class DownloadErrors : TarnwickCMSObjectBase;
