using System.Numerics;

namespace Engine;

/// <summary>
/// The parts of an object that clips animate, with their rest poses. A part's rest pose is captured when a clip first
/// binds to it. The rig is shared by all clip players on the object and is copied with it.
/// </summary>
sealed class Rig : Component
{
    [Authored]
    readonly List<string> _paths = [];

    [Authored]
    readonly List<SceneObject> _parts = [];

    [Authored]
    readonly List<RestPose> _rests = [];

    /// <summary>Each part's children at the time of binding, which active-child keys switch between.</summary>
    [Authored]
    readonly List<SceneObject[]> _children = [];

    /// <summary>
    /// Each part's scale (x) and stretch (y). Clips animate them separately, but the object has only one scale.
    /// </summary>
    readonly List<Vector2> _scaleAndStretch = [];

    public int Count => _parts.Count;

    /// <summary>
    /// Returns the index of the part with a name or path, binding it on first use. Negative if there is no such part.
    /// </summary>
    public int Find(string path)
    {
        var known = _paths.IndexOf(path);
        if (known >= 0 || Search(path) is not { } part)
            return known;
        _paths.Add(path);
        _parts.Add(part);
        _children.Add([.. part.Children]);
        _rests.Add(
            new RestPose(
                PositionOf(part),
                part.LocalAngleZ,
                part.LocalScale,
                part.Get<CanvasGroup>()?.Alpha ?? 1,
                part.Children.Select(static child => child.Active).ToArray()
            )
        );
        return _parts.Count - 1;
    }

    SceneObject? Search(string path)
    {
        if (path.Length == 0)
            return Object;
        return Object.Find(path) ?? (path.Contains('/') ? null : FindDescendant(Object, path));
    }

    static SceneObject? FindDescendant(SceneObject node, string name)
    {
        foreach (var child in node.Children)
            if (
                !child.IsMarkedForDestruction && (child.Name == name ? child : FindDescendant(child, name)) is { } found
            )
                return found;
        return null;
    }

    /// <summary>
    /// Returns a channel's current value relative to the rest pose, including position, rotation and alpha changes made
    /// by other code.
    /// </summary>
    public float Read(int index, ClipChannel channel)
    {
        var (part, rest) = (_parts[index], _rests[index]);
        return channel switch
        {
            ClipChannel.X => PositionOf(part).X - rest.Position.X,
            ClipChannel.Y => PositionOf(part).Y - rest.Position.Y,
            ClipChannel.Rotation => part.LocalAngleZ - rest.Rotation,
            ClipChannel.Scale => ScaleAndStretch(index).X,
            ClipChannel.Stretch => ScaleAndStretch(index).Y,
            _ => rest.Alpha == 0 ? 1 : (part.Get<CanvasGroup>()?.Alpha ?? 1) / rest.Alpha,
        };
    }

    public void Write(int index, ClipChannel channel, float value)
    {
        var (part, rest) = (_parts[index], _rests[index]);
        if (part.IsDestroyed)
            return;
        switch (channel)
        {
            case ClipChannel.X:
                SetPosition(part, PositionOf(part) with { X = rest.Position.X + value });
                break;
            case ClipChannel.Y:
                SetPosition(part, PositionOf(part) with { Y = rest.Position.Y + value });
                break;
            case ClipChannel.Rotation:
                part.LocalAngleZ = rest.Rotation + value;
                break;
            case ClipChannel.Scale:
                SetScaleAndStretch(index, ScaleAndStretch(index) with { X = value });
                break;
            case ClipChannel.Stretch:
                SetScaleAndStretch(index, ScaleAndStretch(index) with { Y = value });
                break;
            case ClipChannel.Alpha:
                part.GetOrAdd<CanvasGroup>().Alpha = rest.Alpha * value;
                break;
        }
    }

    /// <summary>Activates the named child of a part and deactivates the others.</summary>
    public void SetActiveChild(int index, string name)
    {
        foreach (var child in _children[index])
            if (child.Exists())
                child.Active = child.Name == name;
    }

    public void ResetActiveChildren(int index)
    {
        for (var i = 0; i < _children[index].Length; i++)
            if (_children[index][i].Exists())
                _children[index][i].Active = _rests[index].ActiveChildren[i];
    }

    /// <summary>Resets the copy to the rest pose, since its clips start from the beginning.</summary>
    protected internal override void OnCopied(Component original)
    {
        for (var i = 0; i < Count; i++)
        {
            SetPosition(_parts[i], _rests[i].Position);
            _parts[i].LocalAngleZ = _rests[i].Rotation;
            _parts[i].LocalScale = _rests[i].Scale;
            if (_parts[i].Get<CanvasGroup>() is { } group)
                group.Alpha = _rests[i].Alpha;
            ResetActiveChildren(i);
        }
    }

    Vector2 ScaleAndStretch(int index) => index < _scaleAndStretch.Count ? _scaleAndStretch[index] : Vector2.One;

    void SetScaleAndStretch(int index, Vector2 value)
    {
        while (_scaleAndStretch.Count <= index)
            _scaleAndStretch.Add(Vector2.One);
        _scaleAndStretch[index] = value;
        _parts[index].LocalScale = _rests[index].Scale * new Vector3(value.X / value.Y, value.X * value.Y, value.X);
    }

    // UI objects are animated by anchored position, so that they follow their anchors if the parent is resized.
    static Vector2 PositionOf(SceneObject part) =>
        part.Rect?.AnchoredPosition ?? new Vector2(part.LocalPosition.X, part.LocalPosition.Y);

    static void SetPosition(SceneObject part, Vector2 position)
    {
        if (part.Rect is { } rect)
            rect.AnchoredPosition = position;
        else
            part.LocalPosition = new Vector3(position, part.LocalPosition.Z);
    }

    readonly record struct RestPose(
        Vector2 Position,
        float Rotation,
        Vector3 Scale,
        float Alpha,
        bool[] ActiveChildren
    );
}

/// <summary>The properties of a part that a clip can animate.</summary>
enum ClipChannel
{
    X,
    Y,
    Rotation,
    Scale,
    Stretch,
    Alpha,
}
