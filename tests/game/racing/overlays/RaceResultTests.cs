/*
 * Plays races to their end and checks the result: its counters and awards, the events and voice
 * lines, the saved progress and the scene that each button leads to. The tests make their own
 * RaceScreen, with a short track, a data folder or a prepare step where needed, and DriveUntil
 * runs the race until the wanted overlay shows. Destination reads the latest scene request without
 * removing it, so it can be checked before that scene has loaded. Where the monetisation layer
 * matters, a test makes it refuse first and then accept.
 */
using Zorvane.Racing;
using static Zorvane.Tests.RaceScreen;

namespace Zorvane.Tests;

/// <summary>Plays races to their end, and takes each way out of the result.</summary>
public sealed class RaceResultTests
{
    /// <summary>
    /// Stands for the last level of the pack in the test data. Real level numbers there start at 1,
    /// so 0 is free for it.
    /// </summary>
    const int Last = 0;

    static ZVData Progress => MenuPlayer.Progress;

    /// <summary>The scene that was requested last.</summary>
    static string? Destination => Services.Scene.GetCurrentItem(pop: false);

    /// <summary>
    /// Reads the labels in the order score, best score, time; tests pick the best score by its
    /// index 1.
    /// </summary>
    static string[] Counters(AbstractView result) =>
        [
            .. ((string[])["Score", "HiScore", "Time"]).Select(name =>
                result.Object.Require<Text>($"Canvas/SafeArea/Panel/{name}/Label").Value
            ),
        ];

    /// <summary>
    /// Counts the stars that have grown to exactly full size. One that is still growing is left
    /// out, so let the animation finish before calling this.
    /// </summary>
    static int AwardsShown(AbstractView result) =>
        result
            .Object.Require("Canvas/SafeArea/Panel/Awards/Stars")
            .Children.Count(static star => star.LocalScale.X == 1);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_full_race_gives_a_reward_then_the_result_and_is_remembered_after_a_restart(bool hasVoice)
    {
        // Both races use this folder, which is how the second one finds the progress of the first.
        // It is deleted when the test ends.
        using var data = new TemporaryFolder();
        int score;
        // The first race is disposed at the end of this block, before the second opens the same
        // data, which makes it a restart.
        using (
            var race = new RaceScreen(
                data: data.Path,
                prepare: player => VoiceBundle.Replace(player.World, _ => hasVoice)
            )
        )
        {
            race.DriveUntil<SandboxRewardOverlay>();
            Assert.Null(Overlay<RacingUIOverlay>());
            Assert.Null(race.World.Find<DriverDisplay>());
            race.Seconds(2.5);
            // At 2.5 seconds the reward still has the screen to itself; by 4.5 the result must
            // have followed.
            Assert.Null(Overlay<RacingCompleteOverlay>());
            race.Seconds(2);
            var result = Overlay<RacingCompleteOverlay>()!;
            score = race.Engine.Score;
            // This is the first race on fresh data, so its score is the best score too.
            Assert.Equal([$"{score}", $"{score}", race.Engine.LapTime], Counters(result));
            Assert.Equal(3, AwardsShown(result));
            Assert.Equal("DrivingStarted RacingLevelCompleted RacingTrackPieceUnlocked", race.Player.TakeEvents());
            Assert.Equal("TrackPiece=101", race.Player.EventParameters["RacingTrackPieceUnlocked"]);
            Assert.Contains(
                $"RacingMode=1 StarsCollected={score} MissionTargetsCollected=3",
                race.Player.EventParameters["RacingLevelCompleted"]
            );
            race.Seconds(5);
            Assert.Contains("OutroNextLevelIdle", race.Player.Said);
            // The log must name a missing clip exactly when the voices have been left out; the
            // race itself runs the same in both cases.
            Assert.Equal(
                hasVoice,
                !race.Player.Game.Log.Exists(static line => line.EndsWith("\" is missing", StringComparison.Ordinal))
            );
            race.Player.Tap("ContinueButton");
            Assert.Equal(TWScene.TrackDesigner, Destination);
        }

        // A worse race after a restart keeps the best score, and wins nothing again.
        using var again = new RaceScreen(track: Short(), data: data.Path);
        var worse = again.DriveUntil<RacingCompleteOverlay>();
        again.Seconds(2);
        // The short track has to give a lower score than the full one, or the checks on the kept
        // best score would prove nothing.
        Assert.InRange(again.Engine.Score, 0, score - 1);
        Assert.Equal(($"{score}", 0), (Counters(worse)[1], AwardsShown(worse)));
        Assert.DoesNotContain("RacingTrackPieceUnlocked", again.Player.TakeEvents());
        again.Player.Until(() => again.Player.Said.Contains("OutroObjectivesFail"));
    }

