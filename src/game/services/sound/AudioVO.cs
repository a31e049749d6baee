namespace Zorvane;

/// <summary>One sound that plays or waits; its channel uses the record again.</summary>
public sealed class AudioVO
{
    public string? ClipName;
}
