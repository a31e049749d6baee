using System.Numerics;

namespace Zorvane.LevelEditor;

/// <summary>
/// Builds the parts of the editor's templates. Editor canvases measure 1280 × 720 units, and <see cref="At"/> counts
/// from the top left, so a layout reads like a screenshot.
/// </summary>
static partial class EditorKit
{
    public const float TextSize = 17;

    public static readonly Vector2 CanvasSize = new(1280, 720);

    public static readonly Color Cream = Color.Hex("#FFF6E3");
    public static readonly Color Sand = Color.Hex("#EFD6B2");
    public static readonly Color Paper = Color.Hex("#FFFDF8");
    public static readonly Color Sun = Color.Hex("#FFC93C");
    public static readonly Color Leaf = Color.Hex("#8FE07F");
    public static readonly Color Coral = Color.Hex("#FFA596");
    public static readonly Color Slate = Color.Hex("#3D4371");
    public static readonly Color Hollow = Color.Hex("#605BA2");
    public static readonly Color Mist = Color.Hex("#CBD3E8");

    sealed class Art
    {
        public readonly Atlas Atlas = new PermanentBundle("editor").Load<Atlas>(
            RenderingPlatform.WithResolution("editor")
        );
    }

    public static Sprite? GetSprite(string name) => World.Current.Singleton<Art>().Atlas.Find(name);

    /// <summary>Returns a rectangle whose top left corner is x to the right of its parent's, and y below it.</summary>
    public static UiRect At(float x, float y, float width, float height) =>
        UiRect.At(Vector2.UnitY, x + width / 2, -y - height / 2, width, height);

    /// <summary>Returns a rectangle that fills its parent, less a margin on each side.</summary>
    public static UiRect Inset(float left, float top, float right, float bottom) =>
        new()
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.One,
            SizeDelta = new Vector2(-left - right, -top - bottom),
            AnchoredPosition = new Vector2(left - right, bottom - top) / 2,
        };

    /// <summary>Adds children to an object, and returns the object.</summary>
    public static SceneObject With(this SceneObject parent, params SceneObject[] children)
    {
        foreach (var child in children)
            parent.Add(child);
        return parent;
    }

    /// <inheritdoc cref="With(SceneObject, SceneObject[])"/>
    public static SceneObject WithAll(this SceneObject parent, IEnumerable<SceneObject> children) =>
        parent.With([.. children]);

    /// <summary>Adds a component to an object, and returns the object.</summary>
    public static SceneObject With(this SceneObject target, Component component)
    {
        target.Add(component);
        return target;
    }

    /// <summary>Marks a part that <see cref="RestoreParts"/> hides.</summary>
    public static SceneObject Hidden(this SceneObject part) => part.With(new StartsHidden());

    /// <summary>Undoes the view manager's activation of a whole template. Call it after the base set-up.</summary>
    public static void RestoreParts(SceneObject view)
    {
        foreach (var toggle in view.GetAllInChildren<Toggle>(includeInactive: true))
            toggle.SetSilently(toggle.Value);
        foreach (var part in view.GetAllInChildren<StartsHidden>(includeInactive: true))
            part.Object.Active = false;
    }

    sealed class StartsHidden : Component;

    public static SceneObject EditorCanvas(int order, string name = "UICanvas")
    {
        var canvas = Widgets.Canvas(name, order);
        canvas.Require<Canvas>().ReferenceSize = CanvasSize;
        return canvas;
    }

    /// <summary>Builds the whole template of a modal overlay: a dimmed backdrop, and a window in the middle.</summary>
    public static SceneObject Dialog(AbstractView view, params SceneObject[] windows) =>
        new()
        {
            view,
            EditorCanvas(ViewLayers.Popup)
                .With(Strip("BG", UiRect.Fill(), Widgets.Ink.WithAlpha(0.55f)).With(new CanvasGroup()))
                .With(windows),
        };

    /// <summary>Builds a centred window with a title. Its content begins 56 units from the top.</summary>
    public static SceneObject Window(string title, float width, float height, string name = "Panel") =>
        Box(name, UiRect.Box(0, 0, width, height), Cream)
            .With(new CanvasGroup())
            .With(Heading(title, At(20, 10, width - 40, 36), Widgets.Ink, size: 21));

    /// <summary>Builds a row of buttons in a window's bottom right corner. The last is the main action.</summary>
    /// <param name="buttons">Each button's name and label.</param>
    public static SceneObject[] Footer(params (string Name, string Label)[] buttons) =>
        buttons
            .Select(
                (button, index) =>
                    TextButton(
                        button.Name,
                        UiRect.At(Vector2.UnitX, -80 - 130 * (buttons.Length - 1 - index), 34, 120, 38),
                        button.Label,
                        index == buttons.Length - 1 ? Leaf : Paper
                    )
            )
            .ToArray();

    /// <summary>Builds a rounded box with an outline, which blocks pointers.</summary>
    public static SceneObject Box(string name, UiRect rect, Color color) =>
        new(name)
        {
            rect,
            new Image { Sprite = GetSprite("box"), Color = color },
        };

    /// <summary>Builds a plain rectangle, which blocks pointers.</summary>
    public static SceneObject Strip(string name, UiRect rect, Color color) =>
        new(name)
        {
            rect,
            new Image { Color = color },
        };

    /// <summary>Builds a sprite that ignores pointers: an icon, or the stretchable "plain", "box" or "frame".</summary>
    public static SceneObject Picture(string name, UiRect rect, string sprite, Color? color = null) =>
        new(name)
        {
            rect,
            new Image
            {
                Sprite = GetSprite(sprite),
                Color = color ?? Color.White,
                BlocksPointers = false,
            },
        };

    public static SceneObject Label(
        string text,
        UiRect rect,
        Color? color = null,
        float size = TextSize,
        HorizontalAlign align = HorizontalAlign.Left,
        string name = "Text"
    ) =>
        new(name)
        {
            rect,
            new Text
            {
                Value = text,
                Size = size,
                MinSize = 10,
                LineSpacing = 0.8f,
                Color = color ?? Widgets.Ink,
                Horizontal = align,
            },
        };

    public static SceneObject Heading(string text, UiRect rect, Color color, float size = 14, string name = "Title")
    {
        var label = Label(text, rect, color, size, name: name);
        label.Require<Text>().Font = "Title";
        return label;
    }
}
