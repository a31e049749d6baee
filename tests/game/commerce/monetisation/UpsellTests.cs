/*
 * Follows purchase offers from the event to their end, first in a bare Campaign and then through
 * the real menus. The Campaign tests check the timing and tracking of the popup and when it offers
 * a purchase. The MenuPlayer tests switch on realMonetisation and drive whole paths by pressing
 * buttons: into a level behind a rewarded advert, and from the title through the age gate to the
 * shop. Files that such a game should find have to lie in its data folder before the player is
 * created.
 */
using static Zorvane.Tests.Campaign;

namespace Zorvane.Tests;

public sealed class UpsellTests
{
    [Fact]
    public void Two_offers_follow_each_other_in_a_paused_game_and_ignore_early_taps()
    {
        using var game = new Campaign(Trigger("IAP"), Trigger("IAP", 1, it => it.IAPBundleID = "other"));
        // The game is paused before the offers come, so the popup's own timing has to work without
        // the game's clock.
        Services.State.PauseGame(true);
        game.Send();
        game.Game.Seconds(0.2);
        // At 0.2 seconds the tap is ignored, and no cancel is logged. The same tap counts at 0.3.
        game.Tap("CloseButton");
        Assert.Equal($"IAPPopupShown(IAPID={Product})", game.TakeEvents("IAP"));
        game.Game.Seconds(0.1);
        game.Tap("CloseButton");
        // The second offer is logged as shown before the first is logged as cancelled, and this
        // comparison depends on that order.
        Assert.Equal($"IAPPopupShown(IAPID=other) IAPPopupCancelled(IAPID={Product})", game.TakeEvents("IAP"));
        game.Game.Seconds(0.3);
        Assert.Empty(game.Answers);
        game.Tap("CloseButton");
        // The answer comes with the tap on the last offer, while the popup is still visible. It is
        // gone 0.1 seconds later.
        Assert.Equal((true, true), (Assert.Single(game.Answers), game.Manager.IsShowingPopup));
        game.Game.Seconds(0.1);
        // A null hit in the middle of the screen shows that no leftover of the popup still catches
        // taps.
        Assert.Equal((false, null), (game.Manager.IsShowingPopup, game.World.Ui.HitTest(game.World.Display.Size / 2)));
    }

    /// <summary>
    /// Either lack hides both the button and the price box: no connection, or a product without a
    /// price.
    /// </summary>
    [Theory]
    [InlineData(Product, true, true)]
    [InlineData(Product, false, false)]
    [InlineData("unknown", true, false)]
    public void Buying_is_offered_only_online_and_with_a_price(string product, bool isOnline, bool isOffered)
    {
        using var game = new Campaign(
            new() { Triggers = [Trigger("IAP", 0, it => it.IAPBundleID = product)] },
            isOnline: isOnline
        );
        game.Game.Seconds(0.5);
        game.Send();
        var panel = game.Manager.Object.Require("Canvas/PopupPanel/PopupPanel");
        Assert.Equal((isOffered, isOffered), (panel.Require("BuyButton").Active, panel.Require("PriceBox").Active));
    }

    [Fact]
    public void With_the_sample_campaign_a_level_starts_only_after_its_advert_was_watched()
    {
        using var data = new TemporaryFolder();
        // File.Copy doesn't create folders, so this one must exist first.
        Directory.CreateDirectory(data[MonetisationManager.LOCAL_FOLDER]);
        var sample = Path.Combine(TestPaths.Repository, "assets/bundles/resources/texts/MM/sampleConfig.txt");
        File.Copy(sample, data[MonetisationManager.LOCAL_CONFIG_PATH]);
        using var player = new MenuPlayer(TWScene.MainApp, data: data.Path, realMonetisation: true);
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilShown<LevelSelectView>();

        player.Choose("Level1.json");
        // The back key doesn't end the advert at once but brings up the warning, whose LeaveButton
        // then does.
        player.BackKey();
        player.Game.Tap(player.Button("LeaveButton")!.Object);
        // Leaves time for a level to open wrongly before checking that the selection is still
        // shown.
        player.Game.Seconds(2);
        Assert.Equal(nameof(LevelSelectView), MenuPlayer.Showing);
        Assert.Contains("AdSkipped", player.TakeEvents());

        player.Game.Tap(0, 0);
        player.UntilShown<GameEngineView>();
        Assert.Contains("AdCompleted", player.TakeEvents());
    }

    [Fact]
    public void The_titles_shop_button_leads_through_the_offer_and_the_gate_to_the_shop()
    {
        using var player = new MenuPlayer(TWScene.MainApp, realMonetisation: true);
        player.Press("ShopButton");
        player.Press("BuyButton");
        // Goes back from the gate to the offer, so BuyButton can be pressed a second time.
        player.BackKey();
        player.Press("BuyButton");
        // The pad is tapped, to prove that the gate lies above the offer.
        foreach (var digit in "1990")
            player.Tap($"Key{digit}");
        player.Tap("KeyEnter");
        player.Until(() => MenuPlayer.Showing == "ShopView");
        Assert.Equal(
            (true, false),
            (Services.monetisationManager!.IsReady(), Services.monetisationManager.IsShowingPopup)
        );
        // Going on to the shop closes the offer too, but that must not be tracked as a
        // cancellation.
        Assert.DoesNotContain("IAPPopupCancelled", player.TakeEvents());
    }
}
