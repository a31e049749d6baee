/*
 * Runs the shop from opening to leaving, with State deciding what a press on the message popup
 * means. Setup subscribes to the store's events, and OnShowStart then requests the store data
 * behind a loading message. Success fills the banner and the carousel through DisplayStoreData,
 * while failure turns the message into a retry question. Choosing an item either leaves for the
 * menus or slides the carousel away for the details overlay, whose Closed callback brings it back.
 * A deep link waits in Progress until RevealItems uses it.
 */
using Tarnwick.IAPs;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The screen of the scene "Shop": the first featured item on a banner, and the others in a carousel. An owned item
/// leads to the pack menus, any other to its details.
/// </summary>
public sealed partial class ShopView : BaseTarnwickView
{
    /// <summary>Data key of the id of the item to scroll to.</summary>
    public const string StoreIDToOpen = nameof(StoreIDToOpen);

    /// <summary>
    /// Heights are relative to a shelf that the template lowers by this same 100. So 100 puts the
    /// carousel at the centre of the screen, and the initial _carouselY of 27 puts it 73 units
    /// below.
    /// </summary>
    const float CentredCarouselY = 100;
    const float HiddenCarouselY = -400;
    const float BannerY = 82;
    const float HiddenBannerY = 500;

    /// <summary>The value of <see cref="_popupY"/> that centres the details.</summary>
    const float Centred = -1;
    const int BackdropPanel = 3;

    /// <summary>
    /// The values are compared as a whole, never combined as flags. LoadStoreData doesn't reset the
    /// state, so InitFail lasts through a retry until the carousel is set up.
    /// </summary>
    public enum ShopState
    {
        Init = 0,
        IapList = 1,
        Details = 2,
        InitFail = 4,
        Empty = 8,
    }

    /// <summary>
    /// While this is true, StoreEmpty returns false even without offers, and the empty message
    /// isn't shown.
    /// </summary>
    public bool showOwnedProducts = true;

    readonly ShopIAPMenuData _data = new();

    [Authored]
    ShopIAPMenu _menu = null!;

    [Authored]
    ShopIAPFeaturedBanner _banner = null!;

    /// <summary>
    /// Resting heights of the carousel and the details beside a banner. DisplayStoreData replaces
    /// both when no item is featured, and HandleItemSelected and OnInfoPopupClosed read them later.
    /// </summary>
    float _carouselY = 27;
    float _popupY = -12;
    ShopUpdatePopup? _updatePopup;
    bool _menuSetup;
    /// <summary>
    /// False only when the shop was opened from the title. It decides where an owned item and the
    /// back button lead.
    /// </summary>
    bool _userProfileLoaded = true;

    public ShopState State { get; private set; }

    static VelmoIAPManager IAPManager => GameService.IAPManager;
    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>The message popup, unless it has started to close.</summary>
    ShopUpdatePopup? UpdatePopup => _updatePopup.OrNull() is { IsHiding: false } popup ? popup : null;

