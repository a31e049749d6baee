namespace Zorvane;

/// <summary>Base class of the items of a <see cref="BaseScrollMenu"/>. An item shows one entry.</summary>
public class BaseScrollMenuItem : Component, IControl
{
    BaseScrollMenuDataItem? _data;

    /// <summary>The distance between the centres of neighbouring items, in UI units, without the spacing.</summary>
    public int ItemWidth { get; set; } = 185;

    /// <summary>True if a tap chooses this item.</summary>
    public bool Unlocked { get; private set; }

    public bool Completed { get; private set; }

    /// <summary>Called once, when the carousel has created the item.</summary>
    public virtual void Setup() { }

    public virtual void SetData(BaseScrollMenuDataItem data) => (_data, Completed) = (data, data.Completed);

    public BaseScrollMenuDataItem? GetData() => _data;

    /// <summary>Sets whether the item can be chosen.</summary>
    public virtual void Toggle(bool enabled) => Unlocked = enabled;

    /// <summary>Called when the player taps the item while it can't be chosen.</summary>
    public virtual void Refuse() { }

    protected override void OnDestroyed() => _data = null;
}
