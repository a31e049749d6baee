using Engine;

namespace Desktop;

/// <summary>What the graphics card holds for a thing of the engine.</summary>
interface ICopy
{
    void Free();
}

/// <summary>The graphics card's copies of the engine's things, freed when their owners are released or forgotten.</summary>
sealed class Copies<TOwner, TCopy> : IDisposable
    where TOwner : EngineObject
    where TCopy : class, ICopy
{
    /// <summary>Looked at in a frame: enough to keep up, few enough to cost nothing.</summary>
    const int LooksAFrame = 8;

    readonly List<(WeakReference<TOwner> Owner, TCopy Copy)> _all = [];
    int _next;

    public TCopy Add(TOwner owner, TCopy copy)
    {
        _all.Add((new WeakReference<TOwner>(owner), copy));
        return copy;
    }

    public void Sweep()
    {
        for (var i = 0; i < LooksAFrame && _all.Count > 0; i++)
        {
            _next = (_next + 1) % _all.Count;
            var (reference, copy) = _all[_next];
            if (reference.TryGetTarget(out var owner) && owner.Exists())
                continue;
            copy.Free();
            _all[_next] = _all[^1];
            _all.RemoveAt(_all.Count - 1);
        }
    }

    public void Dispose()
    {
        foreach (var (_, copy) in _all)
            copy.Free();
        _all.Clear();
    }
}
