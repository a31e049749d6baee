using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Finds the colliders whose bounds intersect a box. Resting colliders are kept in a bounding volume tree; new and
/// moving ones are in a short list, from which the tree is rebuilt when enough of them have come to rest.
/// </summary>
sealed class BroadPhase
{
    const int LeafSize = 4;

    /// <summary>How many resting colliders may wait outside the tree.</summary>
    const int MaxResting = 16;

    /// <summary>A range of <see cref="_inTree"/>. Its first child follows it; <c>Next</c> skips its subtree.</summary>
    record struct Node(Box Bounds, int Start, int Count, int Next);

    readonly List<Node> _nodes = [];

    // A collider that has moved or was removed leaves a null.
    readonly List<Collider?> _inTree = [];
    readonly List<float> _sortKeys = [];
    readonly List<Collider> _loose = new(64);
    readonly List<Collider> _stale = new(64);
    readonly List<Collider> _moved = new(64);
    readonly List<Collider> _found = new(64);
    long _registrations;

    public void Add(Collider collider)
    {
        collider.Order = ++_registrations;
        _loose.Add(collider);
        MarkStale(collider);
    }

    public void Remove(Collider collider)
    {
        if (!TakeFromTree(collider))
            _loose.Remove(collider);
        if (collider.IsStale)
            _stale.Remove(collider);
        if (collider.HasMoved)
            _moved.Remove(collider);
        (collider.IsStale, collider.HasMoved, collider.Order) = (false, false, 0);
    }

    /// <summary>Notes that a registered collider's transform or shape has changed.</summary>
    public void MarkStale(Collider collider)
    {
        if (collider.IsStale)
            return;
        collider.IsStale = true;
        _stale.Add(collider);
    }

    /// <summary>
    /// Returns the colliders whose bounds intersect a box, in order of registration. The next call reuses the list.
    /// </summary>
    public List<Collider> Find(in Box box)
    {
        RefreshStale();
        _found.Clear();
        var nodes = CollectionsMarshal.AsSpan(_nodes);
        for (var at = 0; at < nodes.Length; )
        {
            ref var node = ref nodes[at];
            if (!node.Bounds.Intersects(box))
            {
                at = node.Next;
                continue;
            }
            at++;
            if (node.Count <= LeafSize)
                for (var i = node.Start; i < node.Start + node.Count; i++)
                    if (_inTree[i] is { } collider && collider.WorldBox.Intersects(box))
                        InsertInOrder(_found, collider);
        }
        foreach (var collider in _loose)
            if (collider.WorldBox.Intersects(box))
                InsertInOrder(_found, collider);
        return _found;
    }

    /// <summary>Fills a list with the colliders that have changed since the last call, in order of registration.</summary>
    public void TakeMoved(List<Collider> moved)
    {
        RefreshStale();
        if (_loose.Count - _moved.Count > MaxResting)
            Rebuild();
        moved.Clear();
        foreach (var collider in _moved)
        {
            collider.HasMoved = false;
            InsertInOrder(moved, collider);
        }
        _moved.Clear();
    }

    static void InsertInOrder(List<Collider> list, Collider collider)
    {
        var index = list.Count;
        while (index > 0 && list[index - 1].Order > collider.Order)
            index--;
        list.Insert(index, collider);
    }

    void RefreshStale()
    {
        // By index: refreshing a collider on a UI rectangle can move others.
        for (var i = 0; i < _stale.Count; i++)
        {
            var collider = _stale[i];
            collider.Refresh();
            collider.IsStale = false;
            if (TakeFromTree(collider))
                _loose.Add(collider);
            if (!collider.HasMoved)
                _moved.Add(collider);
            collider.HasMoved = true;
        }
        _stale.Clear();
    }

    bool TakeFromTree(Collider collider)
    {
        if (collider.TreeIndex < 0)
            return false;
        _inTree[collider.TreeIndex] = null;
        collider.TreeIndex = -1;
        return true;
    }

    void Rebuild()
    {
        _inTree.RemoveAll(static collider => collider is null);
        foreach (var collider in _loose)
            if (BelongsInTree(collider))
                _inTree.Add(collider);
        _loose.RemoveAll(static collider => BelongsInTree(collider));
        _nodes.Clear();
        CollectionsMarshal.SetCount(_sortKeys, _inTree.Count);
        Split(0, _inTree.Count);
        for (var i = 0; i < _inTree.Count; i++)
            _inTree[i]!.TreeIndex = i;
    }

    // Bounds that aren't numbers would hide every other collider of their nodes.
    static bool BelongsInTree(Collider collider) =>
        !collider.HasMoved && float.IsFinite(collider.WorldBox.Size.LengthSquared());

    /// <summary>Adds the node for a range of colliders, and halves the range along the axis of their widest spread.</summary>
    void Split(int start, int count)
    {
        var colliders = CollectionsMarshal.AsSpan(_inTree).Slice(start, count);
        var (bounds, centers) = (Box.Empty, Box.Empty);
        foreach (var collider in colliders)
        {
            bounds = bounds.Union(collider!.WorldBox);
            centers = centers.Union(Box.Around(collider.WorldBox.Center, 0));
        }
        var index = _nodes.Count;
        _nodes.Add(default);
        if (count > LeafSize)
        {
            var axis = LongestAxis(centers.Size);
            var keys = CollectionsMarshal.AsSpan(_sortKeys)[..count];
            for (var i = 0; i < count; i++)
                keys[i] = colliders[i]!.WorldBox.Center[axis];
            keys.Sort(colliders);
            Split(start, count / 2);
            Split(start + count / 2, count - count / 2);
        }
        _nodes[index] = new Node(bounds, start, count, _nodes.Count);
    }

    static int LongestAxis(Vector3 size) =>
        size.X >= size.Y && size.X >= size.Z ? 0
        : size.Y >= size.Z ? 1
        : 2;
}
