/*
 * Supplies the frame rate that BaseAppController applies: 60 on RenderingPlatform.High, otherwise
 * 30.
 */
namespace Tarnwick;

public static class AppConfig
{
    public const int TARGET_HIGH_FRAMERATE = 60;
    public const int TARGET_LOW_FRAMERATE = 30;
}
