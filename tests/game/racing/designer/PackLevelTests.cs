using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Completes the tracks of packs on the real screen.</summary>
public sealed class PackLevelTests
{
    /// <summary>A straight road along row 3, with gaps in the columns 3 and 7 and an upright straight as decoy.</summary>
    const string Straight = "RacingTutorialPack/Level1";

    [Theory]
    [InlineData(Difficulty.Easy, 4)]
    [InlineData(Difficulty.Medium, 5)]
    [InlineData(Difficulty.Hard, int.MaxValue)]
    public void The_carousel_completes_the_last_track_of_each_pack(Difficulty difficulty, int maxGaps)
    {
        using var player = new DesignerPlayer(Straight, difficulty);
        foreach (var pack in GameService.FileManager.GetAllRacingPackManifests())
        {
            player.Open($"{pack.PackName}/{Path.GetFileNameWithoutExtension(pack.Pack[^1])}", difficulty);
            Assert.InRange(player.Grid.UsableTiles.Count, 1, maxGaps);
            player.Solve();
            Assert.True(player.CanPlay, pack.PackName);
            player.Grid.ValidateTrack((_, cell, _) => Assert.Fail($"{pack.PackName}: {cell}"), _ => { });
        }
    }

    [Theory]
    [InlineData(Difficulty.Easy, "RoadH 1", false, "RoadH 1", false)]
    [InlineData(Difficulty.Medium, "RoadH 2", false, "RoadH 1", true)]
    [InlineData(Difficulty.Hard, "RoadH, RoadV", true, "RoadH, RoadV", true)]
    public void The_difficulty_decides_what_is_offered_and_what_can_be_moved(
        Difficulty difficulty,
        string offered,
        bool canPlayAtOnce,
        string offeredAfterOne,
        bool canMove
    )
    {
        using var player = new DesignerPlayer(Straight, difficulty);
        Assert.Equal((offered, canPlayAtOnce), (player.Offered, player.CanPlay));
        player.Place("RoadH", 3, 3);
        player.Game.Seconds(1);
        Assert.Equal((offeredAfterOne, canPlayAtOnce), (player.Offered, player.CanPlay));

        player.Drag(player.Cell(2, 3), player.Outside);
        player.Drag(player.Cell(3, 3), player.Outside);
        Assert.True(player.Grid.HasTileBeenPlaced(2, 3));
        Assert.Equal(!canMove, player.Grid.HasTileBeenPlaced(3, 3));
        Assert.Equal(offered, player.Offered);
    }

