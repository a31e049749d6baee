/*
 * Shows one sign-posting popup and leads from it to the shop. The data handed over at the start of
 * showing is kept, and once the popup has opened it supplies the picture, the title and the store
 * id. The yes button and the picture area open the shop on that id, while the close button and the
 * backdrop request closing. Only that second path sets the flag that lets the closed callback run
 * after hiding.
 */
using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>A dated popup of the hub: a picture and a title that lead to an item of the shop.</summary>
public sealed class SignPostingShopPopup : BaseHalvernPopup
{
    /// <summary>Data key of the <see cref="ShopInAppPopupData"/> to show.</summary>
    public const string PopupData = nameof(PopupData);

    [Authored]
    RawImage _popupImage = null!;

    [Authored]
    HeaderText _title = null!;

    ShopInAppPopupData? _popupData;
    Action? _closedCallback;
    bool _closingPopup;

    internal static SceneObject Template()
    {
        var view = new SignPostingShopPopup();
        var picture = new SceneObject("PopupImage") { UiRect.Fill(), new RawImage(), ShopParts.Frame() };
        var yes = Widgets.Button("YesButton", UiRect.Box(0, 0, 72, 72), "next", color: "leaf");
        var panel = PopupTemplate.Panel(
            "Panel",
            450,
            296,
            new SceneObject("Mask") { UiRect.Box(0, -2, 384, 216), picture.Bind(out view._popupImage) },
            MenuParts.PictureButton("HitArea", UiRect.Box(0, -2, 384, 216), new LattixUGUIButton()),
            MenuParts.PanelHeader("", width: 370).Bind(out view._title),
            MenuParts.Sprigs(),
            MenuParts.Group("Yes", 0, -132, yes).With(new Swaying { Swell = new Vector2(0.04f), Seconds = 1.6f }),
            MenuParts.CloseButton()
        );
        return PopupTemplate.Create(view, panel, backdropIsButton: true);
    }

    /// <summary>Sets what runs after the popup's own buttons have closed it. The back key doesn't run it.</summary>
    public void ClosedCallback(Action? callback) => _closedCallback = callback;

    public override void OnShowStart(SObject? data)
    {
        // Null if the data, the key or the expected type is missing; the title and store id then
        // fall back to empty text.
        _popupData = data?.GetObject(PopupData) as ShopInAppPopupData;
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("YesButton", GoToShop);
        AddButtonPressedHandler("HitArea", GoToShop);
        AddButtonPressedHandler("CloseButton", HandleClose);
        AddButtonPressedHandler("Overlay", HandleClose);
        // Without a readable picture only the image object is switched off; the hit area is a
        // separate object and still opens the shop.
        if (ShopParts.ReadPicture(_popupData?.imagePath ?? "") is { } picture)
            _popupImage.ShowCropped(picture);
        else
            _popupImage.Object.Active = false;
        _title.SetText(_popupData?.titleText ?? "");
    }

    string StoreId => _popupData?.storeId ?? "";

    void GoToShop()
    {
        // Presses during a scene change are dropped, so they are neither tracked nor open the shop
        // again.
        if (Services.View.IsChangingScene)
            return;
        Services.Tracking.TrackEvent(EVENT_POPUP_CLICKED_THROUGH, PARAM_SHOP_SIGNPOSTING_ID, StoreId);
        ShopView.OpenOn(StoreId, fromTitle: false);
    }

    void HandleClose()
    {
        // Set before the request, because OnHideComplete reads it to decide on the callback.
        _closingPopup = true;
        RequestOverlayClose<SignPostingShopPopup>();
        Services.Tracking.TrackEvent(EVENT_POPUP_CLOSED, PARAM_SHOP_SIGNPOSTING_ID, StoreId);
    }

    public override void OnHideComplete()
    {
        base.OnHideComplete();
        if (_closingPopup)
            _closedCallback?.Invoke();
    }

    protected override void OnDestroyed()
    {
        // The picture was read for this popup, so its texture is released here; it is null if none
        // was shown.
        _popupImage.Texture?.Release();
        base.OnDestroyed();
    }
}
