using System.Numerics;

namespace Zorvane;

/// <summary>
/// Ready parts for the templates of screens, in the style that all share. The scene "Buttons" shows what there is.
/// </summary>
public static class Widgets
{
    /// <summary>What a child's finger hits for sure. Smaller buttons answer around themselves.</summary>
    const float FingerSize = 60;

    /// <summary>The share of a button's height that its face goes down.</summary>
    const float Travel = 0.08f;

    /// <summary>Wider windows have less than a screen's full height, where the screen keeps to this shape.</summary>
    const float UltrawideAspect = 2.1653333f;

    const float OutlineWidth = 0.1f;

    /// <summary>Every outline and every text on something light; there is no black.</summary>
    public static readonly Color Ink = Color.Hex("#2B1E4A");

    public static SharedUIConfigData Style =>
        World.Current.Resource<SharedUIConfigData>("UI/UIConfig") ?? new SharedUIConfigData();

    /// <summary>A picture from the interface's atlas, such as "panel" or "icon-back".</summary>
    public static Sprite? Piece(string name) => World.Current.Of<InterfaceArt>().Piece(name);

    /// <summary>What can't be used now is drawn with this.</summary>
    public static Material Asleep => World.Current.Of<InterfaceArt>().Asleep;

    /// <summary>
    /// A button that feels like a toy. Its sign and its text are the objects "Look/Face/Icon" and "Look/Face/Text".
    /// <code>Widgets.Button("BackButton", UiRect.Box(0, 0, 60, 60), "back")</code>
    /// </summary>
    /// <param name="name">How its view finds it.</param>
    /// <param name="place">Of a fixed size.</param>
    /// <param name="icon">What follows "icon-" in the name of a piece.</param>
    /// <param name="text">Makes it a wide one.</param>
    /// <param name="key">A text in the child's language, by its key.</param>
    /// <param name="color">Cream for tools; leaf, sky, sun, coral or grape for what the screen is about.</param>
    /// <param name="shape">"round", "wide" or, in leaf and once on a screen, "dome".</param>
    public static SceneObject Button(
        string name,
        UiRect place,
        string? icon = null,
        string? text = null,
        string? key = null,
        string color = "cream",
        string? shape = null
    )
    {
        var hasText = (text ?? key) is not null;
        shape ??= hasText ? "wide" : "round";
        var piece = $"{shape}-{color}";
        var size = place.SizeDelta;
        var travel = size.Y * Travel;
        // A dome goes down inside its ring, the others onto a lip that shows below them.
        var isDome = shape == "dome";
        var lip = isDome ? 0 : travel;

        var button = new LattixUGUIButton();
        var face = Layer("Face", piece, lip, travel);
        if (icon is not null)
        {
            button.Icon = Icon(icon, color, size.Y * (isDome ? 0.44f : 0.7f), isAlone: !hasText).Require<Image>();
            face.Add(button.Icon.Object);
        }
        if (hasText)
        {
            button.Label = Label(text ?? "", key, color, size.Y, isAlone: icon is null).Require<Text>();
            face.Add(button.Label.Object);
        }
        var shadow = Layer("Shadow", piece + "-lip", lip, travel * -0.8f);
        shadow.Require<Image>().Color = Ink.WithAlpha(0.25f);

        place.SizeDelta = Vector2.Max(size, new Vector2(FingerSize));
        var around = place.SizeDelta - size;
        var look = new SceneObject("Look")
        {
            Inside(around, new Vector2(0, around.Y / 2), fromFoot: true),
            shadow,
            Layer("Lip", piece + "-lip", lip, 0),
            face,
        };
        return new SceneObject(name)
        {
            place,
            new TouchArea(),
            new Button(),
            button,
            new ButtonAnimator
            {
                Look = look,
                Face = face,
                Travel = travel,
            },
            new SharedUISettingsSetter(),
            look,
        };
    }

