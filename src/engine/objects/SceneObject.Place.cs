using System.Numerics;

namespace Engine;

// Where an object stands. x right, y up, z away from the viewer, left-handed; angles in degrees, about z
// counter-clockwise as seen on the screen. World places are worked out when they are asked for.
public sealed partial class SceneObject
{
    Vector3 _position;
    Quaternion _rotation = Quaternion.Identity;
    Vector3 _scale = Vector3.One;

    // Kept as they were set: angles read back from a rotation could come out as another triple.
    Vector3? _angles;

    Matrix4x4 _toWorld;
    bool _toWorldIsStale = true;

    /// <summary>Moves on whenever a place that somebody has asked for is no longer true.</summary>
    internal int PlaceVersion { get; private set; }

    /// <summary>The interface rectangle that decides this object's place, if it has one.</summary>
    public UiRect? Rect { get; private set; }

    public Vector3 LocalPosition
    {
        get
        {
            Rect?.Refresh();
            return _position;
        }
        set
        {
            if (Rect is null)
                PlaceAt(value);
            else
                Rect.MoveTo(value);
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            _angles = null;
            Moved();
        }
    }

    /// <summary>Turned about z first, then x, then y.</summary>
    public Vector3 LocalAngles
    {
        get => _angles ??= _rotation.ToAngles();
        set
        {
            _rotation = Space.Rotation(value);
            _angles = value;
            Moved();
        }
    }

    /// <summary>The angle about z alone: how far it is turned on the screen.</summary>
    public float Turn
    {
        get => LocalAngles.Z;
        set => LocalAngles = LocalAngles with { Z = value };
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            _scale = value;
            Moved();
        }
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Space.Into(Parent.ToWorld, value) ?? LocalPosition;
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _rotation : Parent.Rotation * _rotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The scales of all above it multiplied; exact as long as nothing stretched is turned.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? _scale : Parent.WorldScale * _scale;
        set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(
                above.X == 0 ? _scale.X : value.X / above.X,
                above.Y == 0 ? _scale.Y : value.Y / above.Y,
                above.Z == 0 ? _scale.Z : value.Z / above.Z
            );
        }
    }

    /// <summary>From this object's own space to the world's.</summary>
    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            if (!_toWorldIsStale)
                return ref _toWorld;
            Rect?.Refresh();
            _toWorld = Space.Place(_position, _rotation, _scale);
            if (Parent is not null)
                _toWorld *= Parent.ToWorld;
            _toWorldIsStale = false;
            return ref _toWorld;
        }
    }

    public Vector3 PointToWorld(Vector3 point) => Vector3.Transform(point, ToWorld);

    public Vector3 PointFromWorld(Vector3 point) => Space.Into(ToWorld, point) ?? default;

    internal void PlaceAt(Vector3 position)
    {
        _position = position;
        Moved();
    }

    internal void Moved()
    {
        if (_toWorldIsStale)
            return;
        _toWorldIsStale = true;
        PlaceVersion++;
        foreach (var child in _children)
            child.Moved();
    }

    /// <summary>Stands to its parent as another object does to its own.</summary>
    internal void TakePlace(SceneObject other)
    {
        (_position, _rotation, _scale, _angles) = (other._position, other._rotation, other._scale, other._angles);
        Moved();
    }

    void ParentChanged()
    {
        Rect?.ParentResized();
        Moved();
    }

    void Added(Component component)
    {
        if (component is not UiRect rect)
            return;
        Rect = rect;
        Moved();
        foreach (var child in _children)
            child.Rect?.ParentResized();
    }
}
