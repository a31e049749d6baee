namespace Zorvane.Racing;

/// <summary>
/// Asks whether to clear the track. It takes the same two actions as <see cref="AreYouSurePopup"/>; the back key
/// closes it without either. Yes can't be pressed before the guide has asked.
/// </summary>
public sealed class TrackDesignerAreYouSurePopup : BaseTarnwickView
{
    /// <summary>Seconds without a touch, after the question, until yes can be pressed.</summary>
    const float CalmSeconds = 1;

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
        RequireButton("YesButton").ToggleButtonInactive(false);
        (_canPlayIdle, _idleTime) = (true, CalmSeconds);
    }

    public override void UpdateLoop()
    {
        if (VoiceOver.IsBusy || Services.Input.GetTrackerCount() > 0)
            ResetIdle();
        else
            UpdateIdle();
    }

    /// <summary>
    /// Lets yes be pressed. A child who can't read has to hear first what it does. If she taps it again and again
    /// meanwhile, the next tap mustn't clear her track.
    /// </summary>
    public override void PlayIdle()
    {
        _canPlayIdle = false;
        RequireButton("YesButton").ToggleButtonInactive(true);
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
        // The rest of the question would seem to be about the screen's own green button.
        VoiceOver.FadeOut();
        DisableAllInputs();
        _fade.Hide(IfStillOpen(OnHideComplete));
    }
}
