namespace Tarnwick;

/// <summary>
/// A sheet of texts. Each row has a "KEY" and one column per language; the other columns are for translators.
/// </summary>
public abstract class TarnwickCMSObjectBase
{
    public Dictionary<string, string>[] dataArray = [];

    /// <summary>Replaces the rows by a table of texts by row key and column, such as an imported one.</summary>
    public void LoadData(IReadOnlyDictionary<string, Dictionary<string, string>> table) =>
        dataArray = [.. table.Select(static row => new Dictionary<string, string>(row.Value) { ["KEY"] = row.Key })];

    /// <summary>Returns the key of every row that has one, in row order.</summary>
    public string[] GetAllKeys() => [.. dataArray.Select(static row => row.GetValueOrDefault("KEY")).OfType<string>()];
}
