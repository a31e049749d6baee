/*
 * Builds the popup that explains the game in pages, with a row of pictures and a row of dots that
 * both stand for the same pages. Template creates the view first, so that the shared text boxes
 * can be bound to its fields, and then AddPage appends one picture, one dot and one AppInfoData
 * for each entry of Pages. The order of Pages is therefore the order on screen and in the view's
 * lists.
 */
namespace Zorvane;

partial class AppInfoPopup
{
    /// <summary>
    /// Six pictures take 6 * 76 = 456 of the panel's width of 580. A seventh would still fit with
    /// 532, but an eighth would need 608.
    /// </summary>
    const float PicturePitch = 76;
    const float DotPitch = 38;

    internal static SceneObject Template()
    {
        var view = new AppInfoPopup();
        var quote = PopupTemplate.Title("QuoteBox", UiRect.Box(0, 14, 470, 34)).Bind(out view._quoteText);
        (view._quoteText.Color, view._quoteText.Size) = (Color.Hex("#5737B8"), 21);
        // The description's box covers the same area as the quote and the bullet lines, so a page
        // can show only one of the two; DescriptionOnly tells which.
        var panel = PopupTemplate.Panel(
            "Panel",
            580,
            316,
            MenuParts.PanelHeader("", 340).Bind(out view._header),
            quote,
            PopupTemplate.Message("DescriptionText", UiRect.Box(0, -38, 460, 136)).Bind(out view._descriptionText),
            new SceneObject("TextItems")
            {
                UiRect.Fill(),
                new CanvasGroup(),
                BulletPoint("BulletPointText1", -31, out view._bulletPointText1),
                BulletPoint("BulletPointText2", -81, out view._bulletPointText2),
            }.Bind(out view._bulletPointCanvasGroup),
            MenuParts.Sprigs(),
            Widgets.Button("LeftArrow", UiRect.Box(-286, -20, 54, 54), "back", color: "sky"),
            Widgets.Button("RightArrow", UiRect.Box(286, -20, 54, 54), "next", color: "sky"),
            MenuParts.CloseButton()
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -6);
        var pages = Pages();
        // Subtracting half of the last index centres the rows: six pages get the places -2.5 to
        // 2.5, so the pictures lie at x -190 to 190 and the dots at -95 to 95. The float divisor
        // matters, since 5 / 2 in integers would shift both rows by half a place.
        foreach (var (index, (picture, page)) in pages.Index())
            view.AddPage(panel, page, picture, index - (pages.Length - 1) / 2f);
        return PopupTemplate.Create(view, panel, backdropIsButton: true);
    }

    static (string Picture, AppInfoData Page)[] Pages() =>
        [
            (
                "tile-heart",
                new AppInfoData
                {
                    Title = Strings.appInfo_overview_title,
                    Description = Strings.appInfo_overview,
                    DescriptionOnly = true,
                }
            ),
            ("tile-flag", Topic("problemSolving")),
            ("tile-jump", Topic("logic")),
            ("tile-idea", Topic("trialError")),
            ("tile-forward", Topic("sequences")),
            ("tile-loop", Topic("loops")),
        ];

    /// <summary>
    /// The text keys are composed from the name, so "loops" needs appInfo_loops_title, _quote,
    /// _line1 and _line2 in the catalogue.
    /// </summary>
    static AppInfoData Topic(string name) =>
        new()
        {
            Title = $"appInfo_{name}_title",
            Quote = $"appInfo_{name}_quote",
            BulletPointLine1 = $"appInfo_{name}_line1",
            BulletPointLine2 = $"appInfo_{name}_line2",
        };

    /// <summary>Adds a page's picture and dot, at a place that is counted from the middle of their rows.</summary>
    void AddPage(SceneObject panel, AppInfoData page, string picture, float place)
    {
        (page.ImageButton, page.PaginationButtton) = (new(), new());
        page.ImageButtonSprite = MenuArt.Picture("Sprite", MenuArt.GetSprite(picture, "popups"), scale: 0.85f);
        var pictureRect = UiRect.Box(place * PicturePitch, 80, PicturePitch, PicturePitch);
        panel.Add(
            MenuParts.PictureButton($"Picture{Data.Count}", pictureRect, page.ImageButton, page.ImageButtonSprite)
        );

        var dot = Widgets.PaginationDot("Dot", 0, 0);
        var dotRect = UiRect.Box(place * DotPitch, -125, DotPitch, DotPitch);
        panel.Add(MenuParts.PictureButton($"Page{Data.Count}", dotRect, page.PaginationButtton, dot).With(page));
        // Added only after both buttons are named, since their names take the count as the page's
        // index, from Picture0 and Page0 on. The page and its dot are appended together, so one
        // index fits both lists.
        Data.Add(page);
        PaginationDots.Add(dot.Require<PaginationDot>());
    }

    /// <summary>
    /// The text spans x -200 to 236 and the star -236 to -208, which leaves a gap of 8 and centres
    /// the pair in the group.
    /// </summary>
    static SceneObject BulletPoint(string name, float y, out Text text)
    {
        var box = PopupTemplate.Message("TextBox", UiRect.Box(18, 0, 436, 50)).Bind(out text);
        (text.Horizontal, text.Size, text.MinSize) = (HorizontalAlign.Left, 15, 12);
        return MenuParts.Group(name, 0, y, PopupTemplate.Image("Star", UiRect.Box(-222, 0, 28, 28), "star"), box);
    }
}
