namespace Zorvane;

/// <summary>What lies on top of what: the order of the canvas of each kind of view.</summary>
public static class ViewLayers
{
    public const int Screen = 0;
    public const int TopBar = 10;
    public const int Popup = 20;
    public const int Help = 30;
    public const int Transition = 100;

    /// <summary>The order of the camera that draws the cover of scene changes, after all others.</summary>
    public const int CoverCamera = 1000;
}
