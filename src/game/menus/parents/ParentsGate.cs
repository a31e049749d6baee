using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// Asks for a year of birth, and lets an adult through to the opener's callback, to a page in the browser or, given
/// neither, to the parents' area. A wrong year closes it. It works in a paused game, and resumes that when it closes.
/// </summary>
public sealed class ParentsGate : AbstractView
{
    /// <summary>Data key of the action that runs once the gate has been passed and has closed.</summary>
    public const string CompleteCallback = nameof(CompleteCallback);

    /// <summary>Data key of the action that runs when the gate has closed in any other way.</summary>
    public const string CloseCallback = nameof(CloseCallback);

    /// <summary>Data key of the address that a pass opens if there is no complete callback.</summary>
    public const string URLToOpen = nameof(URLToOpen);

    /// <summary>Data key of the popup that a wrong year leads back to. Only "SettingsOverlay" has an effect.</summary>
    public const string OverlayToOpenOnCancel = nameof(OverlayToOpenOnCancel);

    /// <summary>Data key of the question's text key, in place of the usual question's.</summary>
    public const string Question = nameof(Question);

    const float FadeSeconds = 0.3f;

    [Authored]
    YearPanel _panel = null!;

    PopupFade _fade = null!;
    Action? _completeCallback;
    Action? _closeCallback;
    string _urlToOpen = "";
    string _overlayToOpen = "";
    bool _shouldNotifyOnClose;

    public override BackKeyRule BackKey => BackKeyRule.ClosesFirst;

    static bool IsOpen<T>()
        where T : AbstractView => Services.View.GetOverlay<T>() is { IsHiding: false };

    internal static SceneObject Template()
    {
        var view = new ParentsGate();
        var panel = YearPanel.Template("").Bind(out view._panel);
        var template = PopupTemplate.Create("Canvas", view, panel, backdropIsButton: true);
        template.Require<Canvas>("Canvas").Order = ViewLayers.Gate;
        return template;
    }

    public override void Setup(ViewManagerBase manager)
    {
        _panel.Answered.Add(HandleAnswer);
        _fade = new PopupFade(Object);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        data ??= new SObject();
        _completeCallback = data.HasKey(CompleteCallback) ? data.GetAction(CompleteCallback) : null;
        _closeCallback = data.HasKey(CloseCallback) ? data.GetAction(CloseCallback) : null;
        _urlToOpen = data.HasKey(URLToOpen) ? data.GetString(URLToOpen) : "";
        _overlayToOpen = data.HasKey(OverlayToOpenOnCancel) ? data.GetString(OverlayToOpenOnCancel) : "";
        var question = data.HasKey(Question) ? data.GetString(Question) : Strings.parents_gate_body;
        _panel.Question.Value = CMS.Current.GetText(question);
        _fade.Show(FadeSeconds);
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("CloseButton", Close);
        AddButtonPressedHandler("Overlay", Close);
        _panel.TakeInput();
    }

    void Close() => RequestOverlayClose<ParentsGate>();

    void HandleAnswer(bool isAdult)
    {
        if (IsHiding)
            return;
        if (isAdult)
            Pass();
        else
            Fail();
    }

    void Fail()
    {
        Services.Tracking.TrackEvent(EVENT_PARENTS_GATE_FAILED, []);
        if (_overlayToOpen == nameof(SettingsOverlay))
            RequestOverlay<SettingsOverlay>();
        Close();
    }

    void Pass()
    {
        Services.Tracking.TrackEvent(EVENT_PARENTS_GATE_SUCCESS, []);
        if (_completeCallback is not null)
        {
            _shouldNotifyOnClose = true;
            Close();
        }
        else if (_urlToOpen != "")
        {
            // The gate stays open, and a child must not find the adult's answer in it.
            _panel.Field.Value = "";
            Browser.Open(_urlToOpen);
        }
        else
            EnterParentsArea();
    }

    void EnterParentsArea()
    {
        Services.Scene.MoveToScene(TWScene.ParentsArea, immediateLoad: false, manuallyHideLoadingOverlay: false);
        Services.Sound.SFXChannel.StopAll();
        Services.Sound.BGChannel.StopAll();
        Services.Sound.VOChannel.StopAll();
        RequestOverlayForceClose<ParentsGate>();
    }

    public override void OnHideStart()
    {
        DisableAllInputs();
        _fade.Hide(IfStillOpen(OnHideComplete));
    }

    public override void OnHideComplete()
    {
        if (!HasManager)
            return;
        base.OnHideComplete();
        // These popups resume the game themselves.
        if (!IsOpen<PauseOverlay>() && !IsOpen<SettingsOverlay>())
            Services.State.PauseGame(false);
        (_shouldNotifyOnClose ? _completeCallback : _closeCallback)?.Invoke();
    }
}
