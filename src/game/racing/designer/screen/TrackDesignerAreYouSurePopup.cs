namespace Zorvane.Racing;

/// <summary>
/// Asks whether to clear the track. It takes the same two actions as <see cref="AreYouSurePopup"/>; the back key
/// closes it without either.
/// </summary>
public sealed class TrackDesignerAreYouSurePopup : BaseTarnwickView
{
    PopupFade _fade = null!;
    Action? _tickCallback;
    Action? _closeCallback;

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    internal static SceneObject Template() =>
        PopupTemplate.Create(
            "Canvas",
            new TrackDesignerAreYouSurePopup(),
            PopupTemplate.Panel(
                "Panel",
                400,
                270,
                PopupTemplate
                    .Title("Title", UiRect.Box(0, 92, 330, 40))
                    .With(new LocalisedText { cmsKeyString = Strings.clear_track_title }),
                DesignerArt.Image("Road", UiRect.Box(-78, 26, 70, 70), "track_tab_btn"),
                PopupTemplate.Image("Arrow", UiRect.Box(0, 26, 44, 44), "icon-next"),
                PopupTemplate
                    .Image("Bin", UiRect.Box(78, 26, 84, 84), "icon-bin")
                    .With(new Swaying { Rock = 5, Seconds = 1.2f }),
                MenuParts.Sprigs(),
                Widgets.Button("NoButton", UiRect.Box(-58, -68, 70, 70), "close", color: "coral"),
                Widgets.Button("YesButton", UiRect.Box(58, -68, 70, 70), "tick", color: "leaf")
            )
        );

    public override void Setup(ViewManagerBase manager)
    {
        ShowUIOverlayOnLoad = false;
        _fade = new PopupFade(Object);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        _fade.Show(fadeSeconds: 0.3f);
        (_tickCallback, _closeCallback) = (Take(AreYouSurePopup.TickCallback), Take(AreYouSurePopup.CloseCallback));
        base.OnShowStart(data);

        Action? Take(string key) => data?.HasKey(key) == true ? data.GetAction(key) : null;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("NoButton", HandleClose);
        AddButtonPressedHandler("YesButton", HandleBack);
    }

    void HandleBack()
    {
        _tickCallback?.Invoke();
        RequestOverlayClose<TrackDesignerAreYouSurePopup>();
    }

    void HandleClose()
    {
        RequestOverlayClose<TrackDesignerAreYouSurePopup>();
        _closeCallback?.Invoke();
    }

    public override void OnHideStart()
    {
        DisableAllInputs();
        _fade.Hide(IfStillOpen(OnHideComplete));
    }
}
