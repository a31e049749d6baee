using System.Numerics;

namespace Zorvane;

/// <summary>Builds parts that the templates of several menus and popups share.</summary>
static class MenuParts
{
    /// <summary>Adds a component to a part without leaving the tree literal.</summary>
    public static SceneObject With(this SceneObject part, Component component)
    {
        part.Add(component);
        return part;
    }

    /// <summary>Enables a button and handles its clicks. For buttons that no view sets up.</summary>
    public static void OnClick(this SceneObject button, Action handler)
    {
        var input = button.Require<LattixUGUIButton>();
        input.ToggleEnabledInput(true);
        input.Button.Clicked.Add(handler);
    }

    /// <summary>Measures a part's position from a point of its parent, given in fractions of the parent's size.</summary>
    public static SceneObject AnchoredAt(this SceneObject part, float x, float y)
    {
        var rect = part.Require<UiRect>();
        var position = rect.AnchoredPosition;
        rect.AnchorMin = rect.AnchorMax = new Vector2(x, y);
        rect.AnchoredPosition = position;
        return part;
    }

    /// <summary>Builds an object without a size, which only places its children.</summary>
    public static SceneObject Group(string name, float x, float y, params SceneObject[] parts)
    {
        var group = new SceneObject(name) { UiRect.Box(x, y, 0, 0) };
        foreach (var part in parts)
            group.Add(part);
        return group;
    }

    /// <summary>Builds a button that looks like its pictures, which squash about the origin when it is pressed.</summary>
    public static SceneObject PictureButton(
        string name,
        UiRect rect,
        LattixUGUIButton button,
        params SceneObject[] pictures
    )
    {
        var look = Group("Look", 0, 0, pictures).AnchoredAt(rect.Pivot.X, rect.Pivot.Y);
        return new SceneObject(name)
        {
            rect,
            new TouchArea(),
            new Button(),
            button,
            new ButtonAnimator { Look = look },
            new SharedUISettingsSetter(),
            look,
        };
    }

    /// <summary>Builds Zivvet as a figure who stays in his place, waves and points "left" or "right".</summary>
    public static SceneObject PointingZivvet(string side, float scale)
    {
        var zivvet = ZivvetFigure.Template();
        zivvet.LocalScale = new Vector3(scale);
        zivvet.Require<Animator>().Graph = new AnimationGraph(new AnimationState("point-" + side));
        return zivvet;
    }

    /// <summary>Builds the sprigs that grow round a panel's lower corners.</summary>
    public static SceneObject Sprigs()
    {
        var right = Sprig("Right", -12).AnchoredAt(1, 0);
        right.LocalScale = new Vector3(-1, 1, 1);
        return new SceneObject("Sprigs") { UiRect.Fill(), Sprig("Left", 12).AnchoredAt(0, 0), right };
    }

    static SceneObject Sprig(string name, float x) =>
        MenuArt.Picture(name, MenuArt.GetSprite("panel-sprig", "popups"), x, 12, scale: 0.8f);

    /// <summary>Builds the wooden frame that lies over the edges of a picture with this rectangle.</summary>
    public static SceneObject PictureFrame(UiRect picture)
    {
        picture.SizeDelta += new Vector2(16);
        return new SceneObject("Frame")
        {
            picture,
            new Image { Sprite = MenuArt.GetSprite("picture-frame", "popups"), BlocksPointers = false },
        };
    }

    /// <summary>Builds a plaque with a translated title, or an empty one for "", across a panel's top edge.</summary>
    public static SceneObject PanelHeader(string key, float width = 300)
    {
        var header = Widgets.Header("Header", UiRect.At(new Vector2(0.5f, 1), 0, -4, width, 52));
        if (key != "")
            header.Require("TextHolder/Text").Add(new LocalisedText { cmsKeyString = key });
        return header;
    }

    /// <summary>Builds the button "CloseButton" on a panel's upper right corner.</summary>
    public static SceneObject CloseButton() =>
        Widgets.Button("CloseButton", UiRect.At(Vector2.One, -10, -10, 48, 48), "close", color: "coral");

    /// <summary>Builds the link to the privacy page.</summary>
    public static SceneObject PrivacyButton(UiRect rect) =>
        Widgets.Button("PrivacyButton", rect, "parents", key: Strings.privacy_policy_text);
}
