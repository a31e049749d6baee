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

    /// <summary>Null until an item with values of its own has stood here.</summary>
    public List<GridCellVariable>? Variables;

    public static GridCellData Empty(int x, int y) =>
        new()
        {
            X = x,
            Y = y,
            AssetBundleName = "",
            AssetName = "",
        };

    public bool ContainsVariable(string key) => GetVariable(key) is not null;

    public GridCellVariable? GetVariable(string key) => Variables?.Find(variable => variable.Key == key);

    public GridCellData Clone() =>
        new()
        {
            X = X,
            Y = Y,
            AssetBundleName = AssetBundleName,
            AssetName = AssetName,
            Type = Type,
            SubType = SubType,
            Variables = Variables?.ConvertAll(variable => variable.Clone()),
        };
}

/// <summary>A field of an item, set by the level: a number, a text, or yes and no.</summary>
public sealed class GridCellVariable(string key, object value)
{
    public string Key = key;
    public object Value = value;

    public GridCellVariable Clone() => new(Key, Value);
}
