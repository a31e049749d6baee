namespace Zorvane;

/// <summary>A plain cover with a spinner, which fades in when it opens and out when it closes.</summary>
public sealed class LoadingOverlay : AbstractView
{
    [Authored]
    CanvasGroup _holder = null!;

    internal static SceneObject Template()
    {
        var view = new LoadingOverlay();
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Transition - 1);
        canvas.Add(
            new SceneObject("Holder")
            {
                UiRect.Fill(),
                new CanvasGroup(),
                new Image { Color = Color.Hex("#A0DFF8") },
                LoadingSpinner.Template(0, 0),
            }.Bind(out view._holder)
        );
        return new SceneObject { view, canvas };
    }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _holder.Alpha = 0;
    }

    public override void OnShowStart(SObject? data) => Fade(1, 0.1f, OnShowComplete);

    public override void OnHideStart() => Fade(0, 0.3f, OnHideComplete);

    public void AutoClose() => RequestOverlayClose<LoadingOverlay>();

    void Fade(float alpha, float seconds, Action done)
    {
        World.Tweens.Stop(_holder);
        _holder.FadeTo(alpha, new Motion(seconds, Ease.InQuad) { RealTime = true, Done = IfStillOpen(done) });
    }
}
