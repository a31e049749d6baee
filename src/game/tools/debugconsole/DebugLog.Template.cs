using System.Numerics;

namespace Zorvane;

public sealed partial class DebugLog
{
    const float ButtonSize = 50;

    /// <summary>Builds the log with a camera of its own, so that it needs nothing of the scene that it is in.</summary>
    public static SceneObject Template()
    {
        var log = new DebugLog();
        var camera = new Camera { Order = ViewLayers.CoverCamera + 1, ClearMode = ClearMode.Depth };
        var content = new SceneObject("Content")
        {
            new UiRect
            {
                AnchorMin = new Vector2(0, 1),
                AnchorMax = Vector2.One,
                Pivot = new Vector2(0.5f, 1),
                SizeDelta = Vector2.Zero,
            },
            new Text
            {
                Size = 8,
                Color = Color.White,
                Horizontal = HorizontalAlign.Left,
                Vertical = VerticalAlign.Top,
            },
            new ContentFitter { Height = true },
        }.Bind(out log._textArea);
        var panelRect = UiRect.Fill();
        panelRect.SizeDelta = new Vector2(0, -ButtonSize);
        panelRect.AnchoredPosition = new Vector2(0, ButtonSize / 2);
        log._panel = new SceneObject("Panel", active: false)
        {
            panelRect,
            new Image { Color = Widgets.Ink.WithAlpha(0.92f) },
            new ScrollView { Content = content.Rect, Horizontal = false },
            new SceneObject("Viewport") { UiRect.Fill(6), new Mask(), content },
            CornerButton("Clear", new Vector2(-ButtonSize * 1.5f - 2, -ButtonSize / 2)).Bind(out log._clearButton),
        };
        return new SceneObject("DebugLog", at: new Vector3(0, -20_000, 0))
        {
            log,
            camera,
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = camera },
                log._panel,
                CornerButton("Logs", new Vector2(-ButtonSize / 2, ButtonSize / 2)).Bind(out log._toggleButton),
            },
        };
    }

    /// <param name="offset">The button's centre, measured from its parent's lower right corner.</param>
    static SceneObject CornerButton(string label, Vector2 offset) =>
        new(label)
        {
            UiRect.At(new Vector2(1, 0), offset.X, offset.Y, ButtonSize, ButtonSize),
            new Image { Color = Widgets.Ink.WithAlpha(0.7f) },
            new Button(),
            new SceneObject("Label")
            {
                UiRect.Fill(),
                new Text
                {
                    Value = label,
                    Size = 12,
                    Color = Color.White,
                },
            },
        };
}
