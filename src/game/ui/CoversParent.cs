using System.Numerics;

namespace Zorvane;

/// <summary>Scales its object uniformly to the smallest size at which it covers its parent's rectangle.</summary>
public sealed class CoversParent : Component
{
    protected override void OnCreated() => Fit();

    protected override void OnLate() => Fit();

    void Fit()
    {
        if (Object is not { Rect: { } own, Parent.Rect: { } parent })
            return;
        var scale = new Vector3(MathF.Max(parent.Size.X / own.Size.X, parent.Size.Y / own.Size.Y));
        if (Object.LocalScale != scale)
            Object.LocalScale = scale;
    }
}
