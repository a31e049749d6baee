namespace Zorvane.LevelEditor;

/// <summary>A panel that waits beyond the left edge of its parent, and slides in when it is opened.</summary>
public sealed class SlideOutMenu : Component
{
    public bool IsOpen { get; private set; }

    public void Toggle()
    {
        var rect = Object.Rect!;
        IsOpen = !IsOpen;
        World.Tweens.Stop(rect);
        rect.MoveTo(rect.AnchoredPosition with { X = rect.Size.X / (IsOpen ? 2 : -2) }, new Motion(0.15f));
    }

    public void Close()
    {
        if (IsOpen)
            Toggle();
    }
}
