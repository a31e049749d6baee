namespace Zorvane;

/// <summary>Says of one page whether it is the one that shows, by its children "DotOn" and "DotOff".</summary>
public sealed class PaginationDot : Component
{
    public void On() => Show(true);

    public void Off() => Show(false);

    void Show(bool on)
    {
        Object.Require("DotOn").Active = on;
        Object.Require("DotOff").Active = !on;
    }
}