    /// <summary>
    /// Continuing moves the selection on, from level 1 to 2, except after the last level, which
    /// leads to the level select. The menu button keeps the level, and a sandbox race returns to
    /// the sandbox menu whichever button is used.
    /// </summary>
    [Theory]
    [InlineData(1, false, "ContinueButton", TWScene.TrackDesigner, 2, "RacingLevelComplete:")]
    [InlineData(Last, false, "ContinueButton", TWScene.LevelSelect, Last, "RacingLevelComplete:")]
    [InlineData(1, false, "MenuButton", TWScene.LevelSelect, 1, "RacingLevelHome:")]
    [InlineData(1, true, "ContinueButton", TWScene.SandboxMenu, 1, "RacingLevelComplete:Sandbox")]
    [InlineData(1, true, "MenuButton", TWScene.SandboxMenu, 1, "RacingLevelHome:Sandbox")]
    public void A_way_out_waits_for_the_monetisation_layer_and_is_taken_once(
        int level,
        bool isSandbox,
        string button,
        string scene,
        int selected,
        string trigger
    )
    {
        using var race = new RaceScreen(prepare: _ =>
        {
            RaceScreen.Racing.SelectTrack(ZVRacingData.TUTORIAL_PACK, FileOf(level));
            // Set after SelectTrack, so the pack and the level stay selected while the race itself
            // is driven on the short track.
            RaceScreen.Racing.CurrentTrack = Short().ToJson();
            RaceScreen.Racing.CurrentMode = isSandbox ? RacingEngineMode.Sandbox : RacingEngineMode.Premade;
        });
        var result = race.DriveUntil<RacingCompleteOverlay>();
        Assert.Equal(!isSandbox, result.Object.Require("Canvas/SafeArea/Panel/Awards").Active);
        Assert.Equal(
            isSandbox,
            race.Player.EventParameters["DrivingStarted"].Contains("PackName=200", StringComparison.Ordinal)
        );
        // Forgets what was asked on the way here, so the count below covers the taps in this test.
        MenuPlayer.Monetisation.Asked.Clear();
        MenuPlayer.Monetisation.Refuses = true;
        race.Player.Tap(button);
        // After a refusal the latest request is still the race's own scene, so the result stays
        // open.
        Assert.Equal(TWScene.RacingScene, Destination);

        MenuPlayer.Monetisation.Refuses = false;
        race.Player.Tap(button);
        // The way out has been taken by now, and a further tap must change neither the destination
        // nor the number of questions.
        race.Player.Tap("ContinueButton");
        Assert.Equal((scene, FileOf(selected)), (Destination, Progress.SelectedLevel));
        // One question was refused and one accepted; the accepted one, at index 1, carries the
        // trigger.
        Assert.Equal(2, MenuPlayer.Monetisation.Asked.Count);
        Assert.StartsWith(trigger, MenuPlayer.Monetisation.Asked[1]);

        // Turns a level number into its file: 1 gives Pack[0], 2 gives Pack[1], and Last gives the
        // final entry.
        static string FileOf(int number) =>
            GameService.FileManager.GetPackDataManifest(ZVRacingData.TUTORIAL_PACK)!.Pack[
                number == Last ? ^1 : number - 1
            ];
    }

