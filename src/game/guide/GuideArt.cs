namespace Zorvane;

/// <summary>The bundle with Zivvet and the helping hand. It stays open, because most scenes use it.</summary>
sealed class GuideArt
{
    readonly PermanentBundle _bundle = new("guide");

    public static PermanentBundle Bundle => World.Current.Singleton<GuideArt>()._bundle;
}
