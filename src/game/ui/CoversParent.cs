using System.Numerics;

namespace Zorvane;

/// <summary>Scales a picture, with all that stands in it, just so far that it fills its parent in a window of any shape.</summary>
public sealed class CoversParent : Component
{
    protected override void OnCreated() => Fit();

    protected override void OnLate() => Fit();

    void Fit()
    {
        if (Object is not { Rect: { } own, Parent.Rect: { } around })
            return;
        var scale = new Vector3(MathF.Max(around.Size.X / own.Size.X, around.Size.Y / own.Size.Y));
        if (Object.LocalScale != scale)
            Object.LocalScale = scale;
    }
}
