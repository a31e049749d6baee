using System.Numerics;

namespace Zorvane;

/// <summary>
/// Insets its rectangle on the left and right to the display's safe area, clear of notches and round corners.
/// </summary>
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
