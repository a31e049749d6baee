namespace Zorvane.Core.Data;

/// <summary>The contents of one cell, as stored in a level file.</summary>
public sealed class GridCellData
{
    public int X;
    public int Y;

    /// <summary>
    /// Bundle of the item's template, which <see cref="AssetName"/> names; "" if the cell has no item.
    /// </summary>
    public string? AssetBundleName;
    public string? AssetName;
    public ItemType Type;

    /// <summary>A second object on top of the cell's content. Only the exit flag is supported.</summary>
    public ItemType SubType;

    /// <summary>Per-cell values of the item's fields; null until an object has been placed in the cell.</summary>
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

/// <summary>The value that a level gives to one field of an item: a number, a string or a boolean.</summary>
public sealed class GridCellVariable(string key, object value)
{
    public string Key = key;
    public object Value = value;

    public GridCellVariable Clone() => new(Key, Value);
}