    static SceneObject Layer(string name, string piece, float lip, float height) =>
        new(name)
        {
            Inside(new Vector2(0, lip), new Vector2(0, height), fromFoot: true),
            new Image { Sprite = Piece(piece), CatchesPointers = false },
        };

    static SceneObject Icon(string name, string color, float size, bool isAlone) =>
        new("Icon")
        {
            isAlone ? UiRect.Box(0, 0, size, size) : UiRect.At(new Vector2(0, 0.5f), size * 0.72f, 0, size, size),
            new Image
            {
                Sprite = World.Current.Of<InterfaceArt>().Icon(name, isOnCream: color == "cream"),
                KeepsShape = true,
                CatchesPointers = false,
            },
        };

    static SceneObject Label(string text, string? key, string color, float height, bool isAlone)
    {
        var rim = height * 0.24f;
        var left = isAlone ? rim : height * 0.86f;
        var place = Inside(new Vector2(left + rim, height * 0.16f), new Vector2((left - rim) / 2, 0));
        return Label(text, key, place, height * 0.3f, isOnCream: color == "cream");
    }

    /// <summary>A word in the child's language on something coloured, as on a button.</summary>
    public static SceneObject Label(string key, UiRect place, float size) =>
        Label("", key, place, size, isOnCream: false);

    static SceneObject Label(string text, string? key, UiRect place, float size, bool isOnCream)
    {
        var label = new SceneObject("Text")
        {
            place,
            new Text
            {
                Value = text,
                Font = Style.Font,
                Size = size,
                SmallestSize = 10,
                Color = isOnCream ? Ink : Color.White,
                Outline = isOnCream ? 0 : OutlineWidth,
                OutlineColor = Ink,
            },
        };
        if (key is not null)
            label.Add(new LocalisedText { cmsKeyString = key });
        return label;
    }

    /// <summary>The root of a view's interface: it fills the view of the scene's interface camera.</summary>
    /// <param name="name">Views look for their parts below it.</param>
    /// <param name="order">Higher ones are drawn on top.</param>
    /// <param name="scaleToUltrawide">In very wide windows all of it grows, and its upper and lower rim are cut.</param>
    public static SceneObject Canvas(string name, int order = 0, bool scaleToUltrawide = false) =>
        new(name)
        {
            UiRect.Fill(),
            new Canvas
            {
                Order = order,
                WidthLimit = scaleToUltrawide ? Display.Reference.Y * UltrawideAspect : float.PositiveInfinity,
            },
            new AttachUICamera(),
        };

    /// <summary>A plank with a screen's title on it.</summary>
    public static SceneObject Header(string name, UiRect place, string text = "") =>
        new(name)
        {
            place,
            new Image { Sprite = Piece("header") },
            new HeaderText(),
            new SceneObject("TextHolder")
            {
                Inside(new Vector2(56, 10), new Vector2(0, 2)),
                new SceneObject("Text")
                {
                    UiRect.Fill(),
                    new Text
                    {
                        Value = text,
                        Outline = OutlineWidth,
                        OutlineColor = Ink,
                    },
                    new SharedUISettingsSetter { IsHeaderText = true },
                },
            },
        };

    /// <summary>One of a row that tells how many pages there are and which one shows.</summary>
    public static SceneObject PaginationDot(string name, float x, float y) =>
        new(name)
        {
            UiRect.Box(x, y, 24, 24),
            new PaginationDot(),
            new SceneObject("DotOn")
            {
                UiRect.Fill(),
                new Image { Sprite = Piece("dot-on") },
            },
            new SceneObject("DotOff")
            {
                UiRect.Fill(),
                new Image { Sprite = Piece("dot-off") },
            },
        };

    /// <summary>Follows its parent's size with so much less, moved by so much from the middle or from the foot.</summary>
    static UiRect Inside(Vector2 less, Vector2 moved, bool fromFoot = false) =>
        new()
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.One,
            Pivot = new Vector2(0.5f, fromFoot ? 0 : 0.5f),
            SizeDelta = -less,
            AnchoredPosition = moved,
        };
}
