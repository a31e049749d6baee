using System.Numerics;
using static Zorvane.MonetisationTrackingEvents;

namespace Zorvane;

/// <summary>
/// Shows the monetisation layer's offer and its error message above all views. Both animate on real time, because an
/// event may come from a paused game.
/// </summary>
public sealed class MonetisationPopup : Component
{
    const float EntryY = -500;
    const float ExitY = -1000;

    internal static readonly Motion ShowMotion = new(0.3f, Ease.InOutQuad) { RealTime = true };
    internal static readonly Motion HideMotion = ShowMotion with { Seconds = 0.1f };

    MonetisationManager _manager = null!;
    SceneObject _canvas = null!;
    CanvasGroup _overlay = null!;
    Tween? _overlayFade;

    /// <summary>The newest offer. The one before it may still be sliding out.</summary>
    Offer? _offer;

    sealed record Offer(UpsellPanel Panel, string BundleID, Action? Closed)
    {
        public bool ButtonsEnabled { get; set; }
    }

    [NotAuthored]
    public MonetisationGenericPopup? ErrorPopup
    {
        get => field.OrNull();
        private set;
    }

    public bool IsShowingPopup => _offer is not null || ErrorPopup is not null;

    internal static SceneObject CanvasTemplate()
    {
        var canvas = Widgets.Canvas("Canvas", ViewLayers.Monetisation);
        canvas.Add(PopupTemplate.Backdrop().With(new BackKeyCatcher { Order = ViewLayers.Monetisation }));
        return canvas;
    }

    protected override void OnCreated()
    {
        _canvas = Object.Require("Canvas");
        _overlay = _canvas.Require<CanvasGroup>("Overlay");
        _overlay.Object.Require<BackKeyCatcher>().Pressed.Add(CloseButtonClicked);
        _overlay.Alpha = 0;
        _overlay.Object.Active = false;
    }

    public void Setup(MonetisationManager manager) => _manager = manager;

    /// <summary>Slides an offer in. Returns false, and never calls back, if its image can't be read.</summary>
    public bool Load(string bundleID, string imagePath, string descriptionKey, Action? closedCallback)
    {
        _manager.Diagnose("image path:: " + imagePath);
        using var file = new WebRequest(Path.GetFullPath(imagePath, World.Files.DataFolder));
        if (file.DecodeTexture() is not { } image)
            return false;
        var panel = World.Templates.Find("resources", "MM/PopupPanel")!.Copy(_canvas).Require<UpsellPanel>();
        panel.Name = "PopupPanel";
        var offer = _offer = new Offer(panel, bundleID, closedCallback);
        panel.Fill(
            image,
            descriptionKey == "" ? null : _manager.Localisation.GetText(descriptionKey),
            _manager.IsOnline() ? GameService.IAPManager.iapData?.GetIAP(bundleID)?.price ?? "" : "",
            _manager.Localisation.GetText("buy_button")
        );
        panel.BuyButton.OnClick(ShopButtonClicked);
        panel.CloseButton.OnClick(CloseButtonClicked);
        panel.PrivacyButton.OnClick(OpenPrivacyPolicy);

        _overlay.Object.Active = true;
        FadeOverlay(1, ShowMotion);
        var rect = panel.Object.Require<UiRect>();
        rect.AnchoredPosition = new Vector2(0, EntryY);
        rect.MoveTo(Vector2.Zero, ShowMotion with { Done = () => offer.ButtonsEnabled = true });
        return true;
    }

    public void CloseButtonClicked()
    {
        if (_offer is not { ButtonsEnabled: true } offer)
            return;
        Dismiss(offer);
        _manager.TrackMonetisationEvent(IAP_POPUP_CANCELLED_EVENT, (IAP_ID_PARAM, offer.BundleID));
    }

    public void ShopButtonClicked()
    {
        if (_offer is not { ButtonsEnabled: true } offer)
            return;
        var data = new SObject();
        data.AddAction(ParentsGate.CompleteCallback, () => HandleGatePassed(offer));
        Services.View.RequestOverlay<ParentsGate>(data);
    }

    public void OpenPrivacyPolicy()
    {
        if (_offer is not { ButtonsEnabled: true })
            return;
        var data = new SObject();
        data.AddString(ParentsGate.URLToOpen, Services.CMS.GetText(Strings.privacy_policy_url));
        data.AddString(ParentsGate.OverlayToOpenOnCancel, nameof(PauseOverlay));
        Services.View.RequestOverlay<ParentsGate>(data);
    }

    /// <summary>Nothing is for sale, so an adult is only led to the shop, and only if that was asked for.</summary>
    void HandleGatePassed(Offer offer)
    {
        if (!offer.ButtonsEnabled)
            return;
        var wantsShop = _manager.CurrentTriggerID == "OpenShop";
        Dismiss(offer);
        if (!wantsShop)
            return;
        if (Services.View.CurrentScreen is TitleView title)
            title.MoveToShop();
        else
            Services.Scene.MoveToScene(TWScene.Shop, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    /// <summary>The callback may load the next offer, which then comes in as this one goes out.</summary>
    void Dismiss(Offer offer)
    {
        Hide();
        offer.Closed?.Invoke();
    }

    /// <summary>Slides the offer out and destroys it, without calling back.</summary>
    public void Hide()
    {
        if (_offer is not { } offer)
            return;
        offer.ButtonsEnabled = false;
        FadeOverlay(0, HideMotion);
        offer.Panel.Object.Require<UiRect>().MoveTo(new Vector2(0, ExitY), HideMotion with { Done = Remove });

        void Remove()
        {
            offer.Panel.Object.Destroy();
            if (!ReferenceEquals(_offer, offer))
                return;
            _offer = null;
            _overlay.Object.Active = false;
        }
    }

    void FadeOverlay(float alpha, Motion motion)
    {
        _overlayFade?.Stop();
        _overlayFade = _overlay.FadeTo(alpha, motion);
    }

    /// <summary>Shows two texts of the game's catalogue. Does nothing while another message is up.</summary>
    public void ShowErrorPopup(string headingKey, string bodyKey, Action? closedCallback)
    {
        if (ErrorPopup is not null)
            return;
        var popup = World
            .Templates.Find("resources", "MM/ErrorPanel")!
            .Copy(_canvas)
            .Require<MonetisationGenericPopup>();
        ErrorPopup = popup;
        popup.SetHeadingText(Services.CMS.GetText(headingKey));
        popup.SetText(Services.CMS.GetText(bodyKey));
        popup.Show(() =>
        {
            // Forgotten first, because the callback may ask for the next message.
            ErrorPopup = null;
            closedCallback?.Invoke();
        });
    }
}
