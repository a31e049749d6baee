/*
 * Plays through the shop as a user would, with taps, buttons and the back key, and checks what is
 * then on screen. A test writes its catalogue with a TestStore, enters the shop by Open or from
 * the title scene, and reads the result through the static properties. These look up the current
 * screen and overlays at each use, so the menu has to come to rest first, which is the task of
 * Wait.
 */
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;
using static Zorvane.Tests.TestStore;

namespace Zorvane.Tests;

/// <summary>The shop's screen, its messages and an item's details.</summary>
public sealed class ShopTests
{
    /// <summary>
    /// The details test also compares with this path to know when the scene's own VideoPlayer, not
    /// the hosted one, must be running.
    /// </summary>
    const string Film = "Store/storecontent/Images/everything/film.mp4";

    /// <summary>
    /// The cast throws while another screen is current. Message, in contrast, is null when no popup
    /// is open, and tests rely on that.
    /// </summary>
    static ShopView Shop => (ShopView)Services.View.CurrentScreen!;
    static ShopUpdatePopup? Message => Services.View.GetOverlay<ShopUpdatePopup>();
    static ShopIAPFeaturedBanner Banner => Shop.Object.GetInChildren<ShopIAPFeaturedBanner>()!;
    static SceneObject Details => Services.View.GetOverlay<ShopInfoPanelOverlay>()!.Object;

    /// <summary>The carousel's items, with a "+" after each that shows the badge of an owned one.</summary>
    static string Listed =>
        string.Join(
            " ",
            Enumerable
                .Range(0, Carousel.Count)
                .Select(Carousel.GetItem)
                .Select(static item =>
                    item.GetData()!.ItemName + (item.Object.Require("Holder/Owned").Active ? "+" : "")
                )
        );

    /// <summary>
    /// Starts directly in the shop scene. The second that passes lets the catalogue load and the
    /// first display finish.
    /// </summary>
    static MenuPlayer Open(TestStore store)
    {
        var player = new MenuPlayer(TWScene.Shop, store.Device, shipped: store.Shipped);
        player.Game.Seconds(1);
        return player;
    }

    /// <summary>
    /// The two frames let the action take effect before UntilSettled looks, as the menu might
    /// otherwise still count as settled from before. The rest of the time is for movements that go
    /// on afterwards.
    /// </summary>
    static void Wait(MenuPlayer player, Action action)
    {
        action();
        player.Game.Frames(2);
        player.UntilSettled();
        player.Game.Seconds(0.8);
    }

    /// <summary>
    /// Tells the layouts apart: the carousel stands at 100 in the list and at -400 while an item's
    /// details are open.
    /// </summary>
    static float HeightOf(Component part) => part.Object.Require<UiRect>().AnchoredPosition.Y;

    /// <summary>
    /// Of the six items, "*owned" and the owned bundle appear nowhere. The banner passes over
    /// "*owned" and takes "*first", which then leaves the carousel. "*second" and "offer" can be
    /// bought and so precede "owned", which was written first.
    /// </summary>
    [Fact]
    public void The_first_featured_offer_is_on_the_banner_and_offers_come_before_owned_items()
    {
        var bundle = Item("bundle", "TutorialPack", "OrchardPack");
        bundle.isBundle = true;
        var featured = Item("*first");
        featured.storeFolder = "included";
        using var store = new TestStore(
            Item("owned", "OrchardPack"),
            Item("*owned", "TutorialPack"),
            bundle,
            featured,
            Item("*second"),
            Item("offer")
        );
        using var player = Open(store);
        Assert.Equal(("*first", "*second offer owned+"), (Banner.data!.storeId, Listed));
        Assert.NotNull(Banner.Object.Require<RawImage>().Texture);
        Assert.Null(Message);
        player.Game.Seconds(1);
        // A shop at rest must allocate nothing per frame. The second before this keeps the end of
        // the opening out of the measurement.
        Assert.Equal(0, Allocations.Measure(() => player.Game.Frames(30)));

        // A second display removes and updates items, and adds none.
        var items = GameService.IAPManager.iapData!.iapList;
        items.RemoveAll(static item => item.storeId is "*first" or "*second");
        // The pack is installed, so this item changes from an offer to an owned one and must gain
        // the badge.
        items.Find(static item => item.storeId == "offer")!.packIdList.Add("HarbourPack");
        items.Insert(0, Item("new"));
        Shop.DisplayStoreData();
        player.Game.Seconds(1.1);
        // "new" stands first in the data but is missing here, since the second display makes no
        // carousel item for it. With no featured offer left, the banner rests at 500.
        Assert.Equal(("offer+ owned+", 500, 100), (Listed, HeightOf(Banner), HeightOf(Carousel)));
    }

