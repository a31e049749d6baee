using System.Numerics;

namespace Zorvane;

/// <summary>Keeps its rectangle clear of a notch or round corner at the screen's left and right.</summary>
public sealed class CanvasSafeArea : Component
{
    protected override void OnCreated()
    {
        World.Display.Resized.Add(Apply);
        Apply();
    }

    void Apply()
    {
        if (Object.Rect is not { } rect)
            return;
        var safe = World.Display.SafeArea;
        var width = World.Display.Size.X;
        rect.AnchorMin = new Vector2(safe.X / width, 0);
        rect.AnchorMax = new Vector2((safe.X + safe.Width) / width, 1);
    }
}