    [Fact]
    public void A_due_change_of_difficulty_is_offered_on_the_way_to_the_next_level()
    {
        using var race = new RaceScreen(track: Short());
        race.DriveUntil<RacingCompleteOverlay>();
        // Set while the result is showing, so the offer has to be noticed on leaving it.
        Progress.RequestChangeDifficulty = true;
        race.Player.BackKey();
        Assert.Equal("RacingSceneView DifficultyChangePopup", MenuPlayer.Showing);
        // Closing the offer without a choice still leads on: the selection is the second level,
        // index 1, and the request has been used up.
        race.Player.BackKey();
        Assert.Equal(
            (TWScene.TrackDesigner, 1, false),
            (Destination, Progress.SelectedLevelIndex, Progress.RequestChangeDifficulty)
        );
    }

    [Fact]
    public void The_difficulty_can_be_changed_from_the_result()
    {
        using var race = new RaceScreen(track: Short());
        race.DriveUntil<RacingCompleteOverlay>();
        // Changed behind the result's back with tracking off, so that choosing Easy below is a
        // real change.
        Progress.SetDifficulty(Difficulty.Medium, track: false, manual: false);
        race.Player.Tap("ChangeDifficultyButton");
        race.Seconds(1);
        Assert.Equal("RacingSceneView DifficultyChangePopup", MenuPlayer.Showing);
        Assert.Equal("DifficultyChangeIdle", race.Player.Said[^1]);
        race.Player.Tap("Easy");
        Assert.Equal(
            (TWScene.LevelSelect, Difficulty.Easy, 1),
            (Destination, Progress.SelectedDifficulty, Progress.AmountOfMediumLevelsPlayed)
        );
    }

    [Theory]
    [InlineData("TrackButton", TWScene.TrackDesigner, 1)]
    [InlineData("VehicleButton", TWScene.VehicleSelector, 2)]
    [InlineData("RacingButton", TWScene.RacingScene, 3)]
    public void A_replay_choice_can_be_refused_and_is_accepted_once(string button, string scene, int stage)
    {
        using var race = new RaceScreen(track: Short());
        race.DriveUntil<RacingCompleteOverlay>();
        race.Player.Press("ReplayButton");
        race.Seconds(0.3);
        // Empties the list of events, so that the later check sees just what the replay choice
        // sends.
        race.Player.TakeEvents();
        MenuPlayer.Monetisation.Refuses = true;
        race.Player.Tap(button);
        MenuPlayer.Monetisation.Refuses = false;
        race.Player.Tap(button);
        // A second choice after an accepted one must do nothing, so the destination and the single
        // event stay those of the first.
        race.Player.Tap("TrackButton");
        Assert.Equal((scene, "RacingReplayPressed"), (Destination, race.Player.TakeEvents()));
        Assert.EndsWith($"StageSelectedToReplay={stage}", race.Player.EventParameters["RacingReplayPressed"]);
        Assert.Matches(@"^RacingLevelReplay:\d+0$", MenuPlayer.Monetisation.Asked[^1]);
        // The other two rows end here; choosing the race again stays in the same kind of scene, so
        // the new race can be checked as well.
        if (scene != TWScene.RacingScene)
            return;

        var first = race.Engine;
        // The destination has the same name as the scene being left, so the new race is known by
        // its different engine, and is ready once that has a vehicle.
        race.Player.Until(() => race.World.Find<RacingGameEngine>() is { Vehicle: not null } next && next != first);
        race.UntilDriving();
        Assert.Equal(
            ("RacingLevelStarted DrivingStarted", "RacingSceneView"),
            (race.Player.TakeEvents(), MenuPlayer.Showing)
        );
        Assert.EndsWith("SectionStartedIn=3", race.Player.EventParameters["RacingLevelStarted"]);
    }

