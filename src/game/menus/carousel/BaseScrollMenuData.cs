namespace Zorvane;

/// <summary>The entries of a carousel, in display order.</summary>
public class BaseScrollMenuData
{
    public List<BaseScrollMenuDataItem> DataItems { get; } = [];
}

/// <summary>One entry of a carousel. Each kind of item has its own subclass.</summary>
public class BaseScrollMenuDataItem
{
    /// <summary>The key by which the entry is found.</summary>
    public string ItemName { get; set; } = "";

    /// <summary>The translated title.</summary>
    public string LocalisedName { get; set; } = "";

    public bool Completed { get; set; }
}