    [Fact]
    public void The_catalogue_is_reused_for_two_minutes_and_no_message_stays()
    {
        using var store = new TestStore(Item("a"));
        using var player = new MenuPlayer(TWScene.MainApp, store.Device, shipped: store.Shipped);
        // The game has already started with "a" alone, so "b" can appear only through a new load.
        store.Sell(Item("a"), Item("b"));
        // The seconds add up: after 119 the old catalogue still serves, and one more makes 120,
        // when it is read again. The clock moves just by these steps, which makes the limit exact.
        foreach (var (seconds, expected) in ((int, string)[])[(119, "a"), (1, "a b")])
        {
            store.Now += TimeSpan.FromSeconds(seconds);
            Wait(player, () => player.Tap("ShopButton"));
            Assert.Equal((expected, null, "ShopOpened"), (Listed, Message, player.TakeEvents()));
            Wait(player, () => player.Tap("BackButton"));
            Assert.Equal(nameof(TitleView), Showing);
        }
    }

    /// <summary>
    /// With fromTitle set, a tap on the owned item leads to the choice of a player first. Otherwise
    /// both the tap and the back key lead to the packs.
    /// </summary>
    [Theory]
    [InlineData(true, "item", nameof(ProfileSelectView))]
    [InlineData(false, "item", nameof(CodingPackSelectView))]
    [InlineData(false, "back", nameof(CodingPackSelectView))]
    public void The_shop_leads_to_the_packs_only_if_a_player_has_been_chosen(bool fromTitle, string tap, string screen)
    {
        using var store = new TestStore(Item("a"), Item("b", "OrchardPack"));
        using var player = new MenuPlayer(TWScene.MainApp, store.Device, shipped: store.Shipped);
        Wait(player, () => ShopView.OpenOn("b", fromTitle));
        player.UntilCarouselRests();
        // The requested id is used up by the selection. If it stayed, a later visit would find it
        // again.
        Assert.Equal(("b", ""), (Carousel.GetSelected()!.ItemName, Progress.StoreItemToSelectFromDeeplink));
        Wait(player, tap == "item" ? () => player.Game.Tap(0, 0) : player.BackKey);
        player.Until(() => Showing == screen);
        // FromShop is set when the player leaves by the back key, but not after a tap on the item.
        Assert.Equal(tap == "back", Services.Scene.FromShop);
    }

    /// <summary>
    /// The pack's name speaks of racing, yet the mode must remain Coding: the item doesn't switch
    /// it.
    /// </summary>
    [Fact]
    public void An_owned_item_leads_to_the_packs_of_the_current_mode()
    {
        using var store = new TestStore(Item("a", "RacingHarbourPack"));
        using var player = Open(store);
        Wait(player, () => player.Game.Tap(0, 0));
        player.UntilShown<CodingPackSelectView>();
        Assert.Equal(GameData.GameModes.Coding, GameService.Data.CurrentGameMode);
    }

    [Theory]
    [InlineData("YesButton", nameof(ShopView))]
    [InlineData("NoButton", nameof(CodingPackSelectView))]
    [InlineData("back key", nameof(CodingPackSelectView))]
    public void After_a_failure_the_player_tries_again_or_leaves(string answer, string screen)
    {
        using var store = new TestStore();
        store.WriteData("{");
        using var player = Open(store);
        // The same tap closes the message of an empty shop, but here it must leave the popup open,
        // for YesButton is pressed next. That retry meets the file that is still damaged and ends
        // in InitFail again.
        player.Game.Tap(-300, 100);
        player.Press("YesButton");
        Assert.Equal((ShopView.ShopState.InitFail, null), (Shop.State, player.Button("CloseButton")));
        // The file is mended before the answer, so YesButton now loads "a", while the other two
        // answers leave the shop regardless.
        store.Sell(Item("a"));
        Wait(player, answer == "back key" ? player.BackKey : () => player.Tap(answer));
        player.Until(() => Showing == screen);
        Assert.Null(Message);
        if (answer == "YesButton")
            Assert.Equal((ShopView.ShopState.IapList, "a"), (Shop.State, Listed));
    }

