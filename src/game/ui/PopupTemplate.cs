namespace Zorvane;

/// <summary>The frame that the templates of popups share.</summary>
static class PopupTemplate
{
    /// <summary>A view over the dimmed screen, which is called "Overlay".</summary>
    /// <param name="view">The view's own component.</param>
    /// <param name="content">Stands in the middle.</param>
    /// <param name="behindIt">What the dimmed screen is besides, such as a button.</param>
    public static SceneObject Make(AbstractView view, SceneObject content, params Component[] behindIt)
    {
        var overlay = new SceneObject("Overlay")
        {
            UiRect.Fill(),
            new CanvasGroup(),
            new Image { Color = Color.Hex("#2B1E4A").WithAlpha(0.6f) },
        };
        foreach (var component in behindIt)
            overlay.Add(component);
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Popup);
        canvas.Add(overlay);
        canvas.Add(new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea(), content });
        return new SceneObject { view, canvas };
    }
}
