namespace Tarnwick;

/// <summary>
/// A sheet of texts. A row has its "KEY" and the text in a column a language; what else stands in it is for translators.
/// </summary>
public abstract class TarnwickCMSObjectBase
{
    public Dictionary<string, string>[] dataArray = [];
}
