namespace Zorvane;

/// <summary>Builds the parts that popup templates share.</summary>
static class PopupTemplate
{
    /// <inheritdoc cref="Create(string, AbstractView, SceneObject, bool)"/>
    public static SceneObject Create(BaseZVPopup view, SceneObject content, bool backdropIsButton = false) =>
        Create("UICanvas", view, content, backdropIsButton);

    /// <inheritdoc cref="Create(string, AbstractView, SceneObject, bool)"/>
    public static SceneObject Create(BaseHalvernPopup view, SceneObject content, bool backdropIsButton = false) =>
        Create("Canvas", view, content, backdropIsButton);

    /// <summary>
    /// Builds a popup's whole template: a canvas with the dimmed backdrop "Overlay" and the content in "SafeArea".
    /// </summary>
    /// <param name="canvasName">
    /// The name of the canvas, which a <see cref="BaseZVPopup"/> or <see cref="BaseHalvernPopup"/> doesn't choose.
    /// </param>
    /// <param name="view">The view component.</param>
    /// <param name="content">The popup's content, usually a <see cref="Panel"/>.</param>
    /// <param name="backdropIsButton">True to make the backdrop a button, with the name "Overlay".</param>
    public static SceneObject Create(
        string canvasName,
        AbstractView view,
        SceneObject content,
        bool backdropIsButton = false
    )
    {
        var overlay = Backdrop();
        if (backdropIsButton)
        {
            overlay.Add(new Button());
            overlay.Add(new LattixUGUIButton());
        }
        var canvas = Widgets.Canvas(canvasName, ViewLayers.Popup);
        canvas.Add(overlay);
        canvas.Add(new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea(), content });
        return new SceneObject { view, canvas };
    }

    /// <summary>Builds "Overlay", which dims and blocks whatever is behind a popup.</summary>
    public static SceneObject Backdrop() =>
        new("Overlay")
        {
            UiRect.Fill(),
            new CanvasGroup(),
            new Image { Color = Widgets.Ink.WithAlpha(0.6f) },
            new Backdrop(),
        };

    /// <summary>Builds a centred background panel with these parts as its children.</summary>
    public static SceneObject Panel(string name, float width, float height, params SceneObject[] parts)
    {
        var panel = new SceneObject(name)
        {
            UiRect.Box(0, 0, width, height),
            new CanvasGroup(),
            new Image { Sprite = Widgets.GetSprite("panel") },
            new Backdrop(),
        };
        foreach (var part in parts)
            panel.Add(part);
        return panel;
    }

    /// <summary>Builds an image of a UI sprite that ignores pointers.</summary>
    public static SceneObject Image(string name, UiRect rect, string spriteName) =>
        new(name)
        {
            rect,
            new Image { Sprite = Widgets.GetSprite(spriteName), BlocksPointers = false },
        };

    /// <summary>Builds a popup's body text. With a text key it is translated; without one the view sets it.</summary>
    public static SceneObject Message(string name, UiRect rect, string key = "")
    {
        var text = new Text
        {
            Size = 17,
            MinSize = 14,
            Color = Widgets.Ink,
        };
        var message = Label(name, rect, key, text);
        message.Add(new TMPFontSwapper());
        return message;
    }

    /// <summary>Builds a popup's heading. With a text key it is translated; without one the view sets it.</summary>
    public static SceneObject Title(string name, UiRect rect, string key = "") =>
        Label(
            name,
            rect,
            key,
            new Text
            {
                Font = "Title",
                Size = 24,
                MinSize = 16,
                Color = Widgets.Ink,
            }
        );

    static SceneObject Label(string name, UiRect rect, string key, Text text)
    {
        var label = new SceneObject(name) { rect, text };
        if (key != "")
            label.Add(new LocalisedText { cmsKeyString = key });
        return label;
    }
}
