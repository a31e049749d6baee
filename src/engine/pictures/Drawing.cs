/*
 * Keeps the drawables, cameras and virtual cameras that are switched on, and turns them into one
 * reused draw list. Paint brings the tree data up to date, then goes through the cameras by order;
 * for each it opens a pass, sorts what that camera sees and lets each drawable add its calls
 * through the shared painter. The tree must be refreshed before sorting, because the sort reads
 * the canvas and tree place that RefreshTree writes into the drawables. The list that Paint
 * returns holds only until the next Paint, which clears it.
 */
using System.Numerics;

namespace Engine;

/// <summary>What of a world can be seen, and how it becomes a picture.</summary>
public sealed class Drawing
{
    readonly World _world;
    readonly List<Drawable> _drawables = [];
    readonly List<Camera> _cameras = [];
    readonly List<VirtualCamera> _virtualCameras = [];
    readonly DrawList _list = new();
    readonly Painter _painter;
    /// <summary>
    /// Scratch space for Sort, overwritten for each camera; entries past the current count are left
    /// over from earlier ones.
    /// </summary>
    DrawOrder[] _shown = new DrawOrder[256];
    int _treeVersion = -1;
    int _treePlace;

    internal Drawing(World world)
    {
        _world = world;
        _painter = new Painter(_list);
    }

    /// <summary>Counts the cameras' pictures.</summary>
    internal int PictureNumber { get; private set; }

    /// <summary>Values that every shader can read.</summary>
    public ShaderValues Values { get; } = new();

    /// <summary>Cameras that are on, in the order in which they draw.</summary>
    public IReadOnlyList<Camera> Cameras
    {
        get
        {
            SortCameras();
            return _cameras;
        }
    }

    internal void Switch(Drawable drawable, bool on)
    {
        if (on)
        {
            _drawables.Add(drawable);
            // A drawable that has just come on may have no tree place, canvas, group or mask yet,
            // so the next refresh must not be skipped. Removal needs none: gaps in the numbering
            // don't change the order.
            _treeVersion = -1;
        }
        else
            _drawables.Remove(drawable);
    }

    internal void Switch(VirtualCamera camera, bool on)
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
            // The list is in the order of switching on, so >= lets the later of two equals win.
            foreach (var camera in _virtualCameras)
                if (top is null || camera.Priority >= top.Priority)
                    top = camera;
            return top;
        }
    }

    internal void Switch(Camera camera, bool on)
    {
        if (on)
            _cameras.Add(camera);
        else
            _cameras.Remove(camera);
    }

    /// <summary>What all cameras see now.</summary>
    public DrawList Paint()
    {
        _list.Clear();
        RefreshTree();
        SortCameras();
        foreach (var camera in _cameras)
            Paint(camera);
        return _list;
    }

    // Stable and without garbage; there are never more than a handful.
    void SortCameras()
    {
        for (var i = 1; i < _cameras.Count; i++)
        for (var j = i; j > 0 && _cameras[j].Order < _cameras[j - 1].Order; j--)
            (_cameras[j], _cameras[j - 1]) = (_cameras[j - 1], _cameras[j]);
    }

    void Paint(Camera camera)
    {
        _list.Passes.Add(
            new DrawPass
            {
                Camera = camera,
                ViewProjection = camera.ViewProjection,
                FirstCall = _list.Calls.Count,
            }
        );
        _painter.Camera = camera;
        PictureNumber++;
        // This walks the sorted copy, not _drawables, so drawables may be switched on or off while
        // they draw.
        foreach (var shown in Sort(camera))
        {
            _painter.Clip = shown.Drawable.Mask?.ClipFor(camera);
            try
            {
                shown.Drawable.Draw(_painter);
            }
            catch (Exception failure)
            {
                // One failing drawable is logged and disabled, and the others still draw. Calls it
                // added before failing stay in the list.
                _world.Log.Error(shown.Drawable.ToString(), failure);
                shown.Drawable.Enabled = false;
            }
        }
        _painter.Clip = null;
        camera.Painted.Raise(_painter);
        // DrawPass is a struct, so the count is set on a copy that has to be stored back. It
        // includes what the Painted handlers added.
        var pass = _list.Passes[^1];
        pass.CallCount = _list.Calls.Count - pass.FirstCall;
        _list.Passes[^1] = pass;
    }

    Span<DrawOrder> Sort(Camera camera)
    {
        if (_shown.Length < _drawables.Count)
            _shown = new DrawOrder[_drawables.Count * 2];
        var eye = new Eye(camera);
        var count = 0;
        foreach (var drawable in _drawables)
            if (eye.Sees(drawable))
                _shown[count++] = eye.OrderOf(drawable);
        var shown = _shown.AsSpan(0, count);
        // This sort isn't stable; equal order and depth are settled by tree place.
        shown.Sort();
        return shown;
    }

    /// <summary>Gives everything its place in the tree, its canvas, group and mask.</summary>
    internal void RefreshTree()
    {
        if (_treeVersion == _world.TreeVersion)
            return;
        _treeVersion = _world.TreeVersion;
        _treePlace = 0;
        foreach (var root in _world.Roots)
            RefreshTree(root, null, null, null);
    }

    void RefreshTree(SceneObject at, Canvas? canvas, CanvasGroup? group, Mask? mask)
    {
        // A mask applies to the children only, not to drawables on its own object, whereas a
        // canvas or group covers both.
        var inner = mask;
        foreach (var component in at.ComponentList)
        {
            switch (component)
            {
                case Canvas own:
                    canvas = own;
                    break;
                case CanvasGroup own:
                    own.Outer = group;
                    group = own;
                    break;
                case Mask own:
                    own.Outer = mask;
                    inner = own;
                    break;
            }
        }
        // A second round, since a canvas or group may come after the drawable in the component
        // list.
        foreach (var component in at.ComponentList)
        {
            if (component is not Drawable drawable)
                continue;
            drawable.TreePlace = _treePlace++;
            drawable.Canvas = canvas;
            drawable.Group = group;
            drawable.Mask = mask;
        }
        // Children are numbered after their parent, so at equal order and depth they lie on top of
        // it.
        foreach (var child in at.ChildList)
            RefreshTree(child, canvas, group, inner);
    }
}
