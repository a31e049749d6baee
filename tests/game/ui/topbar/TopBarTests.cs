namespace Zorvane.Tests;

public sealed class TopBarTests : IDisposable
{
    readonly GameScreen _screen = new(2);

    public void Dispose() => _screen.Dispose();

    static GameUIOverlay Bar => Services.View.GetOverlay<GameUIOverlay>()!;

    public sealed class HelpPopup : AbstractView
    {
        public override BackKeyRule BackKey => BackKeyRule.Closes;
    }

    void Add<T>()
        where T : AbstractView, new() =>
        _screen.World.Templates.Add(GameViews.Folder, typeof(T).Name, () => new SceneObject { new T() });

    /// <summary>Returns the names of the bar's visible buttons, followed by its title.</summary>
    static string VisibleParts() =>
        string.Join(
            " ",
            Bar.Object.GetAllInChildren<AbstractButton>()
                .Select(static button => button.Name.Replace("Button", ""))
                .Concat(Bar.Object.GetAllInChildren<Text>().Select(static title => title.Value))
        );

    [Fact]
    public void Each_screen_gets_its_buttons()
    {
        Assert.Equal("Back Pause", VisibleParts());
        Bar.EnteredLevelSelect("Meadow", null);
        Assert.Equal("Back Settings Meadow", VisibleParts());
        (Action Enter, string VisibleParts)[] screens =
        [
            (() => Bar.EnteredMissionSelect(Strings.difficulty_easy, null), "Back Settings Pause Easy"),
            (() => Bar.SetTitle(Strings.difficulty_hard, animate: true), "Back Settings Pause Hard"),
            (Bar.SetPreviousTitle, "Back Settings Pause Easy"),
            (Bar.EnteredGeneralMenu, "Back Settings"),
            (Bar.EnteredTitle, "Parents Settings"),
            (Bar.ShowBackButton, "Back Parents Settings"),
            (Bar.EnteredShop, "Back"),
            (Bar.EnteredIntro, ""),
            (() => Bar.EnteredGame(), "Back Pause"),
            (Bar.DisableBackButton, "Pause"),
            (Bar.EnteredGameComplete, ""),
        ];
        foreach (var (enter, seen) in screens)
        {
            enter();
            Assert.Equal(seen, VisibleParts());
        }
    }

    [Fact]
    public void The_settings_button_pauses_the_game_and_asks_for_a_home_button_in_a_level()
    {
        Bar.EnteredGeneralMenu();
        _screen.Game.Frames(1);
        _screen.Tap("SettingsButton");
        _screen.Game.Frames(3);
        Assert.True(Services.State.IsPaused() && _screen.Button("HomeButton") is not null);
        Assert.EndsWith("SettingsPopupOpened", _screen.TakeEvents());
    }

    [Fact]
    public void The_back_key_closes_the_gate_then_all_popups_and_only_then_goes_back()
    {
        Add<HelpPopup>();
        var backs = 0;
        Bar.EnteredGame(() => backs++);
        _screen.Tap("PauseButton");
        Services.View.RequestOverlay<HelpPopup>();
        Services.View.RequestOverlay<ParentsGate>();
        _screen.Game.Seconds(0.3);
        var open = new List<int>();
        for (var press = 0; press < 3; press++)
        {
            Assert.Equal(0, backs);
            _screen.BackKey();
            _screen.Game.Seconds(0.2);
            // The top bar and the cover are always open.
            open.Add(Services.View.GetCurrentOverlays().Count - 2);
        }
        Assert.Equal([2, 0, 0], open);
        Assert.Equal((1, false), (backs, Services.State.IsPaused()));
    }

    [Fact]
    public void The_pause_popup_freezes_a_run_mutes_without_saving_and_leaves_the_level()
    {
        var sound = Services.Sound;
        _screen.PlaceSolution();
        _screen.Tap("PlayButton");
        _screen.Game.Seconds(0.3);
        _screen.Tap("PauseButton");
        var position = _screen.Engine.Actors[0].Object.Position;
        _screen.Game.Seconds(1.2);
        Assert.Equal(
            (position, -32),
            (_screen.Engine.Actors[0].Object.Position, MathF.Round(sound.BGChannel.GetVolume()))
        );

        sound.VOChannel.Mute(true);
        _screen.Tap("MuteSFX");
        _screen.Tap("MuteMusic");
        Assert.Equal(
            [false, true, true, true, true],
            new[] { sound.VOChannel, sound.HelpVOChannel, sound.SFXChannel, sound.UIChannel, sound.BGChannel }.Select(
                static channel => channel.IsMuted()
            )
        );
        Assert.Equal(
            ("ToggledOn=false", "ToggledOn=true"),
            (_screen.EventParameters("MuteVO"), _screen.EventParameters("MuteMusic"))
        );
        Assert.Equal("icon-sound-off", _screen.Button("MuteSFX")!.Object.Require<Image>("Look/Face/Icon").Sprite!.Name);
        Assert.False(Services.Save.GetActiveProfile().Muted);

        _screen.Tap("HomeButton");
        _screen.UntilUncovered();
        Assert.IsType<LevelSelectView>(Services.View.CurrentScreen);
        Assert.Equal("LevelStarted PausePopupOpened MuteVO MuteMusic LeftGameViaPause", _screen.TakeEvents());
        Assert.Equal(-16, sound.BGChannel.GetVolume(), 0.1f);
    }
}
