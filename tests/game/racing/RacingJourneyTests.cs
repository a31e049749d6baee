using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

/// <summary>Plays the racing mode from screen to screen with nothing but a finger.</summary>
public sealed class RacingJourneyTests
{
    [Fact]
    public void A_new_player_races_through_the_tutorial_and_then_on_a_track_of_their_own()
    {
        using var player = new MenuPlayer(
            TWScene.GameMenu,
            prepare: static _ =>
            {
                AddPlayer(0, "avatar-cat");
                Progress.LoadCarvollSelect = true;
            }
        );
        player.Choose("Driving");
        player.UntilShown<RacingPackSelectView>();
        player.Choose(ZVRacingData.TUTORIAL_PACK);
        player.UntilShown<LevelSelectView>();
        player.Choose("Level1.json");
        var tracks = GameService.FileManager.GetPackDataManifest(ZVRacingData.TUTORIAL_PACK)!.Pack;
        foreach (var track in tracks)
        {
            var designer = new DesignerPlayer(player);
            Assert.Equal(track, Progress.SelectedLevel);
            designer.Solve();
            Assert.True(designer.TestDrive());
            ChooseTeam(player);
            Race(player);
            Assert.True(Progress.Racing.GetCurrentSaveDataForLevel() is { Completed: true, StarsCollected: > 0 });
            ContinueUntilLeft(player);
        }

        player.UntilShown<LevelSelectView>();
        player.Until(() => Carousel.GetSelected()?.ItemName == "Sandbox" && Carousel.GetItem(tracks.Count).Unlocked);
        player.Choose("Sandbox");
        player.UntilShown<SandboxLevelSelectView>();
        player.Choose("MyTracks2.json");
        var sandbox = new DesignerPlayer(player);
        sandbox.LayStraight(5);
        Assert.True(sandbox.TestDrive());
        ChooseTeam(player);
        var score = Race(player);
        ContinueUntilLeft(player);

        player.UntilShown<SandboxLevelSelectView>();
        player.UntilCarouselRests();
        var slot = (LevelSelectScrollMenuData)Carousel.GetSelected()!;
        Assert.Equal((1, true, score), (slot.Index, slot.HasTrack, slot.LevelScore));
    }

    /// <summary>Takes the next vehicle, driver and power-up, where there is a choice.</summary>
    static void ChooseTeam(MenuPlayer player)
    {
        player.UntilShown<RacingVehicleSelectionView>();
        while (UntilCanContinue())
        {
            if (player.Button("RightArrow") is not null)
                player.Tap("RightArrow");
            UntilCanContinue();
            player.Tap("ContinueButton");
        }

        bool UntilCanContinue()
        {
            player.Until(() => player.Button("ContinueButton") is null or { _enabled: true });
            return player.Button("ContinueButton") is not null;
        }
    }

    /// <summary>Steers by pressing the screen to the left or right of its middle, and returns the score.</summary>
    static int Race(MenuPlayer player)
    {
        var engine = player.UntilShown<RacingSceneView>().Object.Require<RacingGameEngine>("GameEngine");
        Assert.Equal(Progress.Racing.GetCurrentSelectedCarAssetBundle(), engine.Vehicle!.AssetBundle);
        player.Until(() => engine.State == RacingGameEngine.RacingState.Racing);
        var driver = new ScriptedDriver(engine.Vehicle, engine.TrackBuilder) { IsCareful = true };
        for (var presses = 0; engine.State == RacingGameEngine.RacingState.Racing; presses++)
        {
            Assert.True(presses < 2000, $"The race on {Progress.SelectedLevel} doesn't end.");
            var place = new Vector2(0.5f + Math.Clamp(driver.Steer()!.Value, -0.48f, 0.48f), 0.5f);
            player.World.Input.Press(0, place * player.World.Display.Size);
            player.Game.Frames(3);
            player.World.Input.Release(0, place * player.World.Display.Size);
            player.Game.Frames(1);
        }
        player.Until(() => player.Button("ContinueButton") is not null);
        return engine.Score;
    }

    /// <summary>Goes past the reward and the result, and declines any proposal of another difficulty.</summary>
    static void ContinueUntilLeft(MenuPlayer player) =>
        player.Until(() =>
        {
            if (Services.Scene.PreviousScene != TWScene.RacingScene)
                return true;
            if (Services.View.IsOverlayShowing<DifficultyChangePopup>())
                player.BackKey();
            else if (player.Button("ContinueButton") is { _enabled: true })
                player.Press("ContinueButton");
            return false;
        });
}