    [Fact]
    public void An_empty_shop_says_so_and_closing_the_message_leaves_it()
    {
        using var store = new TestStore(Item("owned", "OrchardPack"));
        using var player = Open(store);
        // The one item is owned, so hiding owned products and loading again leaves nothing to
        // list. The missing YesButton shows that this message offers no retry.
        Shop.showOwnedProducts = false;
        Wait(player, Shop.LoadStoreData);
        Assert.Equal(("", null), (Listed, player.Button("YesButton")));
        Assert.Equal(
            Services.CMS.GetText(Strings.ShopCopy_ShopEmpty),
            Message!.Object.Require<Text>("Canvas/SafeArea/Panel/Canvas/MidMessage").Value
        );
        Wait(player, () => player.Game.Tap(-300, 100));
        player.UntilShown<CodingPackSelectView>();
    }

    [Fact]
    public void An_item_without_an_icon_cant_be_chosen_and_the_privacy_page_needs_the_gate()
    {
        var item = Item("a");
        item.storeFolder = "nowhere";
        using var store = new TestStore(item);
        using var player = Open(store);
        // The folder has no icon, so this tap must open no details. The check below would
        // otherwise find their overlay next to ShopView.
        Wait(player, () => player.Game.Tap(0, 0));
        player.Press("PrivacyButton");
        Assert.Equal(("ShopView ParentsGate", 0), (Showing, player.OpenedPages.Count));
        player.AnswerGate();
        Assert.Single(player.OpenedPages);
    }

    /// <summary>
    /// The pictures take turns of two seconds and start over if there is no video. A missing
    /// picture is skipped: "gone.jpg race.jpg" shows race alone. A path plays the film and a number
    /// the hosted video, while other text is ignored. Without a single usable picture the video
    /// isn't reached either.
    /// </summary>
    [Theory]
    [InlineData("orchard.jpg race.jpg harbour.jpg", "", "orchard race harbour orchard")]
    [InlineData("orchard.jpg", Film, "orchard film film film")]
    [InlineData("gone.jpg race.jpg", "", "race race race race")]
    [InlineData("race.jpg", "1234", "race hosted hosted hosted")]
    [InlineData("race.jpg", "no number", "race race race race")]
    [InlineData("gone.jpg", "1234", "none none none none")]
    public void The_details_show_a_picture_every_two_seconds_and_then_the_video(
        string images,
        string video,
        string expected
    )
    {
        var item = Item("a");
        (item.storeImages, item.storeVideo) = ([.. images.Split(' ')], video);
        using var store = new TestStore(item);
        using var player = Open(store);
        player.TakeEvents();
        // The second tap falls on the opening details and must not open them again, so the event
        // is expected once.
        player.Game.Tap(0, 0);
        player.Game.Tap(0, 0);
        var viewer = Details.Require("UICanvas/SafeArea/Panel/PreviewImage");
        var hosted = viewer.GetInChildren<HostedVideoPlayer>()!;
        var shown = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            // The samples fall at 1, 3, 5 and 7 seconds, in the middle of each turn, where a small
            // delay can't change the picture seen.
            player.Game.Seconds(i == 0 ? 1 : 2);
            var name = Path.GetFileNameWithoutExtension(viewer.Require<RawImage>().Texture?.Name);
            shown.Add(hosted.IsPlaying ? "hosted" : name ?? "none");
        }
        Assert.Equal((expected, "ShopViewedPackDescription"), (string.Join(" ", shown), player.TakeEvents()));
        Assert.Equal(
            (video == Film, -400),
            (viewer.Get<VideoPlayer>() is { IsPlaying: true, Loop: true }, HeightOf(Carousel))
        );

        player.Tap("CloseButton");
        // Closing has to stop both kinds of player, or a video would run on behind the list.
        Assert.False(hosted.IsPlaying || viewer.Get<VideoPlayer>() is { IsPlaying: true });
        player.Game.Seconds(1.1);
        Assert.Equal((nameof(ShopView), ShopView.ShopState.IapList, 100), (Showing, Shop.State, HeightOf(Carousel)));
    }

    /// <summary>
    /// The code travels as text in the popup's data. 404 has a text of its own, and 77, which has
    /// none, gets the generic one.
    /// </summary>
    [Theory]
    [InlineData("404", Strings.error_code_404)]
    [InlineData("77", Strings.error_code_generic)]
    public void The_retry_popup_shows_the_text_of_its_code(string code, string key)
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        var data = new SObject();
        data.AddString(ShopRetryPopup.ErrorMsg, code);
        var popup = Services.View.RequestOverlay<ShopRetryPopup>(data);
        player.Game.Seconds(0.7);
        Assert.Equal(Services.CMS.GetText(key), popup.Object.Require<Text>("UICanvas/SafeArea/Panel/ErrorMsg").Value);
        player.Press("CloseButton");
        Assert.Equal(nameof(TitleView), Showing);
    }
}
