namespace Tarnwick;

/// <summary>
/// A sheet of texts. Each row has a "KEY" and one column per language; the other columns are for translators.
/// </summary>
public abstract class TarnwickCMSObjectBase
{
    public Dictionary<string, string>[] dataArray = [];
}
