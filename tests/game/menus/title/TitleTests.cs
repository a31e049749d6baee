using System.Numerics;

namespace Zorvane.Tests;

public sealed class TitleTests
{
    [Theory]
    [InlineData(0, -108, 0.9)]
    [InlineData(0, -108, 2)]
    [InlineData(200, -20, 0)]
    public void A_double_tap_on_the_play_button_or_anywhere_leads_to_the_profiles_once(float x, float y, double after)
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        MenuPlayer.Progress.LoadPackSelect = true;
        player.Game.Seconds(after);
        player.Game.Tap(x, y);
        player.Game.Tap(x, y);
        player.UntilShown<ProfileSelectView>();
        Assert.Equal(" > MainApp > GameMenu", Services.Scene.ToString());
        Assert.DoesNotContain(player.Game.Log, line => line.StartsWith("Ignored a move", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("InfoButton", 4)]
    [InlineData("InfoButton", 6)]
    [InlineData("InfoButton", 25)]
    [InlineData("SettingsButton", 25)]
    public void A_double_tap_that_closes_a_popup_does_not_start_the_game(string popup, int pause)
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        player.Game.Seconds(2);
        player.Press(popup);
        var beside = player.World.Display.Size * new Vector2(0.5f, 0.03f);
        for (var i = 0; i < 2; i++)
        {
            player.World.Input.Press(0, beside);
            player.Game.Frames(6);
            player.World.Input.Release(0, beside);
            player.Game.Frames(pause);
        }
        player.Game.Seconds(0.5);
        Assert.Equal(("TitleView", false), (MenuPlayer.Showing, Services.View.IsChangingScene));
        player.Game.Tap(200, -20);
        Assert.True(Services.View.IsChangingScene);
    }

