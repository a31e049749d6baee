namespace Zorvane;

/// <summary>The parts that the templates of popups share.</summary>
static class PopupTemplate
{
    /// <summary>A view over the dimmed screen, which is called "Overlay".</summary>
    /// <param name="canvasName">The one that the view looks for its parts below.</param>
    /// <param name="view">The view's own component.</param>
    /// <param name="content">Stands in the middle.</param>
    /// <param name="backdropIsButton">Makes the backdrop a button, which the view finds under the name "Overlay".</param>
    public static SceneObject Make(
        string canvasName,
        AbstractView view,
        SceneObject content,
        bool backdropIsButton = false
    )
    {
        var overlay = new SceneObject("Overlay")
        {
            UiRect.Fill(),
            new CanvasGroup(),
            new Image { Color = Widgets.Ink.WithAlpha(0.6f) },
        };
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

    /// <summary>The sign on which a popup stands.</summary>
    public static SceneObject Panel(string name, float width, float height, params SceneObject[] parts)
    {
        var panel = new SceneObject(name)
        {
            UiRect.Box(0, 0, width, height),
            new CanvasGroup(),
            new Image { Sprite = Widgets.Piece("panel") },
        };
        foreach (var part in parts)
            panel.Add(part);
        return panel;
    }

    /// <summary>A piece of the interface that is only looked at.</summary>
    public static SceneObject Picture(string name, UiRect place, string piece) =>
        new(name)
        {
            place,
            new Image { Sprite = Widgets.Piece(piece), CatchesPointers = false },
        };

    /// <summary>Some sentences on it, as large as people like to read them.</summary>
    public static SceneObject Message(string name, UiRect place, string key = "")
    {
        var message = new SceneObject(name)
        {
            place,
            new Text
            {
                Size = 17,
                SmallestSize = 14,
                Color = Widgets.Ink,
            },
        };
        if (key != "")
            message.Add(new LocalisedText { cmsKeyString = key });
        return message;
    }

    /// <summary>What it is about, in a few words.</summary>
    public static SceneObject Title(string name, UiRect place) =>
        new(name)
        {
            place,
            new Text
            {
                Font = "Title",
                Size = 24,
                SmallestSize = 16,
                Color = Widgets.Ink,
            },
        };
}
