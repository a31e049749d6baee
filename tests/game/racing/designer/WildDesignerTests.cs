using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Taps and drags all over the designer, as a small child does, and then checks that there is a way on.</summary>
[Trait("Trial", "Long")]
public sealed class WildDesignerTests
{
    const int Seeds = 2;

    [Theory]
    [InlineData("RacingTutorialPack/Level6", Difficulty.Easy)]
    [InlineData("RacingSnowPack/Level6", Difficulty.Medium)]
    [InlineData("RacingTutorialPack/Level5", Difficulty.Hard)]
    public void A_level_can_still_be_completed(string level, Difficulty difficulty)
    {
        using var player = new DesignerPlayer(level, difficulty);
        for (var seed = 1; seed <= Seeds; seed++)
        {
            player.Open(level, difficulty);
            PlayWildly(player, new Random(seed));
            player.Solve();
            Assert.True(player.CanPlay, $"Seed {seed}: {player.Offered}");
            player.Grid.ValidateTrack((_, cell, _) => Assert.Fail($"Seed {seed}: {cell}"), _ => { });
        }
    }

    [Fact]
    public void A_free_track_keeps_its_start_and_is_found_as_it_was_left()
    {
        using var player = new DesignerPlayer("1");
        for (var seed = 1; seed <= Seeds; seed++)
        {
            PlayWildly(player, new Random(seed));
            Assert.True(player.Grid.StartTilePlaced(), $"Seed {seed}");
            var left = Pieces();
            player.GoBack();
            player.Open("1");
            Assert.Equal(left, Pieces());
        }

        List<string?> Pieces() => [.. GridGeometry.Cells.Select(at => player.Grid.GetDataFromTile(at.X, at.Y)?.Name)];
    }

    static void PlayWildly(DesignerPlayer player, Random random)
    {
        for (var move = 0; move < 60; move++)
        {
            switch (random.Next(8))
            {
                case 0 or 1:
                    player.Tap(Point());
                    break;
                case 2:
                    player.Hold(Point(), Point());
                    Interrupt();
                    player.Release();
                    break;
                default:
                    player.Drag(Point(), Point());
                    break;
            }
            player.Game.Frames(random.Next(20));
        }
        player.Game.Seconds(1.5);
        Assert.False(player.List.IsDraggingItem());

        void Interrupt()
        {
            if (random.Next(2) == 0)
            {
                Services.State.PauseGame(true);
                player.Game.Frames(2);
                Services.State.PauseGame(false);
                return;
            }
            var second = Point();
            player.World.Input.Press(1, second);
            player.Game.Frames(2);
            player.World.Input.Release(1, second);
        }

        Vector2 Point()
        {
            var grid = player.Grid;
            switch (random.Next(5))
            {
                case 0 or 1 when player.List.ItemCount > 0:
                    var entry = player.List.GetItemAtIndex(random.Next(Math.Min(player.List.ItemCount, 7)));
                    var point = entry is null ? player.Outside : ZVRobotController.ScreenPointOf(entry).AsVector2();
                    return MathF.Abs(point.X / player.World.Display.Size.X - 0.5f) < 0.3f ? point : player.Outside;
                case 2 when grid.UsableTiles.Count > 0:
                    var gap = grid.UsableTiles[random.Next(grid.UsableTiles.Count)];
                    return player.Cell(gap.x, gap.y);
                case 3 when grid.UsableTiles.Count == 0 && grid.FindStartTile(out var x, out var y):
                    return player.Cell(x, y);
                default:
                    return player.Cell(random.Next(GridGeometry.MAX_X_TILES), random.Next(GridGeometry.MAX_Y_TILES));
            }
        }
    }
}
