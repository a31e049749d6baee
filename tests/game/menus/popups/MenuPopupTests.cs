namespace Zorvane.Tests;

public sealed class MenuPopupTests
{
    [Theory]
    [InlineData("1990", "ProfileSelectView", "ParentsGateSuccess ExitPrivacyPolicy", 1)]
    [InlineData("2020", "ProfileSelectView SettingsOverlay", "ParentsGateFailed", 0)]
    [InlineData(null, "ProfileSelectView", "", 0)]
    public void The_settings_open_the_privacy_page_only_through_the_gate(
        string? year,
        string showing,
        string events,
        int pages
    )
    {
        using var player = new MenuPlayer(TWScene.GameMenu);
        player.Press("SettingsButton");
        Assert.Equal("SettingsPopupOpened", player.TakeEvents());
        player.Press("PrivacyButton");
        Assert.Equal(("ProfileSelectView ParentsGate", true), (MenuPlayer.Showing, Services.State.IsPaused()));
        if (year is null)
            player.BackKey();
        else
            player.AnswerGate(year);
        Assert.Equal((showing, events, pages), (MenuPlayer.Showing, player.TakeEvents(), player.OpenedPages.Count));
        Assert.Equal(year == "2020", Services.State.IsPaused());
    }

    [Fact]
    public void The_settings_show_only_buttons_that_lead_somewhere()
    {
        using var player = new MenuPlayer(TWScene.GameMenu);
        player.Press("SettingsButton");
        Assert.All(
            ["Difficulty", "HomeButton", "KidsSafeButton", "PullNotificationButton"],
            (string name) => Assert.Null(player.Button(name))
        );
        player.Game.Tap(0, -175);
        player.Game.Seconds(0.2);
        Assert.False(Services.State.IsPaused());

        GameService.Data.Config.KidsSafeAddress = "https://example.org/safe";
        player.Press("SettingsButton");
        player.Press("KidsSafeButton");
        player.AnswerGate();
        Assert.Equal([new Uri("https://example.org/safe")], player.OpenedPages);
        Assert.EndsWith("ExitKidSafeLogo", player.TakeEvents());
    }

    [Fact]
    public void Over_the_packs_the_settings_change_the_difficulty()
    {
        using var player = new MenuPlayer(TWScene.MainApp, prepare: _ => MenuPlayer.AddPlayer(0, "avatar-owl"));
        MenuPlayer.Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilShown<CodingPackSelectView>();
        player.Press("SettingsButton");
        player.Tap("Difficulty");
        player.Game.Seconds(0.8);
        player.Press("Hard");
        Assert.Equal(
            ("CodingPackSelectView", Difficulty.Hard, false),
            (MenuPlayer.Showing, MenuPlayer.Progress.SelectedDifficulty, Services.State.IsPaused())
        );
    }

    [Theory]
    [InlineData("1990", 1)]
    [InlineData("2020", 0)]
    [InlineData(null, 0)]
    public void The_game_stays_paused_until_the_gate_of_the_pause_popups_privacy_link_has_closed(
        string? year,
        int pages
    )
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        Services.State.PauseGame(true);
        Services.View.RequestOverlay<PauseOverlay>();
        player.Game.Seconds(0.4);
        if (year is null)
        {
            // The gate closes while the pause popup is still fading.
            player.Tap("PrivacyButton");
            player.BackKey();
        }
        else
        {
            player.Press("PrivacyButton");
            Assert.Equal(("TitleView ParentsGate", true), (MenuPlayer.Showing, Services.State.IsPaused()));
            player.AnswerGate(year);
        }
        Assert.Equal((pages, pages > 0), (player.OpenedPages.Count, Services.State.IsPaused()));
        if (pages > 0)
            player.Press("CloseButton");
        Assert.Equal(("TitleView", false), (MenuPlayer.Showing, Services.State.IsPaused()));
    }

    [Fact]
    public void The_information_ends_on_the_last_page_asked_for_however_fast_the_taps_come()
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        player.Press("InfoButton");
        var popup = Services.View.GetOverlay<AppInfoPopup>()!;
        (string Taps, string Text, string Arrows)[] steps =
        [
            ("", Strings.appInfo_overview, "Right"),
            ("RightArrow RightArrow", Strings.appInfo_logic_quote, "Left Right"),
            ("Picture1 Page0 Page5", Strings.appInfo_loops_line2, "Left"),
            ("LeftArrow Picture0", Strings.appInfo_overview, "Right"),
        ];
        foreach (var (taps, text, arrows) in steps)
        {
            foreach (var button in taps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                player.Tap(button);
            player.Game.Seconds(0.7);
            var shown = popup.Object.GetAllInChildren<Text>().FindAll(label => label.EffectiveColor.A == 1);
            Assert.Contains(shown, label => label.Value == Services.CMS.GetText(text));
            Assert.Equal(text == Strings.appInfo_overview ? 2 : 4, shown.Count);
            Assert.Equal(
                arrows,
                string.Join(" ", "Left Right".Split(' ').Where(side => player.Button(side + "Arrow") is not null))
            );
        }
    }

    [Theory]
    [InlineData("YesButton", "yes")]
    [InlineData("NoButton", "no")]
    [InlineData(null, "")]
    public void The_confirmation_gives_one_answer_even_to_a_double_tap(string? button, string expected)
    {
        using var player = new MenuPlayer(TWScene.GameMenu);
        var answers = "";
        var data = new SObject();
        data.AddAction(AreYouSurePopup.TickCallback, () => answers += "yes");
        data.AddAction(AreYouSurePopup.CloseCallback, () => answers += "no");
        Services.View.RequestOverlay<AreYouSurePopup>(data);
        player.Game.Seconds(0.4);
        if (button is null)
            player.BackKey();
        else
        {
            player.Tap(button);
            player.Press("YesButton");
        }
        Assert.Equal((expected, "ProfileSelectView"), (answers, MenuPlayer.Showing));
    }

    [Fact]
    public void Without_data_the_confirmations_yes_goes_back()
    {
        using var player = new MenuPlayer(TWScene.GameMenu);
        Services.View.RequestOverlay<AreYouSurePopup>();
        player.Game.Seconds(0.4);
        player.Tap("YesButton");
        player.UntilShown<TitleView>();
    }
}