    /// <summary>Opens the shop on an advertised item. On GooglePlay the monetisation layer decides what follows.</summary>
    public static void OpenOn(string storeId, bool fromTitle)
    {
        var data = new SObject();
        data.AddString(StoreIDToOpen, storeId);
        if (fromTitle)
            data.AddBool(TitleView.OpenedFromMainMenu, true);
        // Set before either branch, so that the link is waiting when the scene's view is shown.
        Services.View.SetDataForView<ShopView>(data);
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay)
            MonetisationTriggers.Send("OpenShop", "");
        else
            MoveTo(TWScene.Shop);
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);

    public override void Setup(ViewManagerBase manager)
    {
        MenuMusic.Play();
        base.Setup(manager);
        _menu.OnContinuePressed(HandleItemSelected);
        _menu.Object.Require<UiRect>().AnchoredPosition = new(0, _carouselY);
        Object.Require<HeaderText>("UICanvas/ShopTitleArea").SetText(Services.CMS.GetText(Strings.ShopCopy_StoreTitle));
        // Subscribed before OnShowStart requests the data, so that an immediate result isn't
        // missed. OnHideStart removes both handlers.
        IAPManager.StoreSetupComplete.Add(HandleStoreDataReady);
        IAPManager.StoreSetupFailed.Add(HandleStoreDataFailed);
        Services.Scene.OverrideBackButton(
            true,
            HandleOverrideBackButton,
            SceneManager.CustomBackActionType.NULLIFY_ON_SCENE_LOAD
        );
        RequestOverlay<GameUIOverlay>().EnteredShop();
        RequestOverlay<MenuBackgroundOverlay>().SetActiveBackground(BackdropPanel, animate: true);
        Progress.LoadPackSelect = true;
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _userProfileLoaded = data?.GetBool(TitleView.OpenedFromMainMenu) != true;
        // Kept in Progress because the carousel has no items to scroll to yet.
        if (data?.HasKey(StoreIDToOpen) == true)
            Progress.StoreItemToSelectFromDeeplink = data.GetString(StoreIDToOpen);
        Services.Tracking.TrackEvent(EVENT_SHOP_OPENED, PARAM_GAME_MODE, (int)GameService.Data.CurrentGameMode + 1);
        LoadStoreData();
    }

    public override void OnShowComplete()
    {
        AddButtonPressedHandler("PrivacyButton", HandlePrivacyPolicyPressed);
        AddButtonPressedHandler("InfoButton", () => RequestOverlay<AppInfoPopup>());
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        IAPManager.StoreSetupComplete.Remove(HandleStoreDataReady);
        IAPManager.StoreSetupFailed.Remove(HandleStoreDataFailed);
        base.OnHideStart();
    }

    // Loading, and its messages.

    public void LoadStoreData()
    {
        ShowUpdate(Services.CMS.GetText(Strings.ShopCopy_StoreInit), loading: true, closeButton: false, confirm: false);
        IAPManager.LoadStoreData();
    }

    public void ShowUpdate(string message, bool loading, bool closeButton, bool confirm)
    {
        // An open popup is reused with its handlers, so that one press isn't handled twice. One
        // that is already closing is replaced by a new request.
        if (UpdatePopup is not { } popup)
        {
            _updatePopup = popup = RequestOverlay<ShopUpdatePopup>();
            popup.ClosePress.Add(OnUpdatePopupClosePress);
            popup.YesPress.Add(OnUpdatePopupYesPress);
            popup.NoPress.Add(OnUpdatePopupNoPress);
        }
        popup.ShowMessage(message, loading, closeButton, confirm);
    }

    void HandleStoreDataReady()
    {
        // The menu gets _data before it is filled; DisplayStoreData then refills the same object.
        // CloseUpdate comes last, since it may replace the loading message with the empty one.
        _menu.SetupItems(_data);
        DisplayStoreData();
        CloseUpdate();
    }

    void HandleStoreDataFailed()
    {
        // Without this state the popup's yes and no presses would do nothing.
        State = ShopState.InitFail;
        var message = Services.CMS.GetText(Strings.ShopCopy_StoreInitError);
        ShowUpdate(message, loading: false, closeButton: false, confirm: true);
    }

    public bool StoreEmpty() => !showOwnedProducts && IAPManager.GetInStoreIAPs().Count == 0;

    /// <summary>Closes the message popup or, if there is nothing to show, has it say so.</summary>
    public void CloseUpdate()
    {
        if (UpdatePopup is null)
            return;
        if (!StoreEmpty())
        {
            RequestOverlayClose<ShopUpdatePopup>();
            return;
        }
        State = ShopState.Empty;
        ShowUpdate(Services.CMS.GetText(Strings.ShopCopy_ShopEmpty), loading: false, closeButton: true, confirm: false);
    }

    void OnUpdatePopupClosePress()
    {
        // With nothing to show, closing the message leaves the shop.
        if (State == ShopState.Empty)
            Services.Scene.GoBack(immediate: false);
        else
            CloseUpdate();
    }

    void OnUpdatePopupYesPress()
    {
        if (State == ShopState.InitFail)
            LoadStoreData();
    }

    void OnUpdatePopupNoPress()
    {
        if (State == ShopState.InitFail)
            Services.Scene.GoBack(immediate: false);
    }

    // The catalogue.

    /// <summary>Shows the catalogue. A later call only updates and removes the carousel's items.</summary>
    public void DisplayStoreData()
    {
        if (IAPManager.iapData is not { } catalogue)
            return;
        var offers = catalogue.GetInStoreIAPs();
        // Only the first featured offer gets the banner; further ones stay in the carousel.
        var featured = offers.Find(item => catalogue.IsFeatured(item.storeId));
        var owned = catalogue.iapList.Where(item =>
            showOwnedProducts
            && item is { IsOwned: true, isBundle: false }
            && !catalogue.IsFeatured(item.storeId)
            && item.IsPackWithinExpirationDate()
        );
        _data.DataItems.Clear();
        // Offers come first, then owned packs. With offers A, B and C, of which A is featured, and
        // an owned D, the banner shows A and the carousel B, C, D.
        _data.DataItems.AddRange(offers.Where(item => item != featured).Concat(owned).Select(ShopIAPMenuItemData.Of));

        if (featured is not null)
            _banner.SetupBanner(featured, IAPManager.copy?.GetBannerCopy(featured.storeId));
        else
        {
            (_carouselY, _popupY) = (CentredCarouselY, Centred);
            // Uses the height just stored, so that closing the details later returns the carousel
            // to the same place.
            Slide(_menu, _carouselY, 0.5f);
        }
        Slide(_banner, featured is null ? HiddenBannerY : BannerY, 1);

        if (_menuSetup)
        {
            _menu.UpdateItemList();
            RevealItems();
            return;
        }
        // The flag is set inside the callback, so a call before that still does the full setup.
        // Empty is kept, because CloseUpdate may have set it by then and its close button depends
        // on it.
        _menu.SetupItems(() =>
        {
            _menu.UpdateItems();
            RevealItems();
            _menuSetup = true;
            if (State != ShopState.Empty)
                State = ShopState.IapList;
        });
    }

    void RevealItems()
    {
        _menu.AnimateItems(true, 0.5f, 0);
        var linked = Progress.StoreItemToSelectFromDeeplink;
        if (string.IsNullOrEmpty(linked))
        {
            _menu.MoveToStart(0, animate: false);
            return;
        }
        World.Log.Info("Move to deep linked item " + linked);
        // An id that isn't in the carousel falls back to the current selection.
        if (!_menu.ScrollToItem(linked))
            _menu.MoveToStart(_menu.SelectedIndex, animate: false);
        // Both links are used up here, or the next refresh would jump to the item again.
        Progress.StoreItemToSelectFromDeeplink = Progress.PackToSelectFromDeeplink = "";
    }

    void Slide(Component part, float y, float seconds)
    {
        var rect = part.Object.Require<UiRect>();
        // A slide may still be running, and two would pull the part to different heights.
        World.Tweens.Stop(rect);
        rect.MoveTo(new(0, y), seconds);
    }

    // The player's choices.

    void HandleItemSelected(BaseScrollMenuDataItem dataItem)
    {
        // Ignores further choices while the details are open or the scene is changing.
        if (State == ShopState.Details || Services.View.IsChangingScene)
            return;
        var entry = (ShopIAPMenuItemData)dataItem;
        if (entry.owned)
        {
            // Without a chosen player the menus start with the profiles.
            Progress.LoadPackSelect = _userProfileLoaded;
            MoveTo(TWScene.GameMenu);
            return;
        }
        Services.Tracking.TrackEvent(EVENT_SHOP_PACK_VIEWED_DESCRIPTION, PARAM_SHOP_PACK_ID, entry.iapData.storeId);
        var details = RequestOverlay<ShopInfoPanelOverlay>();
        // Assigned rather than added, so a reused overlay doesn't collect handlers.
        details.Closed = OnInfoPopupClosed;
        details.SetPackData(entry);
        // Centred is a marker and not a height: -1 becomes 0, while -12 is used as it is.
        details.Object.Require<UiRect>("UICanvas/SafeArea/Panel").AnchoredPosition = new(
            0,
            _popupY == Centred ? 0 : _popupY
        );
        Slide(_menu, HiddenCarouselY, 1);
        State = ShopState.Details;
    }

    void OnInfoPopupClosed()
    {
        // The overlay may close after this view has been destroyed.
        if (!this.Exists())
            return;
        Slide(_menu, _carouselY, 1);
        if (State == ShopState.Details)
            State = ShopState.IapList;
    }

    void HandlePrivacyPolicyPressed()
    {
        var data = new SObject();
        data.AddString(ParentsGate.URLToOpen, Services.CMS.GetText(Strings.privacy_policy_url));
        // Sent before the overlay is requested, so that the gate has its address when it opens.
        SendDataToView<ParentsGate>(data);
        RequestOverlay<ParentsGate>();
    }

    void HandleOverrideBackButton()
    {
        // FromShop is set only on the way to the game menu; without a loaded profile the way back
        // is the title's scene.
        if (_userProfileLoaded)
            Services.Scene.FromShop = true;
        MoveTo(_userProfileLoaded ? TWScene.GameMenu : TWScene.MainApp);
        Services.View.GetOverlay<GameUIOverlay>()?.DisableBackButton();
    }
}