    [Fact]
    public void On_Easy_a_piece_that_is_taken_off_the_complete_track_is_offered_again()
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Easy);
        var track = SerializedRacingGrid.Parse(
            GameService.FileManager.LoadRacingLevel(ZVRacingData.TUTORIAL_PACK, MenuPlayer.Progress.SelectedLevel!)
        )!;
        track.PrePlacedUsableTiles = [track.UseableTiles![0]];
        player.Engine.LoadLevel(track.ToJson(), useAllTiles: false);
        player.Game.Seconds(1);
        player.Place("RoadH", 7, 3);
        player.Game.Seconds(1);
        Assert.Equal((true, ""), (player.CanPlay, player.Offered));

        player.Drag(player.Cell(3, 3), player.Outside);
        player.Game.Seconds(1);
        Assert.Equal((false, "RoadH 1"), (player.CanPlay, player.Offered));
        player.Solve();
        Assert.True(player.CanPlay);
    }

    [Theory]
    [InlineData("outside the window")]
    [InlineData("on the carousel")]
    [InlineData("on locked cells")]
    [InlineData("pause")]
    [InlineData("resize")]
    public void A_piece_that_is_lost_goes_home(string how)
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Medium);
        var home = player.Entry("RoadH");
        player.Hold(home, player.Cell(3, 3));
        Assert.Equal(("RoadH 1", true), (player.Offered, player.Grid[3, 3].Object.Require("Hover/HoverSprite").Active));
        Assert.True(
            Vector2.Distance(
                player.Cell(3, 3),
                ZVRobotController.ScreenPointOf(player.List.HeldEntry!.Object).AsVector2()
            ) < 1
        );

        if (how == "pause")
            Services.State.PauseGame(true);
        else if (how == "resize")
            player.World.Display.Resize(1024, 768);
        else
            player.Move(
                how == "on the carousel" ? home
                : how == "on locked cells" ? player.Cell(10, 0)
                : new(-50, 900)
            );
        player.Game.Frames(2);
        player.Release();
        Services.State.PauseGame(false);
        player.Game.Seconds(1);

        Assert.Equal(("RoadH 2", false), (player.Offered, player.List.IsDraggingItem()));
        Assert.False(player.Grid.HasTileBeenPlaced(3, 3));
        Assert.False(player.Grid[3, 3].Object.Require("Hover/HoverSprite").Active);
    }

    [Fact]
    public void Tapping_places_one_piece_for_each_accepted_tap()
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Medium);
        var lifts = 0;
        player.Engine.OnGridItemPickedUp.Add(_ => lifts++);
        player.Tap(player.Entry("RoadH"));
        player.Tap(player.Cell(3, 3));
        player.Tap(player.Cell(10, 0));
        Assert.Equal("RoadH 1", player.Offered);
        player.Tap(player.Cell(7, 3));
        Assert.Equal(("RoadH 0", true, 0), (player.Offered, player.CanPlay, lifts));
    }

    [Theory]
    [InlineData(null, "TrackBuilderMissingInstruction")]
    [InlineData("RoadV", "TrackBuilderIncorrectInstruction")]
    public void The_test_car_crashes_where_the_road_is_broken(string? piece, string reported)
    {
        using var player = new DesignerPlayer(Straight);
        if (piece is not null)
            player.Place(piece, 3, 3);
        var (car, mark) = (player.Engine.Object.Require("Car"), player.Engine.Object.Require("CrashMark"));
        player.Menus.TakeEvents();
        player.Menus.Tap("PlayButton");
        player.Game.Seconds(0.9);
        Assert.False(mark.Active);
        player.Game.Seconds(0.2);
        Assert.Equal((true, (3, 3)), (mark.Active, GridGeometry.CellAt(mark.Position)));
        Assert.Equal((2, 3), GridGeometry.CellAt(car.Position));
        player.Game.Seconds(1.6);

        Assert.Equal($"TrackBuilderTestDriveStarted {reported}", player.Menus.TakeEvents());
        Assert.Equal((0, 3), GridGeometry.CellAt(car.Position));
        Assert.Contains("TestFailed", player.Menus.Said);
        // On Hard, a wrong piece turns red only from the second failure on.
        var warning = player.Grid[3, 3].Object.Require("Highlight/HighlightSprite");
        Assert.False(warning.Active);
        Assert.False(player.TestDrive());
        Assert.Equal(piece is not null, warning.Active);

        player.Solve();
        Assert.False(mark.Active);
        Assert.True(player.TestDrive());
    }

    [Fact]
    public void Objectives_hop_when_the_test_car_drives_through_them()
    {
        // The road breaks off behind the first of its objectives.
        using var player = new DesignerPlayer("RacingTutorialPack/Level4");
        SceneObject[] icons =
        [
            .. Enumerable.Range(0, 3).Select(i => player.Grid.Object.Require($"Objective_{i}/Icon")),
        ];
        for (var drive = 0; drive < 2; drive++)
        {
            var hopped = new bool[icons.Length];
            player.Menus.Tap("PlayButton");
            player.Menus.Until(() =>
            {
                foreach (var (i, icon) in icons.Index())
                    hopped[i] |= icon.LocalPosition.Y > 0.1f;
                return player.Engine.IsEditing;
            });
            Assert.Equal([true, false, false], hopped);
            Assert.All(icons, icon => Assert.Equal((0, 1), (icon.LocalPosition.Y, icon.Parent!.LocalScale.X)));
            player.Game.Seconds(0.6);
        }
    }

    [Theory]
    [InlineData(Difficulty.Easy, false)]
    [InlineData(Difficulty.Medium, true)]
    public void Coming_back_from_the_show_room_keeps_the_work_above_easy(Difficulty difficulty, bool isKept)
    {
        using var player = new DesignerPlayer(Straight, difficulty);
        Assert.Equal("RacingLevelStarted TrackDesignerStarted", player.Menus.TakeEvents());
        player.Solve();
        Assert.True(player.TestDrive());
        player.Reopen();

        Assert.Equal("TrackDesignerStarted", player.Menus.TakeEvents());
        Assert.Equal((isKept, isKept), (player.Grid.HasTileBeenPlaced(3, 3), player.CanPlay));
        player.Drag(player.Cell(3, 3), player.Outside);
        Assert.Equal(("RoadH 1", false), (player.Offered, player.CanPlay));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void On_Easy_a_piece_that_lies_right_from_the_start_holds_up_no_other(int placed)
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Easy);
        Rewrite(player, track => track.PrePlacedUsableTiles = [track.UseableTiles![placed]]);
        Assert.Equal(("RoadH 1", false), (player.Offered, player.CanPlay));
        player.Solve();
        Assert.True(player.TestDrive());
    }

    [Fact]
    public void On_Easy_the_gaps_can_be_filled_in_any_order()
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Easy);
        foreach (var column in (int[])[7, 3])
        {
            Assert.Equal(("RoadH 1", false), (player.Offered, player.CanPlay));
            player.Place("RoadH", column, 3);
            player.Game.Seconds(1);
        }
        Assert.True(player.CanPlay);
    }

    [Fact]
    public void On_Medium_a_large_piece_gives_back_all_that_it_covers()
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Medium);
        Rewrite(
            player,
            track =>
            {
                foreach (var x in (int[])[3, 4, 5])
                    track.Tiles![GridGeometry.IndexOf(x, 3)] = default;
                track.UseableTiles =
                [
                    new(DesignerGrid.Piece("Road3"), 4, 3),
                    new(DesignerGrid.Piece("RoadH"), 7, 3),
                    new(DesignerGrid.Piece("RoadV"), 9, 3),
                ];
            }
        );
        player.Place("RoadH", 3, 3);
        player.Place("RoadV", 5, 3);
        Assert.Equal("Road3 1, RoadH 0, RoadV 0", player.Offered);
        player.Place("Road3", 4, 3);
        Assert.Equal("Road3 0, RoadH 1, RoadV 1", player.Offered);
    }

    [Fact]
    public void On_Medium_a_piece_that_the_game_has_placed_stays()
    {
        // The game fills the first of six gaps, in which a wrong piece lies.
        using var player = new DesignerPlayer(Straight, Difficulty.Medium);
        Rewrite(
            player,
            track =>
            {
                track.UseableTiles =
                [
                    .. Enumerable
                        .Range(2, 6)
                        .Select(x => new SerializedUsableRacingTile(DesignerGrid.Piece("RoadH"), x, 3)),
                ];
                track.PrePlacedUsableTiles = [new(DesignerGrid.Piece("RoadV"), 2, 3)];
                track.Tiles![GridGeometry.IndexOf(2, 3)] = new()
                {
                    AssetBundle = DesignerGrid.MeadowBundle,
                    TileDataName = "RoadV",
                };
            }
        );
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal((5, "RoadH"), (player.Grid.UsableTiles.Count, player.Grid.GetDataFromTile(2, 3)!.Name));
            Assert.True(player.Grid.IsTileLocked(2, 3));
            Assert.False(player.Grid[2, 3].Object.Require("Highlight/HighlightSprite").Active);
            player.Solve();
            Assert.True(player.TestDrive());
            player.Reopen();
        }
    }

    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Hard)]
    public void A_track_that_cannot_be_read_leaves_only_the_way_back(Difficulty difficulty)
    {
        using var player = new DesignerPlayer(Straight, difficulty);
        File.WriteAllText(LevelFile(player), "damaged");
        player.Menus.Tap("BackButton");
        player.Menus.UntilSettled();
        Assert.Null(new DesignerChoice(Straight).Select());
        Services.Scene.MoveToScene(TWScene.TrackDesigner, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.Menus.UntilShown<TrackDesignerView>();
        player.Game.Seconds(3);
        player.Game.TakeError();
        Assert.False(player.CanPlay);
        player.Menus.Tap("BackButton");
        player.Menus.UntilShown<LevelSelectView>();
    }

    /// <summary>Opens the current level again after a change to its document.</summary>
    static void Rewrite(DesignerPlayer player, Action<SerializedRacingGrid> change)
    {
        var track = SerializedRacingGrid.Parse(
            GameService.FileManager.LoadRacingLevel(ZVRacingData.TUTORIAL_PACK, "Level1.json")
        )!;
        change(track);
        File.WriteAllText(LevelFile(player), track.ToJson());
        player.Open(Straight, MenuPlayer.Progress.SelectedDifficulty);
    }

    /// <summary>Returns the file that replaces the shipped one of the tutorial's first track.</summary>
    static string LevelFile(DesignerPlayer player)
    {
        var folder = Path.Combine(player.Game.Data, "Packs", ZVRacingData.TUTORIAL_PACK, ZVRacingData.TUTORIAL_PACK);
        Directory.CreateDirectory(folder);
        return Path.Combine(folder, "Level1.json");
    }

    [Fact]
    public void Three_quick_tracks_propose_a_harder_difficulty()
    {
        using var player = new DesignerPlayer(Straight, Difficulty.Medium);
        for (var round = 0; round < 3; round++)
        {
            Assert.False(MenuPlayer.Progress.RequestChangeDifficulty);
            player.Open(Straight, Difficulty.Medium);
            player.Solve();
            Assert.True(player.TestDrive());
        }
        Assert.Equal(
            (true, Difficulty.Hard),
            (MenuPlayer.Progress.RequestChangeDifficulty, MenuPlayer.Progress.DifficultyToChangeTo)
        );
    }
}
