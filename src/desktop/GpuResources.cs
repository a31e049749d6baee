using Engine;
using Silk.NET.OpenGL;

namespace Desktop;

/// <summary>Memory on the graphics card that belongs to an engine object, such as an uploaded texture.</summary>
interface IGpuResource
{
    void Free(GL gl);
}

/// <summary>Tracks GPU resources, and frees each one after its owner has been released or garbage-collected.</summary>
sealed class GpuResources<TOwner, TResource>(GL gl) : IDisposable
    where TOwner : EngineObject
    where TResource : class, IGpuResource
{
    /// <summary>The number of owners that each sweep checks: enough to keep up, at negligible cost per frame.</summary>
    const int ChecksPerSweep = 8;

    readonly List<(WeakReference<TOwner> Owner, TResource Resource)> _all = [];
    int _next;

    public int Count => _all.Count;

    public TResource Add(TOwner owner, TResource resource)
    {
        _all.Add((new WeakReference<TOwner>(owner), resource));
        return resource;
    }

    public void Sweep()
    {
        for (var i = 0; i < ChecksPerSweep && _all.Count > 0; i++)
        {
            _next = (_next + 1) % _all.Count;
            var (reference, resource) = _all[_next];
            if (reference.TryGetTarget(out var owner) && owner.Exists())
                continue;
            resource.Free(gl);
            _all[_next] = _all[^1];
            _all.RemoveAt(_all.Count - 1);
        }
    }

    public void Dispose()
    {
        foreach (var (_, resource) in _all)
            resource.Free(gl);
        _all.Clear();
    }
}
