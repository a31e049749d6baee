namespace Engine;

/// <summary>
/// The components that override one per-frame hook, sorted by frame order and then by creation. Components may be added
/// and removed while the list runs.
/// </summary>
sealed class HookList(World world, string name, Action<Component> hook)
{
    readonly List<Entry> _entries = [];
    readonly List<Entry> _waiting = [];
    bool _running;
    bool _hasGaps;

    public void Add(Component component, int order)
    {
        var entry = new Entry(component, order);
        var at = _entries.BinarySearch(entry);
        // Disabled and enabled again while the list runs: the entry is still there.
        if (at >= 0)
            return;
        if (_running)
            _waiting.Add(entry);
        else
            _entries.Insert(~at, entry);
    }

    public void Remove(Component component, int order)
    {
        if (_running)
            _hasGaps = true;
        else if (_entries.BinarySearch(new Entry(component, order)) is >= 0 and var at)
            _entries.RemoveAt(at);
    }

    public void Run()
    {
        _running = true;
        foreach (var entry in _entries)
        {
            if (!entry.Component.HooksEnabled)
                continue;
            try
            {
                hook(entry.Component);
            }
            catch (Exception failure)
            {
                world.Log.Error($"{entry.Component} ({name} hook)", failure);
            }
        }
        _running = false;
        if (_hasGaps)
            _entries.RemoveAll(static entry => !entry.Component.HooksEnabled);
        _hasGaps = false;
        foreach (var entry in _waiting)
            if (entry.Component.HooksEnabled)
                Add(entry.Component, entry.Order);
        _waiting.Clear();
    }

    readonly record struct Entry(Component Component, int Order) : IComparable<Entry>
    {
        public int CompareTo(Entry other) =>
            Order != other.Order
                ? Order.CompareTo(other.Order)
                : Component.CreationOrder.CompareTo(other.Component.CreationOrder);
    }
}
