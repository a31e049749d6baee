using System.Numerics;

namespace Zorvane;

/// <summary>
/// Turns a chain of a character's parts so that its tip reaches this component's object, or points at it if it is too
/// far away. It uses FABRIK (forward and backward reaching inverse kinematics) in the xy plane.
/// </summary>
public sealed class ChainSolver : Component
{
    const int Iterations = 12;
    const float Tolerance = 0.05f;

    /// <summary>The fraction of the way to the solution that a smoothed bone turns each frame.</summary>
    const float Smoothing = 0.1f;

    public Character Character = null!;

    /// <summary>The names of the parts, each the parent of the next.</summary>
    public string[] BoneNames = [];

    /// <summary>The end of the chain, in the last bone's space.</summary>
    public Vector2 Tip;

    /// <summary>
    /// The angle in degrees by which the first bone starts out turned clockwise from the target. It decides which way
    /// the elbow bends.
    /// </summary>
    public float Bend;

    /// <summary>The angle in degrees by which the last bone starts out turned counter-clockwise from the target.</summary>
    public float EndBend;

    /// <summary>If true, the bones are left to the animation.</summary>
    public bool Paused;

    /// <summary>If true, the bones ease from their current pose to the solution.</summary>
    public bool SmoothBetweenAnimation;

    SceneObject[] _bones = [];
    Vector2[] _joints = [];
    float[] _lengths = [];

    /// <summary>The world position of the end of the chain.</summary>
    public Vector3 TipPosition => _bones[^1].PointToWorld(new Vector3(Tip, 0));

    protected override void OnStarted()
    {
        _bones = Array.ConvertAll(
            BoneNames,
            name => Character.Part(name) ?? throw new InvalidOperationException($"{Character} has no part {name}.")
        );
        (_joints, _lengths) = (new Vector2[_bones.Length + 1], new float[_bones.Length]);
    }

    protected override void OnLate()
    {
        if (Paused || _bones.Length == 0)
            return;
        var (root, target) = (_bones[0].Position.AsVector2(), Object.Position.AsVector2());
        SetStartPose(root, AngleOf(target - root));
        for (var i = 0; i < Iterations && Vector2.Distance(_joints[^1], target) > Tolerance; i++)
            Reach(root, target);
        for (var i = 0; i < _bones.Length; i++)
        {
            var angle = AngleOf(_joints[i + 1] - _joints[i]) - AngleOf(RestVector(i));
            var solved = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
            _bones[i].Rotation = SmoothBetweenAnimation
                ? Quaternion.Slerp(_bones[i].Rotation, solved, Smoothing)
                : solved;
        }
    }

    /// <summary>Lays out a bent chain towards the target. Starting afresh each frame keeps the elbow from flipping.</summary>
    void SetStartPose(Vector2 root, float aim)
    {
        _joints[0] = root;
        for (var i = 0; i < _bones.Length; i++)
        {
            var bend =
                i == 0 ? -Bend
                : i == _bones.Length - 1 ? EndBend
                : Bend / 2;
            var (sin, cos) = MathF.SinCos(aim + float.DegreesToRadians(bend));
            _lengths[i] = Vector2.Distance(
                _bones[i].Position.AsVector2(),
                _bones[i].PointToWorld(new Vector3(RestVector(i), 0)).AsVector2()
            );
            _joints[i + 1] = _joints[i] + new Vector2(cos, sin) * _lengths[i];
        }
    }

    /// <summary>One iteration: pulls the chain to the target from its tip, then back to the root.</summary>
    void Reach(Vector2 root, Vector2 target)
    {
        _joints[^1] = target;
        for (var i = _bones.Length - 1; i >= 0; i--)
            _joints[i] = Towards(_joints[i + 1], _joints[i], _lengths[i]);
        _joints[0] = root;
        for (var i = 0; i < _bones.Length; i++)
            _joints[i + 1] = Towards(_joints[i], _joints[i + 1], _lengths[i]);
    }

    /// <summary>Returns the vector from a bone's pivot to its end, in its own space.</summary>
    Vector2 RestVector(int bone) => bone + 1 < _bones.Length ? _bones[bone + 1].LocalPosition.AsVector2() : Tip;

    static Vector2 Towards(Vector2 from, Vector2 to, float length) =>
        from + (from == to ? Vector2.UnitX : Vector2.Normalize(to - from)) * length;

    static float AngleOf(Vector2 direction) => MathF.Atan2(direction.Y, direction.X);
}
