using System.Numerics;

namespace Engine;

/// <summary>
/// The parts below an object that clips move, and how each rests: as it stood when a clip first moved it. All that play
/// clips on the object share it, and copies take it along.
/// </summary>
sealed class Rig : Component
{
    [Authored]
    readonly List<string> _paths = [];

    [Authored]
    readonly List<SceneObject> _parts = [];

    [Authored]
    readonly List<Rest> _rests = [];

    /// <summary>Those children of each part that one of can be shown.</summary>
    [Authored]
    readonly List<SceneObject[]> _children = [];

    /// <summary>Scale and stretch of each part: clips set them apart, but an object has them in one.</summary>
    readonly List<Vector2> _shapes = [];

    public int Count => _parts.Count;

    /// <summary>The number of a part, or below 0 when there is none of that name.</summary>
    public int Find(string path)
    {
        var known = _paths.IndexOf(path);
        if (known >= 0 || Search(path) is not { } part)
            return known;
        _paths.Add(path);
        _parts.Add(part);
        _children.Add([.. part.Children]);
        _rests.Add(
            new Rest(
                Place(part),
                part.Turn,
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
        return Object.Find(path) ?? (path.Contains('/') ? null : SearchBelow(Object, path));
    }

    static SceneObject? SearchBelow(SceneObject at, string name)
    {
        foreach (var child in at.Children)
            if (!child.IsDoomed && (child.Name == name ? child : SearchBelow(child, name)) is { } found)
                return found;
        return null;
    }

    /// <summary>How far a channel stands from its rest now, whoever has moved it.</summary>
    public float Read(int number, Channel channel)
    {
        var (part, rest) = (_parts[number], _rests[number]);
        return channel switch
        {
            Channel.X => Place(part).X - rest.Place.X,
            Channel.Y => Place(part).Y - rest.Place.Y,
            Channel.Turn => part.Turn - rest.Turn,
            Channel.Scale => Shape(number).X,
            Channel.Stretch => Shape(number).Y,
            _ => rest.Alpha == 0 ? 1 : (part.Get<CanvasGroup>()?.Alpha ?? 1) / rest.Alpha,
        };
    }

    public void Write(int number, Channel channel, float value)
    {
        var (part, rest) = (_parts[number], _rests[number]);
        if (part.IsDestroyed)
            return;
        switch (channel)
        {
            case Channel.X:
                SetPlace(part, Place(part) with { X = rest.Place.X + value });
                break;
            case Channel.Y:
                SetPlace(part, Place(part) with { Y = rest.Place.Y + value });
                break;
            case Channel.Turn:
                part.Turn = rest.Turn + value;
                break;
            case Channel.Scale:
                SetShape(number, Shape(number) with { X = value });
                break;
            case Channel.Stretch:
                SetShape(number, Shape(number) with { Y = value });
                break;
            case Channel.Alpha:
                part.GetOrAdd<CanvasGroup>().Alpha = rest.Alpha * value;
                break;
        }
    }

    /// <summary>Shows one of a part's children and hides the others.</summary>
    public void Show(int number, string name)
    {
        foreach (var child in _children[number])
            if (child.Exists())
                child.Active = child.Name == name;
    }

    public void ShowAtRest(int number)
    {
        for (var i = 0; i < _children[number].Length; i++)
            if (_children[number][i].Exists())
                _children[number][i].Active = _rests[number].Shown[i];
    }

    /// <summary>A copy of something in motion starts from rest, as its own clips do.</summary>
    protected internal override void OnCopied(Component original)
    {
        for (var i = 0; i < Count; i++)
        {
            SetPlace(_parts[i], _rests[i].Place);
            _parts[i].Turn = _rests[i].Turn;
            _parts[i].LocalScale = _rests[i].Scale;
            if (_parts[i].Get<CanvasGroup>() is { } group)
                group.Alpha = _rests[i].Alpha;
            ShowAtRest(i);
        }
    }

    Vector2 Shape(int number) => number < _shapes.Count ? _shapes[number] : Vector2.One;

    void SetShape(int number, Vector2 shape)
    {
        while (_shapes.Count <= number)
            _shapes.Add(Vector2.One);
        _shapes[number] = shape;
        _parts[number].LocalScale = _rests[number].Scale * new Vector3(shape.X / shape.Y, shape.X * shape.Y, shape.X);
    }

    // An interface element keeps to its anchors, whatever size its parent gets meanwhile.
    static Vector2 Place(SceneObject part) =>
        part.Rect?.AnchoredPosition ?? new Vector2(part.LocalPosition.X, part.LocalPosition.Y);

    static void SetPlace(SceneObject part, Vector2 place)
    {
        if (part.Rect is { } rect)
            rect.AnchoredPosition = place;
        else
            part.LocalPosition = new Vector3(place, part.LocalPosition.Z);
    }

    readonly record struct Rest(Vector2 Place, float Turn, Vector3 Scale, float Alpha, bool[] Shown);
}

/// <summary>What a clip can move on a part.</summary>
enum Channel
{
    X,
    Y,
    Turn,
    Scale,
    Stretch,
    Alpha,
}
