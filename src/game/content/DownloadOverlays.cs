using System.Numerics;

namespace Zorvane;

/// <summary>What the looks of the overlays of this room have in common.</summary>
static class DownloadOverlays
{
    /// <summary>A view over a dimmed screen.</summary>
    /// <param name="view">The view.</param>
    /// <param name="dimmed">What else is on the dimmed screen, which is called "Overlay".</param>
    /// <param name="content">Stands in the middle.</param>
    public static SceneObject Over(AbstractView view, Component[] dimmed, SceneObject content)
    {
        var overlay = new SceneObject("Overlay")
        {
            UiRect.Fill(),
            new CanvasGroup(),
            new Image { Color = Color.Hex("#2B1E4A").WithAlpha(0.6f) },
        };
        foreach (var component in dimmed)
            overlay.Add(component);
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Popup);
        canvas.Add(overlay);
        canvas.Add(new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea(), content });
        return new SceneObject { view, canvas };
    }

    public static SceneObject Spinner(float x, float y) =>
        new("Spinner")
        {
            UiRect.Box(x, y, 64, 64),
            new Image { Sprite = Widgets.Piece("spinner"), CatchesPointers = false },
            new LoadingSpinner(),
        };
}
