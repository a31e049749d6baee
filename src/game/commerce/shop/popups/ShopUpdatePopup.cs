namespace Zorvane;

/// <summary>The shop's message popup: a text, with a spinner, a yes and a no button or a close button as asked.</summary>
public sealed class ShopUpdatePopup : BaseHalvernPopup
{
    [Authored]
    Text _topMessageBox = null!;

    [Authored]
    Text _midMessageBox = null!;

    [Authored]
    ShopLoadingIcon _loadingIcon = null!;

    (string Text, bool Loading, bool Close, bool Confirm) _message = ("", false, false, false);
    bool _hasSetup;

    /// <summary>Called when the popup has hidden.</summary>
    [NotAuthored]
    public Action? Closed { get; set; }
    public Signal YesPress { get; } = new();
    public Signal NoPress { get; } = new();
    public Signal ClosePress { get; } = new();

    /// <summary>The shop behind a message has nothing to show, so the back key goes to the shop and leaves it.</summary>
    public override BackKeyRule BackKey => BackKeyRule.StaysOpen;

    internal static SceneObject Template()
    {
        var view = new ShopUpdatePopup();
        var texts = MenuParts.Group(
            "Canvas",
            0,
            0,
            PopupTemplate.Message("TopMessage", UiRect.Box(0, 36, 330, 70)).Bind(out view._topMessageBox),
            PopupTemplate.Message("MidMessage", UiRect.Box(0, -8, 330, 110)).Bind(out view._midMessageBox),
            ShopLoadingIcon.Template(y: -44).Bind(out view._loadingIcon)
        );
        var panel = PopupTemplate.Panel(
            "Panel",
            400,
            220,
            MenuParts.PanelHeader(Strings.ShopCopy_title, width: 220),
            texts,
            MenuParts.Sprigs(),
            Widgets.Button("NoButton", UiRect.Box(-58, -46, 70, 70), "close", color: "coral"),
            Widgets.Button("YesButton", UiRect.Box(58, -46, 70, 70), "tick", color: "leaf"),
            MenuParts.CloseButton()
        );
        return PopupTemplate.Create(view, panel, backdropIsButton: true);
    }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _loadingIcon.hidden = true;
        AddButtonPressedHandler("YesButton", YesPress.Raise);
        AddButtonPressedHandler("NoButton", NoPress.Raise);
        AddButtonPressedHandler("CloseButton", ClosePress.Raise);
        AddButtonPressedHandler("Overlay", ClosePress.Raise);
    }

    /// <summary>Replaces the message. Before the popup has opened, it is kept until then.</summary>
    public void ShowMessage(string message, bool loading, bool close, bool confirm)
    {
        _message = (message, loading, close, confirm);
        if (_hasSetup)
            ApplyMessage();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        ApplyMessage();
        _hasSetup = true;
    }

    void ApplyMessage()
    {
        var (text, loading, close, confirm) = _message;
        (_topMessageBox.Value, _midMessageBox.Value) = confirm || loading ? (text, "") : ("", text);
        if (loading)
            _loadingIcon.StartLoadAnim();
        else
            _loadingIcon.StopLoadAnim(0.5f);
        Offer("YesButton", confirm);
        Offer("NoButton", confirm);
        Offer("CloseButton", close);
        RequireButton("Overlay").ToggleEnabledInput(close);
    }

    void Offer(string name, bool isOffered)
    {
        var button = RequireButton(name);
        button.Object.Active = isOffered;
        button.ToggleEnabledInput(isOffered);
    }

    /// <summary>Once there is a message, only that decides which buttons respond.</summary>
    public override void EnableAllInputs()
    {
        if (!_hasSetup)
            base.EnableAllInputs();
    }

    public override void OnHideComplete()
    {
        base.OnHideComplete();
        Closed?.Invoke();
    }
}
