/*
 * Lays out one panel of fixed texts over the title scenery, where only the data folder's path is
 * filled in at run time. Template builds the objects and binds the folder's text to the view, and
 * Setup later writes the path into it. ParentsGate moves to this scene when an adult has passed
 * and its opener gave neither a callback nor an address.
 */
namespace Zorvane;

/// <summary>
/// The screen of the scene "ParentsArea": what the game stores and where. The packaged privacy page has the same
/// texts.
/// </summary>
public sealed class ParentsAreaView : BaseTarnwickView
{
    [Authored]
    Text _folder = null!;

    internal static SceneObject Template()
    {
        var view = new ParentsAreaView();
        // Gets no text key, because its content is a path and not a catalogue text; Setup sets the
        // value.
        var folder = Paragraph("Folder", key: "").Bind(out view._folder);
        view._folder.Color = Color.Hex("#5737B8");
        var panel = PopupTemplate.Panel(
            "Panel",
            540,
            334,
            MenuParts.PanelHeader(Strings.app_info_title),
            new SceneObject("Texts")
            {
                UiRect.Box(0, 11, 480, 240),
                new VerticalLayout
                {
                    Spacing = 7,
                    Vertical = VerticalAlign.Top,
                    SetsWidths = true,
                    SetsHeights = true,
                },
                Paragraph("Game", Strings.app_info_body),
                Paragraph("What", Strings.privacy_what),
                Paragraph("Where", Strings.privacy_where),
                folder,
                Paragraph("Network", Strings.privacy_network),
            },
            SmallPrint("Copyright", -42, Strings.copyright_text),
            SmallPrint("Maker", 42, Strings.tw_copyright_text),
            MenuParts.Sprigs()
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -12);
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(TitleScenery.Template());
        canvas.Add(panel);
        return new SceneObject { view, canvas };
    }

    /// <summary>Builds a paragraph whose height follows from its text.</summary>
    static SceneObject Paragraph(string name, string key)
    {
        // The empty rectangle is only a start: the VerticalLayout in Template sets widths and
        // heights, so a longer translation pushes the paragraphs below it down.
        var paragraph = PopupTemplate.Message(name, UiRect.Box(0, 0, 0, 0), key);
        var text = paragraph.Require<Text>();
        (text.Size, text.MinSize, text.Horizontal) = (13, 10, HorizontalAlign.Left);
        return paragraph;
    }

    /// <summary>
    /// At y -143 and 18 high, a label spans -152 to -134. That keeps it above the panel's bottom
    /// edge at -167 and below the box of paragraphs, which ends at 11 - 120 = -109.
    /// </summary>
    static SceneObject SmallPrint(string name, float x, string key)
    {
        var label = PopupTemplate.Message(name, UiRect.Box(x, -143, 110, 18), key);
        var text = label.Require<Text>();
        (text.Size, text.MinSize) = (12, 10);
        return label;
    }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _folder.Value = World.Files.DataFolder;
        RequestOverlay<GameUIOverlay>().EnteredShop();
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        RequestOverlay<StateCompleteTransitionOverlay>();
    }
}
