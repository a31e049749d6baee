namespace Zorvane;

/// <summary>The canvas order of each kind of view. Higher orders are drawn on top.</summary>
public static class ViewLayers
{
    public const int Backdrop = -10;
    public const int Screen = 0;
    public const int TopBar = 10;
    public const int Help = 15;
    public const int Popup = 20;
    public const int Notification = 30;
    public const int Monetisation = 40;
    public const int WebPage = 45;
    public const int Gate = 50;
    public const int Transition = 100;

    /// <summary>The order of the camera that renders the robot guide, over all views.</summary>
    public const int GuideCamera = 500;

    /// <summary>The order of the camera that renders an advert, over the guide.</summary>
    public const int AdvertCamera = 600;

    /// <summary>The order of the camera that renders the scene-change cover, after all other cameras.</summary>
    public const int CoverCamera = 1000;
}
