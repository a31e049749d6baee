namespace Tarnwick;

/// <summary>The app store that a build is for.</summary>
public enum TW_BuildPlatforms
{
    iOS = 0,
    GooglePlay = 1,
    Amazon = 2,
    Samsung = 3,
    Mac = 4,
    Windows = 5,
    Linux = 6,
}
