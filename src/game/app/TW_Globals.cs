namespace Tarnwick;

public static class TW_Globals
{
    public const string PRODUCT_NAME = "Zorvane";
    public const string BUNDLE_ID = "com.tarnwick.zorvane";
    public const string APP_ID = "QN-TVE";
    public const string PHOTO_ALBUM_NAME = "QN-TVE";
    public const int DEFAULT_LAYER = 0;
    public const int IGNORE_RAYCAST_LAYER = 2;
    public const int NUM_PROFILES = 3;
    public const int SORTING_LAYER_DEFAULT = 0;
    public const int SORTING_LAYER_UI = 1;
    public const int SORTING_LAYER_POPUP = 2;
    public const int LOCALE_ID_EN = 0;

    /// <summary>
    /// The store platform, which decides what many menus show. It comes from the <see cref="Device"/> record, so that
    /// the command line and tests can override it.
    /// </summary>
    public static TW_BuildPlatforms PLATFORM_ID => (TW_BuildPlatforms)World.Current.Device.Store;
}
