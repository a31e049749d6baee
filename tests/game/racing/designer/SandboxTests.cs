using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Lays free tracks on the real screen.</summary>
public sealed class SandboxTests
{
    [Fact]
    public void The_fourth_road_piece_allows_a_test_drive()
    {
        using var player = new DesignerPlayer("1");
        Assert.DoesNotContain("Start", player.Offered, StringComparison.Ordinal);
        player.LayStraight(3);
        Assert.False(player.CanPlay);
        player.Place("AutoRoadH", 4, 3);
        Assert.True(player.CanPlay);
        player.Drag(player.Cell(2, 3), player.Outside);
        Assert.False(player.CanPlay);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1.1)]
    public void The_bin_clears_only_once_its_question_has_been_said(double pressSeconds)
    {
        using var player = new DesignerPlayer("1");
        player.LayStraight(1);
        player.Menus.Press("ResetButton");
        var tick = ZVRobotController.ScreenPointOf(player.Menus.Button("YesButton")!.Object).AsVector2();
        // The child goes on pressing the grey tick for a while after the question.
        for (var presses = 0; presses < 4; presses += VoiceOver.IsBusy ? 0 : 1)
        {
            player.World.Input.Press(0, tick);
            player.Game.Seconds(pressSeconds);
            player.World.Input.Release(0, tick);
            player.Game.Seconds(0.3);
        }
        Assert.True(player.Grid.HasTileBeenPlaced(1, 3));
        player.AgreeToClear();
        Assert.False(player.Grid.HasTileBeenPlaced(1, 3));
    }

    [Fact]
    public void The_start_piece_can_be_moved_but_not_lost()
    {
        using var player = new DesignerPlayer("1");
        player.Drag(player.Cell(0, 3), player.Cell(2, 1));
        player.Drag(player.Cell(2, 1), player.Outside);
        player.Place("AutoRoadH", 2, 1);
        Assert.True(player.Grid.GetDataFromTile(2, 1)!.IsStartTile);
        Assert.Equal((2, 1), GridGeometry.CellAt(player.Engine.Object.Require("Car").Position));
    }

    [Fact]
    public void The_road_begins_at_the_start_piece_wherever_that_is_moved()
    {
        using var player = new DesignerPlayer("1");
        player.LayStraight(4);
        player.Drag(player.Cell(0, 3), player.Cell(8, 0));
        Assert.Equal((false, (9, 0)), (player.CanPlay, player.Grid.NextTileCoords));
    }

    [Fact]
    public void With_an_entry_selected_a_tap_places_and_a_drag_lifts()
    {
        using var player = new DesignerPlayer("1");
        player.Tap(player.Entry("Cross"));
        player.Tap(player.Cell(5, 1));
        player.Drag(player.Cell(0, 3), player.Cell(0, 0));
        Assert.Equal(
            ("Cross", "Start"),
            (player.Grid.GetDataFromTile(5, 1)?.Name, player.Grid.GetDataFromTile(0, 0)?.Name)
        );
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 0)]
    [InlineData(1, 12)]
    public void Taps_choose_a_piece_again_after_it_was_placed_or_missed_the_board(int taps, float slip)
    {
        using var player = new DesignerPlayer("1");
        foreach (var target in (Vector2[])[player.Cell(1, 3), player.Cell(2, 3), player.Outside, player.Cell(3, 3)])
        {
            for (var i = 0; i < taps; i++)
            {
                player.World.Input.Press(0, player.Entry("AutoRoadH"));
                player.Game.Seconds(0.6);
                player.Move(player.Entry("AutoRoadH") + new Vector2(0, slip));
                player.Release();
            }
            player.Game.Seconds(0.6);
            player.Tap(target);
            player.Game.Seconds(0.6);
        }
        Assert.All([1, 2, 3], x => Assert.True(player.Grid.HasTileBeenPlaced(x, 3)));
    }

    [Fact]
    public void A_second_tap_on_a_cell_leaves_its_piece_as_it_is()
    {
        using var player = new DesignerPlayer("1");
        player.LayStraight(1);
        var verdicts = new List<bool>();
        player.View.OnTilePlaced.Add(verdicts.Add);
        foreach (
            var (piece, x, y) in ((string, int, int)[])[("Road3", 2, 3), ("AutoLeftLU", 5, 3), ("AutoRoadH", 5, 2)]
        )
        {
            player.Tap(player.Entry(piece));
            player.Tap(player.Cell(x, y));
            player.Game.Seconds(0.6);
            player.Tap(player.Cell(x, y));
            Assert.All(
                player.Grid.CellsOfPieceAt(x, y),
                cell => Assert.NotEqual(0, player.Grid[cell.X, cell.Y].Object.Require("Tile").LocalPosition.Y)
            );
        }
        Assert.Equal(
            ("AutoRoadH", "Road3"),
            (player.Grid.GetDataFromTile(1, 3)?.Name, player.Grid.GetDataFromTile(2, 3)?.Name)
        );
        // Each piece has helped the road along, so the guide mustn't say that one doesn't join it.
        Assert.Equal([true, true, true], verdicts);
    }

    [Fact]
    public void A_tap_replaces_a_piece_that_stands_across_the_start_by_its_own_kind()
    {
        using var player = new DesignerPlayer("1");
        player.LayStraight(1);
        player.Place("AutoLeftLU", 2, 3);
        player.Place("AutoRoadH", 2, 2);
        player.Drag(player.Cell(0, 3), player.Cell(1, 2));
        Assert.Equal(("AutoRoadV", (2, 2)), (player.Grid.GetDataFromTile(2, 2)?.Name, player.Grid.NextTileCoords));
        player.Tap(player.Entry("AutoRoadH"));
        player.Tap(player.Cell(2, 2));
        Assert.Equal(("AutoRoadH", (3, 2)), (player.Grid.GetDataFromTile(2, 2)?.Name, player.Grid.NextTileCoords));
    }

    [Fact]
    public void With_an_entry_selected_even_a_quick_drag_takes_the_piece_it_began_on()
    {
        using var player = new DesignerPlayer("1");
        player.Place("AutoLeftLU", 5, 2);
        player.Place("Cross", 6, 2);
        player.Tap(player.Entry("AutoRoadH"));
        player.World.Input.Press(0, player.Cell(5, 2));
        player.Game.Frames(1);
        player.Move(player.Cell(6, 2));
        player.Move(player.Cell(8, 2));
        player.Release();
        Assert.Equal(
            (null, "Cross", "AutoLeftLU"),
            (
                player.Grid.GetDataFromTile(5, 2)?.Name,
                player.Grid.GetDataFromTile(6, 2)?.Name,
                player.Grid.GetDataFromTile(8, 2)?.Name
            )
        );

        // A child who has forgotten the selection taps the entry again.
        player.Game.Seconds(0.6);
        player.Tap(player.Entry("AutoRoadH"));
        player.Tap(player.Cell(8, 2));
        Assert.Equal("AutoRoadH", player.Grid.GetDataFromTile(8, 2)?.Name);
    }

    [Fact]
    public void Rims_mark_the_pieces_that_fit_also_after_scrolling()
    {
        using var player = new DesignerPlayer("1");
        player.Place("AutoLeftLU", 1, 3);
        foreach (
            var (piece, fits) in new[]
            {
                ("JumpU", true),
                ("JumpL", false),
                ("AutoBridgeH", false),
                ("AutoRoadH", true),
                ("RampR", false),
            }
        )
        {
            player.Entry(piece);
            var entry = player.List.GetScrollObject(player.Items.FindIndex(item => item.Data.Name == piece))!;
            Assert.Equal((piece, fits), (piece, entry.Object.Require("SuggestedHighlight").Active));
        }
    }

    [Fact]
    public void A_reward_is_starred_until_its_tab_has_shown_it()
    {
        using var player = new DesignerPlayer("1");
        player.Menus.Tap("SceneryButton");
        player.Game.Seconds(1);
        Assert.DoesNotContain("Pond", player.Offered, StringComparison.Ordinal);

        player.Open("RacingTutorialPack/Level1");
        MenuPlayer.Progress.Racing.LevelCompleted("Level1.json", 1, ZVRacingData.ObjectivesPerLevel, 1, (_, _) => { });
        player.Open("1");
        var badge = player.Menus.Button("SceneryButton")!.Object.Require("Look/Highlight");
        Assert.True(badge.Active);
        player.Menus.Tap("SceneryButton");
        player.Game.Seconds(1);
        Assert.Equal("Pond", Assert.Single(player.Items, item => item.Unseen).Data.Name);
        player.Menus.Tap("TracksButton");
        Assert.False(badge.Active);
    }

    [Fact]
    public void Random_tracks_that_pass_the_test_drive_can_be_raced_to_their_end()
    {
        var tracks = new List<string>();
        using (var player = new DesignerPlayer("1"))
            for (var seed = 1; seed <= 6; seed++)
            {
                player.Open($"{seed}");
                LayAtRandom(player, new Random(seed));
                if (player.CanPlay && player.TestDrive())
                    tracks.Add(MenuPlayer.Progress.Racing.CurrentTrack!);
            }
        Assert.InRange(tracks.Count, 4, 6);

        using var race = new RaceWorld();
        foreach (var track in tracks)
        {
            race.Load(track, RacingEngineMode.Sandbox).Start();
            race.Finish();
        }
    }

    /// <summary>Mostly puts a rimmed piece where the road goes on, and now and then any piece anywhere.</summary>
    static void LayAtRandom(DesignerPlayer player, Random random)
    {
        for (var move = 0; move < 24; move++)
        {
            var (x, y) = player.Grid.NextTileCoords;
            var pieces = player.Items.FindAll(item => item.Suggested);
            var isWild = pieces.Count == 0 || !GridGeometry.Contains(x, y) || random.Next(8) == 0;
            if (isWild)
                (x, y, pieces) = (
                    random.Next(GridGeometry.MAX_X_TILES),
                    random.Next(GridGeometry.MAX_Y_TILES),
                    player.Items
                );
            player.Place(pieces[random.Next(pieces.Count)].Data.Name, x, y);
        }
    }

    [Fact]
    public void A_steady_frame_with_a_piece_in_the_hand_allocates_nothing()
    {
        using var player = new DesignerPlayer("1");
        // A download allocates in every frame.
        var store = Directory.GetFiles(Path.Combine(TestPaths.Baked, "AssetPacks"));
        var downloads = player.World.Singleton<AssetPacks>();
        player.Game.Until(() => store.All(pack => downloads.GetActiveRequest(Path.GetFileName(pack)) is null));
        player.LayStraight(3);
        player.Hold(player.Entry("Cross"), player.Cell(5, 1));
        player.Game.Seconds(6);
        var centre = player.Cell(5, 1);
        Assert.Equal(0, Allocations.Measure(Carry));

        void Carry()
        {
            for (var frame = 0; frame < 30; frame++)
            {
                player.Move(centre + new Vector2(frame % 10, 0));
                player.World.Rendering.BuildDrawList();
            }
        }
    }
}
