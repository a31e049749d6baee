namespace Zorvane;

/// <summary>The first screen.</summary>
public sealed class SplashScreenView : AbstractView
{
    /// <summary>Where to go after it, when a link from outside says so.</summary>
    public string OverrideTargetScene = "";
}
