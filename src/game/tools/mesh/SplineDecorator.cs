using System.Numerics;

namespace MeshTools;

/// <summary>Places copies of a template along a spline, as its own children.</summary>
public sealed class SplineDecorator : Component
{
    const int Steps = 10_000;

    public BezierSpline spline = null!;
    public SceneObject template = null!;

    /// <summary>The minimum distance from one copy to the next, in world units.</summary>
    public int frequency;

    /// <summary>If true, each copy's x axis points along the spline.</summary>
    public bool lookForward;

    public IReadOnlyList<SceneObject> items => Object.Children;

    /// <summary>Replaces all children by new copies.</summary>
    public void AddItems()
    {
        while (Object.Children is [.., var child])
            child.Destroy(immediately: true);
        Vector3? last = null;
        for (var step = 0; step <= Steps; step++)
        {
            var t = (float)step / Steps;
            var position = spline.GetPoint(t);
            if (last is { } previous && Vector3.Distance(position, previous) <= frequency)
                continue;
            var item = template.Copy(Object);
            item.Position = position;
            if (lookForward)
            {
                var direction = spline.GetDirection(t);
                item.Angles += new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)));
            }
            item.Active = true;
            last = position;
        }
    }
}
