namespace Zorvane;

public enum PromotionalToolPlatform
{
    iOS = 0,
    Google = 1,
    Amazon = 2,
}

/// <summary>The settings and events of the "more games" page. There is no such page yet, so it never shows.</summary>
public sealed class CrossPromotionalToolManager
{
    public static CrossPromotionalToolManager Instance => World.Current.Singleton<CrossPromotionalToolManager>();

    public Signal PromoToolOpened { get; } = new();
    public Signal PromoToolClosed { get; } = new();
    public Signal ParentsGateCompleted { get; } = new();
    public Signal ParentsGateFailed { get; } = new();

    public PromotionalToolPlatform Platform { get; private set; }
    public string MoreAppsText { get; private set; } = "";
    public string ParentsGateText { get; private set; } = "";

    public void Setup(PromotionalToolPlatform platform, string moreAppsText, string parentsGateText) =>
        (Platform, MoreAppsText, ParentsGateText) = (platform, moreAppsText, parentsGateText);

    public bool Showing() => false;
}
