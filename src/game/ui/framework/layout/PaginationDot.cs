namespace Zorvane;

/// <summary>
/// One dot of a page indicator. It shows its child "DotOn" for the current page and "DotOff" otherwise.
/// </summary>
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