    [Fact]
    public void A_finger_that_slips_off_the_play_button_starts_the_game()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        player.Game.Seconds(2);
        var rim = ZVRobotController.ScreenPointOf(player.Button("PlayButton")!.Object).AsVector2() + new Vector2(88, 0);
        player.World.Input.Press(0, rim);
        player.Game.Frames(2);
        player.World.Input.Move(0, rim + new Vector2(20, 0));
        player.Game.Frames(2);
        player.World.Input.Release(0, rim + new Vector2(20, 0));
        player.Game.Frames(2);
        Assert.True(Services.View.IsChangingScene);
    }

    [Fact]
    public void The_title_speaks_prompts_when_idle_and_hands_its_intro_over_to_the_loop()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        var music = Services.Sound.BGChannel;
        Assert.True(music.IsPlaying(Sounds.mainMusicIntro));
        // The end of another clip must not end the wait for the intro.
        music.OnAudioComplete.Raise(Sounds.musicSoft);
        player.Game.Seconds(8);
        Assert.Equal(["Zorvane", "ZorvaneSubTitle", "PressToStart"], player.Said);
        player.Game.Seconds(3);
        Assert.Equal(4, player.Said.Count);
        player.Until(() => music.IsPlaying(Sounds.mainMusicLoop));
    }

    [Fact]
    public void The_back_key_closes_the_information_and_then_sends_the_game_to_the_background()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        var minimised = 0;
        player.World.MinimiseRequested.Add(() => minimised++);
        player.Press("InfoButton");
        player.Game.Tap(0, -20);
        Assert.Equal("TitleView AppInfoPopup", MenuPlayer.Showing);
        player.BackKey();
        Assert.Equal(("TitleView", 0), (MenuPlayer.Showing, minimised));
        player.BackKey();
        Assert.Equal(("TitleView", 1, false), (MenuPlayer.Showing, minimised, Services.View.IsChangingScene));
    }

    [Theory]
    [InlineData(false, "AppStart:")]
    [InlineData(true, "AppPlay:")]
    public void The_first_visit_and_later_plays_each_have_their_trigger_and_a_refusal_stops_nothing(
        bool hasPlayed,
        string trigger
    )
    {
        using var player = new MenuPlayer(
            TWScene.MainApp,
            prepare: _ => MenuPlayer.Progress.HasSeenAppStartInfo = hasPlayed
        );
        MenuPlayer.Monetisation.Refuses = true;
        player.Game.Seconds(2);
        player.Tap("PlayButton");
        player.UntilShown<ProfileSelectView>();
        Assert.Equal([trigger], MenuPlayer.Monetisation.Asked);
        Assert.True(MenuPlayer.Progress.HasSeenAppStartInfo);
    }

    [Theory]
    [InlineData(TW_BuildPlatforms.GooglePlay, "trigger")]
    [InlineData(TW_BuildPlatforms.iOS, "scene")]
    [InlineData(TW_BuildPlatforms.Amazon, "hidden")]
    public void The_shop_button_follows_the_store(TW_BuildPlatforms store, string expected)
    {
        using var player = new MenuPlayer(TWScene.MainApp, MenuPlayer.Device with { Store = (int)store });
        Assert.Equal(expected == "hidden", player.Button("ShopButton") is null);
        if (expected == "hidden")
            return;
        player.Tap("ShopButton");
        Assert.Equal(expected == "scene", Services.Scene.GetCurrentItem(pop: false) == TWScene.Shop);
        if (expected == "trigger")
            Assert.Contains("OpenShop:", MenuPlayer.Monetisation.Asked);
    }

    [Fact]
    public void The_title_opens_after_menus_that_were_entered_without_it()
    {
        using var player = new MenuPlayer(TWScene.GameMenu);
        player.Press("SettingsButton");
        player.BackKey();
        player.BackKey();
        player.UntilShown<TitleView>();
    }

    [Fact]
    public void While_the_more_games_page_is_open_a_tap_starts_nothing()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        CrossPromotionalToolManager.Instance!.PromoToolOpened.Raise();
        player.Game.Tap(200, -20);
        Assert.False(Services.View.IsChangingScene);
        CrossPromotionalToolManager.Instance.PromoToolClosed.Raise();
        player.Game.Tap(200, -20);
        Assert.True(Services.View.IsChangingScene);
        Assert.Equal("CrossPromotionalToolOpened CrossPromotionalToolClosed", player.TakeEvents());
    }

    [Theory]
    [InlineData("en_GB", false, "logo", 1)]
    [InlineData("fr_FR", true, "Zorvane_logo_french", 0.7f)]
    public void The_logo_follows_the_language_and_the_debug_buttons_the_build(
        string locale,
        bool development,
        string sprite,
        float scale
    )
    {
        using var player = new MenuPlayer(
            TWScene.MainApp,
            MenuPlayer.Device with
            {
                Locale = locale,
                Development = development,
            }
        );
        var logo = Services.View.CurrentScreen!.Object.Require<Image>(
            "TitleHolder/Canvas/Holder/TitleHolder/Title/Sprite"
        );
        Assert.Equal((sprite, scale), (logo.Sprite!.Name, logo.Object.LocalScale.X));
        Assert.Equal(development, player.Button("UnlockAllLevels") is not null);
        if (!development)
            return;
        player.Tap("AutoTest");
        Assert.Equal(
            (true, "AutoTest: on"),
            (MenuPlayer.Progress.AutoTestEnabled, player.Button("AutoTest")!.Label.Value)
        );
    }

    [Fact]
    public void A_steady_frame_of_the_title_allocates_nothing()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        player.Game.Seconds(7);
        Assert.Equal(0, Allocations.Measure(() => player.Game.Frames(2)));
    }

    [Fact]
    public void The_large_heroes_have_the_atlas_of_giants_also_on_a_small_screen()
    {
        using var player = new MenuPlayer(
            TWScene.MainApp,
            prepare: _ => RenderingPlatform.Current = RenderingPlatform.Low
        );
        player.Game.Seconds(1);
        var hero = player.World.FindAll<Character>().Single(each => each.Object.Name == "rennic");
        Assert.Equal("rennic_giant_1x", hero.Atlas!.Name);
    }
}
