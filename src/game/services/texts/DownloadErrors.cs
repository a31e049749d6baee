namespace Zorvane;

/// <summary>The text sheet for download error messages.</summary>
public sealed class DownloadErrors : TarnwickCMSObjectBase;
