namespace Zorvane;

/// <summary>One page of the <see cref="AppInfoPopup"/>, on the object of its dot. All texts are text keys.</summary>
public sealed class AppInfoData : Component
{
    public string Title = "";
    public string Description = "";

    /// <summary>True if the page shows the description instead of the quote and the two bullet lines.</summary>
    public bool DescriptionOnly;
    public string BulletPointLine1 = "";
    public string BulletPointLine2 = "";
    public string Quote = "";

    /// <summary>The picture that selects this page, if it has one.</summary>
    public LattixUGUIButton? ImageButton;

    /// <summary>The picture that grows while this page is shown.</summary>
    public SceneObject? ImageButtonSprite;
    public LattixUGUIButton PaginationButtton = null!;
}
