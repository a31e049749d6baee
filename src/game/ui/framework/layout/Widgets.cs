using System.Numerics;

namespace Zorvane;

/// <summary>
/// Builds the standard parts of view templates in the shared style. The scene "Buttons" shows them all.
/// </summary>
public static class Widgets
{
    /// <summary>
    /// The minimum size of a button's touch area in UI units. Smaller buttons get an invisible margin.
    /// </summary>
    const float MinTouchSize = 60;

    /// <summary>The fraction of a button's height that its face moves down when pressed.</summary>
    const float Travel = 0.08f;

    /// <summary>
    /// The aspect ratio beyond which a canvas made with <c>scaleToUltrawide</c> scales up instead of widening.
    /// </summary>
    const float UltrawideAspect = 2.1653333f;

    const float OutlineWidth = 0.1f;

    /// <summary>The dark colour of all outlines and of text on light backgrounds. The game uses no black.</summary>
    public static readonly Color Ink = Color.Hex("#2B1E4A");

    public static SharedUIConfigData Style =>
        World.Current.Resource<SharedUIConfigData>("UI/UIConfig") ?? new SharedUIConfigData();

    /// <summary>
    /// Returns a sprite of the UI atlas, such as "panel" or "icon-back". An unknown name logs an error and returns
    /// null.
    /// </summary>
    public static Sprite? GetSprite(string name) => World.Current.Singleton<UiArt>().GetSprite(name);

    /// <summary>The material that draws inactive controls in grey.</summary>
    public static Material GreyedOutMaterial => World.Current.Singleton<UiArt>().GreyedOutMaterial;

    /// <summary>
    /// Builds a complete button, with press animation and click sound. Its <see cref="LattixUGUIButton"/> gives access
    /// to its icon and label.
    /// </summary>
    /// <code>Widgets.Button("BackButton", UiRect.Box(0, 0, 60, 60), "back")</code>
    /// <param name="name">The object's name, by which the view finds the button.</param>
    /// <param name="rect">The button's rectangle, which must have a fixed size.</param>
    /// <param name="icon">The name of the icon's sprite, without the prefix "icon-".</param>
    /// <param name="text">A label that is not translated.</param>
    /// <param name="key">The text key of a translated label.</param>
    /// <param name="color">
    /// "cream" for tools; "leaf", "sky", "sun", "coral" or "grape" for a view's main actions.
    /// </param>
    /// <param name="shape">
    /// "round" (the default), "wide" (the default with a label) or "dome" (only in "leaf", and only one per screen).
    /// </param>
    public static SceneObject Button(
        string name,
        UiRect rect,
        string? icon = null,
        string? text = null,
        string? key = null,
        string color = "cream",
        string? shape = null
    )
    {
        var hasText = (text ?? key) is not null;
        shape ??= hasText ? "wide" : "round";
        var spriteName = $"{shape}-{color}";
        var size = rect.SizeDelta;
        var travel = size.Y * Travel;
        // A dome sinks into its ring; the other shapes sink onto a lip that is visible underneath.
        var isDome = shape == "dome";
        var lip = isDome ? 0 : travel;

        var button = new LattixUGUIButton();
        var face = ImageLayer("Face", spriteName, lip, travel);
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
        var shadow = ImageLayer("Shadow", spriteName + "-lip", lip, travel * -0.8f);
        shadow.Require<Image>().Color = Ink.WithAlpha(0.25f);

        rect.SizeDelta = Vector2.Max(size, new Vector2(MinTouchSize));
        var touchMargin = rect.SizeDelta - size;
        var look = new SceneObject("Look")
        {
            Stretched(touchMargin, new Vector2(0, touchMargin.Y / 2), pivotAtBottom: true),
            shadow,
            ImageLayer("Lip", spriteName + "-lip", lip, 0),
            face,
        };
        return new SceneObject(name)
        {
            rect,
            new TouchArea(),
            new Button(),
            button,
            new ButtonAnimator
            {
                Look = look,
                Face = face,
                PressDepth = travel,
            },
            new SharedUISettingsSetter(),
            look,
        };
    }

    static SceneObject ImageLayer(string name, string spriteName, float lip, float height) =>
        new(name)
        {
            Stretched(new Vector2(0, lip), new Vector2(0, height), pivotAtBottom: true),
            new Image { Sprite = GetSprite(spriteName), BlocksPointers = false },
        };

