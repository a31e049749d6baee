using System.Numerics;

namespace Engine;

// The object's transform. x right, y up, z away from the viewer, left-handed; angles in degrees, about z
// counter-clockwise as seen on the screen. World transforms are computed on demand.
public sealed partial class SceneObject
{
    Vector3 _position;
    Quaternion _rotation = Quaternion.Identity;
    Vector3 _scale = Vector3.One;

    // The angles as they were set: converting the rotation back could give a different, equivalent triple.
    Vector3? _angles;

    Matrix4x4 _toWorld;
    bool _toWorldIsStale = true;

    /// <summary>Incremented whenever the cached world matrix becomes stale.</summary>
    internal int TransformVersion { get; private set; }

    /// <summary>True once a collider has been active on this object, so that moves must be reported to it.</summary>
    internal bool HasColliders { get; set; }

    /// <summary>The UI rectangle that determines this object's position, or null.</summary>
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
                StoreLocalPosition(value);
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
            InvalidateTransform();
        }
    }

    /// <summary>The local rotation as Euler angles in degrees, applied about z first, then x, then y.</summary>
    public Vector3 LocalAngles
    {
        get => _angles ??= _rotation.ToAngles();
        set
        {
            _rotation = Space.Rotation(value);
            _angles = value;
            InvalidateTransform();
        }
    }

    /// <summary>The local rotation about z in degrees, counter-clockwise on the screen.</summary>
    public float LocalAngleZ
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
            InvalidateTransform();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set =>
            LocalPosition = Parent is null
                ? value
                : Space.InverseTransformPoint(Parent.LocalToWorld, value) ?? LocalPosition;
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _rotation : Parent.Rotation * _rotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The world rotation as Euler angles in degrees, each from -180 to 180.</summary>
    public Vector3 Angles
    {
        get => Rotation.ToAngles();
        set => Rotation = Space.Rotation(value);
    }

    /// <summary>The object's z axis in world space.</summary>
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>The object's x axis in world space.</summary>
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>The object's y axis in world space.</summary>
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>
    /// The local scale multiplied by those of all ancestors. Approximate if a rotated object has an unevenly scaled
    /// ancestor.
    /// </summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? _scale : Parent.WorldScale * _scale;
        set
        {
            var parentScale = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(
                parentScale.X == 0 ? _scale.X : value.X / parentScale.X,
                parentScale.Y == 0 ? _scale.Y : value.Y / parentScale.Y,
                parentScale.Z == 0 ? _scale.Z : value.Z / parentScale.Z
            );
        }
    }

    /// <summary>The matrix that transforms this object's local space to world space.</summary>
    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (!_toWorldIsStale)
                return ref _toWorld;
            Rect?.Refresh();
            _toWorld = Space.ComposeMatrix(_position, _rotation, _scale);
            if (Parent is not null)
                _toWorld *= Parent.LocalToWorld;
            _toWorldIsStale = false;
            return ref _toWorld;
        }
    }

    public Vector3 PointToWorld(Vector3 point) => Vector3.Transform(point, LocalToWorld);

    public Vector3 PointFromWorld(Vector3 point) => Space.InverseTransformPoint(LocalToWorld, point) ?? default;

    internal void StoreLocalPosition(Vector3 position)
    {
        _position = position;
        InvalidateTransform();
    }

    internal void InvalidateTransform()
    {
        if (_toWorldIsStale)
            return;
        _toWorldIsStale = true;
        TransformVersion++;
        if (HasColliders)
            foreach (var component in _components)
                (component as Collider)?.InvalidateShape();
        foreach (var child in _children)
            child.InvalidateTransform();
    }

    /// <summary>Copies another object's local position, rotation and scale.</summary>
    internal void CopyTransformFrom(SceneObject other)
    {
        (_position, _rotation, _scale, _angles) = (other._position, other._rotation, other._scale, other._angles);
        InvalidateTransform();
    }

    void ParentChanged()
    {
        Rect?.ParentResized();
        InvalidateTransform();
    }

    void OnComponentAdded(Component component)
    {
        if (component is not UiRect rect)
            return;
        Rect = rect;
        InvalidateTransform();
        foreach (var child in _children)
            child.Rect?.ParentResized();
    }
}
