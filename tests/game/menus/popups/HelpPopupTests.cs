namespace Zorvane.Tests;

public sealed class HelpPopupTests
{
    static void OpenHelp(GameScreen screen)
    {
        screen.Tap("PauseButton");
        screen.Game.Seconds(0.5);
        screen.Tap("HelpButton");
    }

    /// <summary>Returns the pictures that are shown in this time, each with the real time at which it came.</summary>
    static List<(string Picture, double Since)> Watch(World world, double seconds)
    {
        var shown = new List<(string Picture, double Since)>();
        for (var end = world.Time.RealNow + seconds; world.Time.RealNow < end; world.Step())
            if (
                world.Find<HelpPopup>()?.Object.GetInChildren<RawImage>()!.Texture?.Name[..^"_2x".Length] is { } picture
                && picture != shown.LastOrDefault().Picture
            )
                shown.Add((picture, world.Time.RealNow));
        return shown;
    }

    [Fact]
    public void The_steps_loop_over_the_paused_game_and_a_step_without_its_clip_lasts_three_seconds()
    {
        using var screen = new GameScreen(
            2,
            prepare: each => VoiceBundle.Replace(each.World, clip => clip != "HelpCoding_2")
        );
        OpenHelp(screen);
        var shown = Watch(screen.World, 23);
        Assert.Equal([1, 2, 3, 4, 1], shown.Take(5).Select(step => step.Picture[^1] - '0'));
        var firstLine = GameService.Resources.Load<SoundClip>("voiceover.en", "HelpCoding_1")!;
        Assert.Equal(firstLine.Length + 1, shown[1].Since - shown[0].Since, 0.1);
        Assert.Equal(3, shown[2].Since - shown[1].Since, 0.05);
        Assert.True(Services.State.IsPaused());
    }

    [Theory]
    [InlineData("CloseButton", 1)]
    [InlineData("key", 1)]
    [InlineData("key", 0.05)]
    public void Closing_silences_it_and_brings_back_the_pause_popup_whose_closing_resumes(string how, double after)
    {
        using var screen = new GameScreen(2, Difficulty.Easy);
        OpenHelp(screen);
        screen.Game.Seconds(after);
        Assert.True(Services.Sound.HelpVOChannel.IsPlaying("HelpCoding_1"));
        Assert.False(Services.Sound.VOChannel.GetNextAvailableAudioSource().Voice.IsPlaying);
        if (how == "key")
            screen.BackKey();
        else
            screen.Tap(how);
        screen.Game.Seconds(0.5);
        Assert.Null(Services.Sound.HelpVOChannel.GetFirstPlayingVO());
        Assert.True(GameScreen.IsShowing<PauseOverlay>() && Services.State.IsPaused());

        screen.Tap("CloseButton");
        screen.Game.Seconds(0.5);
        Assert.False(Services.State.IsPaused() || screen.Button("PlayButton")!._enabled);
        screen.SolveSection();
    }

    [Fact]
    public void English_speaks_for_a_language_without_clips()
    {
        using var game = new GameWorld(device: new Device { Locale = "ko" });
        game.World.Add(GameScenes.Cameras());
        Services.View.RequestOverlay<HelpPopup>();
        game.Seconds(3.5);
        Assert.True(Services.Sound.HelpVOChannel.IsPlaying("HelpCoding_1"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void With_no_lines_or_more_lines_than_pictures_the_last_picture_stays(int lines)
    {
        using var game = new GameWorld();
        game.World.Add(GameScenes.Cameras());
        Services.View.RequestOverlay<HelpPopup>().CurrentHelpData = new()
        {
            SpritesForStep = ["HelpRacing_2"],
            VOForStep = [.. Enumerable.Repeat("None", lines)],
        };
        Assert.Equal("HelpRacing_2", Assert.Single(Watch(game.World, 10)).Picture);
    }

    [Theory]
    [InlineData(GameData.GameModes.Coding, TWScene.GameScene, "HelpCoding")]
    [InlineData(GameData.GameModes.Racing, TWScene.RacingScene, "HelpRacing")]
    [InlineData(GameData.GameModes.Racing, TWScene.LevelSelect, "HelpRacing")]
    [InlineData(GameData.GameModes.Racing, TWScene.TrackDesigner, "HelpDesigner")]
    [InlineData(GameData.GameModes.Racing, TWScene.VehicleSelector, "HelpVehicles")]
    public void Each_scene_has_a_script_with_all_its_clips_and_pictures(
        GameData.GameModes mode,
        string scene,
        string list
    )
    {
        using var game = new GameWorld();
        var script = game.World.Resource<HelpPopupData>(HelpPopup.ScriptFor(mode, scene))!;
        Assert.NotEmpty(script.VOForStep);
        Assert.Equal(VoiceLines.Of(list), script.VOForStep);
        Assert.Equal(
            script.VOForStep.Count,
            script.SpritesForStep.Count(picture => GameService.Resources.AssetExists(HelpPopup.PictureBundle, picture))
        );
    }
}
