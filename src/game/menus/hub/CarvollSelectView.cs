using static Zorvane.GameData;

namespace Zorvane;

/// <summary>The hub, where the player chooses between racing and coding.</summary>
public sealed class CarvollSelectView : HQScreenMenuView
{
    const string Driving = nameof(Driving);
    const string Coding = nameof(Coding);

    BaseScrollMenu _menu = null!;
    ItemFrame _frame = null!;
    GameUIOverlay _topBar = null!;

    /// <summary>False until the screen has shown, and from a choice until that has been answered.</summary>
    bool _canChoose;

    protected override int MenuDepth => 2;

    static bool IsMoreGamesShowing => CrossPromotionalToolManager.Instance!.Showing();

    internal static SceneObject Template()
    {
        var menu = new BaseScrollMenu { ItemTemplate = CarvollSelectItem.Template() };
        var carousel = BaseScrollMenu.Template("CarvollMenu", menu, ItemParts.FrameY, ItemFrame.Template());
        return new SceneObject
        {
            new CarvollSelectView(),
            MenuArt.ScreenCanvas(carousel, CrossPromotionalButton.Template()),
        };
    }

    public override void Setup(ViewManagerBase manager)
    {
        _menu = Object.Require<BaseScrollMenu>("UICanvas/SafeArea/CarvollMenu");
        _menu.OnContinuePressed(HandleItemSelected);
        _menu.Enabled = false;
        _frame = _menu.Object.Require<ItemFrame>("ItemFrame");
        _frame.Hide();
        base.Setup(manager);
        CrossPromotionalToolManager.Instance!.Setup();
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredPackSelectMenu(OverrideBackButton);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _topBar.EnableBackButton();
        BuildMenu();
        _frame.TweenFrame(true, 1);
        _canChoose = true;
        ShowPullNotificationPrePrompt();
        SetIdleVO(VOData.CarvollSelectIdle);
        _canPlayIdle = true;
        PlayIdle();
        ResetIdle();
    }

    void BuildMenu()
    {
        var data = new PackSelectMenuData();
        data.DataItems.Add(
            new CarvollSelectDataItem
            {
                ItemName = Driving,
                LocalisedName = Services.CMS.GetText(Strings.carvoll_driving),
                IconTexture = "racing_carvoll_icon",
                CrestIcon = "driving_carvoll_icon",
                TitleVO = VOData.RacingTitle,
            }
        );
        data.DataItems.Add(
            new CarvollSelectDataItem
            {
                ItemName = Coding,
                LocalisedName = Services.CMS.GetText(Strings.carvoll_coding),
                IconTexture = "coding_carvoll_icon",
                CrestIcon = "code_carvoll_icon",
                TitleVO = VOData.CodingTitle,
            }
        );
        _menu.Enabled = true;
        _menu.SetupItems(data);
        _menu.SetupItems(() =>
        {
            _menu.AnimateItems(true, 0.5f, 0);
            _menu.UpdateItems();
            _menu.MoveToStart(0, animate: false);
        });
    }

    /// <summary>Asks a player who has just arrived about notifications, or else offers the shop's next popup.</summary>
    void ShowPullNotificationPrePrompt()
    {
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.Amazon)
            return;
        var notifications = PullNotificationManager.Instance!;
        if (Services.View.GetLastView() is not (nameof(DifficultySelectView) or nameof(ProfileSelectView)))
            ShowSignpostingPopup();
        else if (
            notifications.CanShowPreNotificationPopup() && GameViews.Find("PullNotificationWarningPopup") is { } prompt
        )
            RequestOverlay(prompt);
        else
        {
            notifications.IncrementAskCounter();
            ShowSignpostingPopup();
        }
        Services.Scene.FromShop = false;
    }

    void ShowSignpostingPopup()
    {
        World.Log.Info("What is the previous scene " + Services.View.GetLastView());
        if (Services.SignPostingManager.GetNextPopupToShow() is not { } offer || Services.Scene.FromShop)
            return;
        var data = new SObject();
        data.AddObject(SignPostingShopPopup.PopupData, offer);
        SendDataToView<SignPostingShopPopup>(data);
        RequestOverlay<SignPostingShopPopup>();
        Services.SignPostingManager.PopupViewed(offer);
        Services.Tracking.TrackEvent(
            ZorvaneTrackingEvents.EVENT_POPUP_VIEWED,
            ZorvaneTrackingEvents.PARAM_SHOP_SIGNPOSTING_ID,
            offer.storeId
        );
    }

    public override void UpdateLoop()
    {
        if (!IsMoreGamesShowing)
            UpdateIdle();
    }

    /// <summary>Has the robot point at the centred mode, as on the pack and level screens.</summary>
    public override void PlayIdle()
    {
        base.PlayIdle();
        if (_canChoose)
            _menu.PulseSelected();
    }

    void HandleItemSelected(BaseScrollMenuDataItem item)
    {
        if (!_canChoose)
            return;
        _canChoose = false;
        World.Log.Info("ITEM SELECTED");
        MonetisationTriggers.Send(
            "CarvollSelected",
            item.ItemName,
            success => ContinueAfterAd((CarvollSelectDataItem)item, success)
        );
    }

    void ContinueAfterAd(CarvollSelectDataItem item, bool success)
    {
        if (!IsShowing || !this.Exists())
            return;
        _canChoose = !success;
        if (!success)
            return;
        VoiceOver.Say([item.TitleVO]);
        var mode = item.ItemName == Driving ? GameModes.Racing : GameModes.Coding;
        Services.Tracking.TrackEvent(
            ZorvaneTrackingEvents.EVENT_GAME_MODE_SELECTED,
            ZorvaneTrackingEvents.PARAM_GAME_MODE,
            mode == GameModes.Racing ? 2 : 1
        );
        GameService.Data.CurrentGameMode = mode;
        Leave(PackSelectView.ScreenFor(mode));
    }

    void OverrideBackButton()
    {
        if (!_canChoose || IsMoreGamesShowing)
            return;
        _canChoose = false;
        World.Log.Info("GO BACK --> Profile Select");
        Leave(typeof(ProfileSelectView));
    }

    void Leave(Type screen) =>
        WhenShown(() =>
        {
            RequestView(screen);
            _topBar.DisableBackButton();
        });

    public override void OnHideStart()
    {
        _frame.TweenFrame(false, 0.5f);
        _menu.HideZV();
        base.OnHideStart();
    }
}