    [Fact]
    public void The_replay_popup_explains_each_choice_and_every_way_of_closing_it_leads_back_to_the_result()
    {
        using var race = new RaceScreen(track: Short());
        var before = Counters(race.DriveUntil<RacingCompleteOverlay>());
        var said = new List<string>();
        // Records the clips from here on, so that the lines spoken earlier in the race aren't
        // counted.
        Services.Sound.VOChannel.OnAudioStarted.Add(said.Add);
        race.Player.Press("ReplayButton");
        race.Seconds(26);
        // The clips are grouped by the list they belong to, and three different ones of that list
        // must have been heard, one for each choice.
        Assert.Equal(3, said.Where(static clip => VoiceLines.ListOf(clip) == "OutroReplaySpecific").Distinct().Count());

        // Closes the popup by its button, by a tap at a point beside it and by the back key, each
        // with the same outcome.
        foreach (
            var close in (Action[])
                [() => race.Player.Tap("CloseButton"), () => race.Player.Game.Tap(-320, 170), race.Player.BackKey]
        )
        {
            close();
            race.Seconds(0.7);
            Assert.Equal("RacingSceneView RacingCompleteOverlay", MenuPlayer.Showing);
            Assert.Equal(before, Counters(Overlay<RacingCompleteOverlay>()!));
            // The first replay cut the result off in its jingle.
            Assert.True(Services.Sound.BGChannel.IsPlaying(Sounds.mainMusicLoop));
            // Opens the popup again for the next way of closing it; after the last way it is left
            // open.
            race.Player.Tap("ReplayButton");
            race.Seconds(0.7);
        }
    }

    [Fact]
    public void Leaving_the_scene_during_the_reward_does_not_lead_to_the_sandbox()
    {
        using var race = new RaceScreen();
        race.DriveUntil<SandboxRewardOverlay>();
        // The request comes while the reward is still up, so nothing that the reward would do next
        // may switch the game to the sandbox after the scene has changed.
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        race.Player.UntilShown<LevelSelectView>();
        Assert.False(RaceScreen.Racing.IsSandbox);
    }

    [Fact]
    public void Every_vehicle_driver_and_rival_has_its_pictures_and_sounds()
    {
        // No race is needed: the assets are loaded straight from their bundles, so a missing one
        // fails here and not in the middle of a race.
        using var game = new GameWorld();
        var (files, resources) = (GameService.FileManager, GameService.Resources);
        foreach (var car in files.GetAllVehicleManifests())
        {
            Assert.NotNull(resources.Load<Texture>(car.AssetBundle, car.VehicleName + "_complete"));
            var settings = resources
                .Load<SceneObject>(car.AssetBundle, car.VehicleName)!
                .GetInChildren<BaseRacingGameVehicle>()!
                .VehicleSettings;
            // The names may be null by their type; the ! silences the compiler, and the check
            // below still demands a clip for each.
            foreach (var clip in (string[])[settings.EngineRevSFX!, settings.DriveLoopSFX!, settings.BrakeSFX!])
                Assert.NotNull(resources.Load<SoundClip>(car.AssetBundle, clip));
        }
        foreach (var driver in files.GetAllDriverManifests())
        {
            Assert.NotNull(resources.Load<DriverDisplay>(driver.AssetBundle, driver.DriverName));
            // Each driver has two pictures, whose names end in a and b.
            foreach (var pose in "ab")
                Assert.NotNull(resources.Load<Texture>(driver.AssetBundle, $"{driver.DriverName}_complete_{pose}"));
        }
        var rivals = game
            .World.Templates.InBundle("shared")
            .Where(static each => each.GetInChildren<AIDriver>() is not null)
            .ToList();
        // Assert.All passes on an empty list, so this makes sure that there are rivals to check.
        Assert.NotEmpty(rivals);
        Assert.All(rivals, rival => Assert.NotNull(resources.Load<Texture>("shared", rival.Name + "_complete")));
    }
}
