namespace Engine;

/// <summary>Tracks a world's cameras and drawables, and builds the draw list for each rendered frame.</summary>
public sealed class RenderSystem
{
    readonly World _world;
    readonly List<Drawable> _drawables = [];
    readonly List<Camera> _cameras = [];
    readonly List<VirtualCamera> _virtualCameras = [];
    readonly DrawList _list = new();
    readonly DrawContext _context;
    DrawOrder[] _visible = new DrawOrder[256];
    int _treeVersion = -1;
    int _nextTreeIndex;

    internal RenderSystem(World world)
    {
        _world = world;
        _context = new DrawContext(_list);
    }

    /// <summary>Incremented for each camera pass, so that per-pass caches can tell when they are stale.</summary>
    internal int PassNumber { get; private set; }

    /// <summary>Shader values that every shader can read, in addition to those of its material.</summary>
    public ShaderValues Globals { get; } = new();

    /// <summary>True if the window rasterizes on the processor, where triangles and samples are costly.</summary>
    public bool IsSoftware { get; set; }

    /// <summary>The enabled cameras, in render order.</summary>
    public IReadOnlyList<Camera> Cameras
    {
        get
        {
            SortCameras();
            return _cameras;
        }
    }

    internal void SetRegistered(Drawable drawable, bool on)
    {
        if (on)
        {
            _drawables.Add(drawable);
            _treeVersion = -1;
        }
        else
            _drawables.Remove(drawable);
    }

    internal void SetRegistered(VirtualCamera camera, bool on)
    {
        if (on)
            _virtualCameras.Add(camera);
        else
            _virtualCameras.Remove(camera);
    }

    internal VirtualCamera? TopVirtualCamera
    {
        get
        {
            VirtualCamera? top = null;
            foreach (var camera in _virtualCameras)
                if (top is null || camera.Priority >= top.Priority)
                    top = camera;
            return top;
        }
    }

    internal void SetRegistered(Camera camera, bool on)
    {
        if (on)
            _cameras.Add(camera);
        else
            _cameras.Remove(camera);
    }

    /// <summary>Sorts and batches what each camera sees. The returned list is valid until the next call.</summary>
    public DrawList BuildDrawList()
    {
        _list.Clear();
        RefreshTree();
        SortCameras();
        foreach (var camera in _cameras)
            AddPass(camera);
        return _list;
    }

    /// <summary>
    /// Renders the current state and reads it back from the window, or from a camera's render texture. Returns null in
    /// a world without a window. It renders anew because a slow machine skips frames.
    /// </summary>
    public Texture? Capture(RenderTexture? source = null)
    {
        _world.RenderBackend?.Draw(_world, BuildDrawList());
        return _world.RenderBackend?.Capture(source);
    }

    // Insertion sort: it is stable and doesn't allocate, and there are only a few cameras.
    void SortCameras()
    {
        for (var i = 1; i < _cameras.Count; i++)
        for (var j = i; j > 0 && _cameras[j].Order < _cameras[j - 1].Order; j--)
            (_cameras[j], _cameras[j - 1]) = (_cameras[j - 1], _cameras[j]);
    }

    void AddPass(Camera camera)
    {
        _list.Passes.Add(
            new DrawPass
            {
                Camera = camera,
                ViewProjection = camera.ViewProjection,
                FirstCall = _list.Calls.Count,
            }
        );
        _context.Camera = camera;
        _context.Frustum = new Frustum(camera);
        PassNumber++;
        foreach (var entry in Sort(camera))
        {
            _context.ClipRegion = entry.Drawable.Mask?.ClipRegionFor(camera);
            try
            {
                entry.Drawable.Draw(_context);
            }
            catch (Exception exception)
            {
                _world.Log.Error(entry.Drawable.ToString(), exception);
                entry.Drawable.Enabled = false;
            }
        }
        _context.ClipRegion = null;
        camera.Drawn.Raise(_context);
        var pass = _list.Passes[^1];
        pass.CallCount = _list.Calls.Count - pass.FirstCall;
        _list.Passes[^1] = pass;
    }

    Span<DrawOrder> Sort(Camera camera)
    {
        if (_visible.Length < _drawables.Count)
            _visible = new DrawOrder[_drawables.Count * 2];
        var sorter = new CameraSorter(camera);
        var count = 0;
        foreach (var drawable in _drawables)
            if (sorter.Sees(drawable))
                _visible[count++] = sorter.OrderOf(drawable);
        var visible = _visible.AsSpan(0, count);
        visible.Sort();
        return visible;
    }

    /// <summary>Updates each drawable's hierarchy index, canvas, group and mask if the hierarchy has changed.</summary>
    internal void RefreshTree()
    {
        if (_treeVersion == _world.TreeVersion)
            return;
        _treeVersion = _world.TreeVersion;
        _nextTreeIndex = 0;
        foreach (var root in _world.Roots)
            RefreshTree(root, null, null, null);
    }

    void RefreshTree(SceneObject node, Canvas? canvas, CanvasGroup? group, Mask? mask)
    {
        var childMask = mask;
        foreach (var component in node.ComponentList)
        {
            switch (component)
            {
                case Canvas ownCanvas:
                    canvas = ownCanvas;
                    break;
                case CanvasGroup ownGroup:
                    ownGroup.Outer = group;
                    group = ownGroup;
                    break;
                case Mask ownMask:
                    ownMask.Outer = mask;
                    childMask = ownMask;
                    break;
            }
        }
        foreach (var component in node.ComponentList)
        {
            if (component is not Drawable drawable)
                continue;
            drawable.TreeIndex = _nextTreeIndex++;
            drawable.Canvas = canvas;
            drawable.Group = group;
            drawable.Mask = mask;
        }
        foreach (var child in node.ChildList)
            RefreshTree(child, canvas, group, childMask);
    }
}
