namespace Zorvane.Core.Data;

/// <summary>What stands in one cell of a level.</summary>
public sealed class GridCellData
{
    public int X;
    public int Y;

    /// <summary>Bundle and template of an item; "" for everything else.</summary>
    public string? AssetBundleName;
    public string? AssetName;
    public ItemType Type;

    /// <summary>On top of it: only the exit flag can be.</summary>
    public ItemType SubType;
    public List<GridCellVariable>? Variables;
}

/// <summary>A field of an item, set by the level: a number, a text, or yes and no.</summary>
public sealed class GridCellVariable(string key, object value)
{
    public string Key = key;
    public object Value = value;
}