    static SceneObject Icon(string name, string color, float size, bool isAlone) =>
        new("Icon")
        {
            isAlone ? UiRect.Box(0, 0, size, size) : UiRect.At(new Vector2(0, 0.5f), size * 0.72f, 0, size, size),
            new Image
            {
                Sprite = World.Current.Singleton<UiArt>().GetIcon(name, isOnCream: color == "cream"),
                KeepAspect = true,
                BlocksPointers = false,
            },
        };

    static SceneObject Label(string text, string? key, string color, float height, bool isAlone)
    {
        var margin = height * 0.24f;
        var left = isAlone ? margin : height * 0.86f;
        var place = Stretched(new Vector2(left + margin, height * 0.16f), new Vector2((left - margin) / 2, 0));
        return Label(text, key, place, height * 0.3f, isOnCream: color == "cream");
    }

    /// <summary>Builds a white label with an outline, for coloured backgrounds. Without a key it is empty.</summary>
    public static SceneObject Label(string? key, UiRect rect, float size) =>
        Label("", key, rect, size, isOnCream: false);

    static SceneObject Label(string text, string? key, UiRect rect, float size, bool isOnCream)
    {
        var label = new SceneObject("Text")
        {
            rect,
            new Text
            {
                Value = text,
                Font = Style.Font,
                Size = size,
                MinSize = 10,
                Color = isOnCream ? Ink : Color.White,
                Outline = isOnCream ? 0 : OutlineWidth,
                OutlineColor = Ink,
            },
        };
        if (key is not null)
            label.Add(new LocalisedText { cmsKeyString = key });
        return label;
    }

    /// <summary>Creates the text of a name on a plaque, with slightly thickened letters.</summary>
    public static Text NameText(float size)
    {
        // Chinese and Korean characters have so many strokes that thicker ones would close their gaps.
        var isDense = CMS.Current.GetCurrentShortenedLanguage() is "zh" or "ko";
        return new Text
        {
            Font = Style.Font,
            Size = isDense ? size * 1.15f : size,
            Color = Ink,
            Outline = isDense ? 0 : 0.02f,
            OutlineColor = Ink,
        };
    }

    /// <summary>Builds a view's root canvas, which fills the view of the scene's UI camera.</summary>
    /// <param name="name">The object's name, which is the first part of the paths to the view's parts.</param>
    /// <param name="order">One of <see cref="ViewLayers"/>; higher orders are drawn on top.</param>
    /// <param name="scaleToUltrawide">
    /// True to scale the canvas up in very wide windows, which crops its top and bottom.
    /// </param>
    public static SceneObject Canvas(string name, int order = 0, bool scaleToUltrawide = false) =>
        new(name)
        {
            UiRect.Fill(),
            new Canvas
            {
                Order = order,
                MaxWidth = scaleToUltrawide ? Display.ReferenceSize.Y * UltrawideAspect : float.PositiveInfinity,
            },
            new AttachUICamera(),
        };

    /// <summary>Builds the plaque that shows a screen's title. The rectangle gives its largest width.</summary>
    public static SceneObject Header(string name, UiRect rect, string text = "") =>
        new(name)
        {
            rect,
            new Image { Sprite = GetSprite("title-plaque") },
            new HeaderText(),
            new SceneObject("TextHolder")
            {
                Stretched(new Vector2(48, 16), new Vector2(0, 2)),
                new SceneObject("Text")
                {
                    UiRect.Fill(),
                    new Text { Value = text },
                    new SharedUISettingsSetter { IsHeaderText = true },
                },
            },
        };

    /// <summary>Builds one dot of a page indicator.</summary>
    public static SceneObject PaginationDot(string name, float x, float y) =>
        new(name)
        {
            UiRect.Box(x, y, 24, 24),
            new PaginationDot(),
            new SceneObject("DotOn")
            {
                UiRect.Fill(),
                new Image { Sprite = GetSprite("dot-on") },
            },
            new SceneObject("DotOff")
            {
                UiRect.Fill(),
                new Image { Sprite = GetSprite("dot-off") },
            },
        };

    /// <summary>
    /// Returns a rectangle that stretches with its parent, smaller by <paramref name="shrink"/> and moved by
    /// <paramref name="offset"/>. Its pivot is at the centre, or at the bottom if requested.
    /// </summary>
    static UiRect Stretched(Vector2 shrink, Vector2 offset, bool pivotAtBottom = false) =>
        new()
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.One,
            Pivot = new Vector2(0.5f, pivotAtBottom ? 0 : 0.5f),
            SizeDelta = -shrink,
            AnchoredPosition = offset,
        };
}
