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
        var folder = Paragraph("Folder", -46, 20, key: "").Bind(out view._folder);
        (view._folder.Color, view._folder.Size, view._folder.MinSize) = (Color.Hex("#5737B8"), 13, 8);
        var panel = PopupTemplate.Panel(
            "Panel",
            540,
            320,
            MenuParts.PanelHeader(Strings.app_info_title),
            Paragraph("Game", 106, 46, Strings.app_info_body),
            Paragraph("What", 46, 66, Strings.privacy_what),
            Paragraph("Where", -12, 46, Strings.privacy_where),
            folder,
            Paragraph("Network", -86, 46, Strings.privacy_network),
            SmallPrint("Copyright", -42, Strings.copyright_text),
            SmallPrint("Maker", 42, Strings.tw_copyright_text),
            MenuParts.Sprigs()
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -10);
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(TitleScenery.Template());
        canvas.Add(panel);
        return new SceneObject { view, canvas };
    }

    static SceneObject Paragraph(string name, float y, float height, string key)
    {
        var paragraph = PopupTemplate.Message(name, UiRect.Box(0, y, 470, height), key);
        var text = paragraph.Require<Text>();
        (text.Size, text.MinSize) = (14, 12);
        return paragraph;
    }

    static SceneObject SmallPrint(string name, float x, string key)
    {
        var label = PopupTemplate.Message(name, UiRect.Box(x, -128, 110, 18), key);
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
