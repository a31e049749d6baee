namespace Zorvane;

/// <summary>A level as it lies in its file.</summary>
public sealed class GridData
{
    public int CharacterType;
}
