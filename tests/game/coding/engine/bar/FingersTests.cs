using System.Numerics;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// Finger gestures on tiles. On Hard, the second level's solution has Jump, Forward, Jump in slots 1 to 3.
/// </summary>
public sealed class FingersTests : IDisposable
{
    readonly GameScreen _screen = new(2);

    public void Dispose() => _screen.Dispose();

    Vector2 At(int slot) => _screen.ScreenPointOf(_screen.Slot(slot).Object);

    Vector2 At(string tile) => _screen.ScreenPointOf(_screen.Item(tile).Object);

    string Targeted() => string.Join(" ", Enumerable.Range(0, 10).Where(slot => _screen.Slot(slot).IsTargeted));

    string Lit() => string.Join(" ", Enumerable.Range(0, 10).Where(slot => _screen.Slot(slot).Pulse == SlotPulse.Hint));

    [Fact]
    public void A_dragged_tile_follows_the_finger_and_marks_its_target_slot()
    {
        var grip = new Vector2(12, -8);
        _screen.Press(At("Jump") + grip);
        // The first slot is closed.
        _screen.Move(At(0) + grip);
        Assert.True(Vector2.Distance(At(0), _screen.ScreenPointOf(_screen.DraggedTile)) < 0.1f);
        Assert.Equal("", Targeted());
        _screen.Move(At(1) + new Vector2(40, 30));
        Assert.Equal("1", Targeted());
        _screen.Move(At(2));
        Assert.Equal("2", Targeted());
        _screen.Release(At(2));
        Assert.Equal(("Jump", ""), (_screen.TileIn(2), Targeted()));
        _screen.Game.Seconds(0.2);
        Assert.False(_screen.DraggedTile.Active);
    }

    [Fact]
    public void A_refused_tile_shakes_for_a_while_and_goes_back()
    {
        _screen.Drag("Jump", slot: 9);
        _screen.Game.Seconds(0.3);
        Assert.InRange(_screen.DraggedTile.LocalAngleZ, -8.1f, -7);
        _screen.Game.Seconds(0.6);
        Assert.True(_screen.DraggedTile.Active);
        _screen.Game.Seconds(0.15);
        Assert.False(_screen.DraggedTile.Active);
        Assert.True(_screen.Item("Jump").Object.Require("Tile").Active);
    }

    [Fact]
    public void A_tap_on_the_inactive_play_button_makes_the_tiles_hop_while_one_is_needed()
    {
        using var screen = new GameScreen(2, Difficulty.Easy);
        float HeightAfterTap()
        {
            screen.Tap(screen.World.Find<GameEngineView>()!.RequireButton("PlayButton").Object);
            screen.Game.Seconds(0.1);
            return screen.Item("Jump").Object.Require("Tile").LocalPosition.Y;
        }
        Assert.Equal(0, HeightAfterTap());
        screen.Until(() => screen.Item("Jump").InteractionEnabled);
        Assert.InRange(HeightAfterTap(), 1, 6);
    }

    [Fact]
    public void A_tap_that_slides_chooses_a_tile_too()
    {
        _screen.Press(At("Jump"));
        _screen.Release(At("Jump") + new Vector2(12, 12));
        _screen.Tap(_screen.Slot(1).Object);
        Assert.Equal("Jump", _screen.TileIn(1));
    }

    [Fact]
    public void A_double_tap_chooses_a_tile_too()
    {
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Tap(_screen.Slot(1).Object);
        Assert.Equal("Jump", _screen.TileIn(1));
    }

    [Fact]
    public void One_tap_chooses_a_tile_and_the_next_one_places_it()
    {
        _screen.Tap(_screen.Item("Forward").Object);
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Tap(_screen.Slot(1).Object);
        Assert.Equal("Jump", _screen.TileIn(1));

        // The selected tile also replaces a placed tile.
        _screen.Tap(_screen.Item("Forward").Object);
        _screen.Tap(_screen.Slot(1).Object);
        Assert.Equal("Forward", _screen.TileIn(1));

        // A second tap on the same tile deselects it.
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Game.Seconds(0.6);
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Tap(_screen.Slot(2).Object);
        _screen.Game.Seconds(0.2);
        Assert.Equal(("Default", false), (_screen.TileIn(2), _screen.DraggedTile.Active));
    }

    [Theory]
    [InlineData("the same tile", "")]
    [InlineData("a closed slot", "")]
    [InlineData("an open slot", "")]
    [InlineData("another tile", "1 2 3 4 6")]
    public void Open_slots_are_lit_only_while_a_tile_is_selected(string secondTap, string lit)
    {
        _screen.Tap(_screen.Item("Jump").Object);
        Assert.Equal("1 2 3 4 6", Lit());
        _screen.Game.Seconds(0.6);
        _screen.Tap(
            secondTap switch
            {
                "the same tile" => _screen.Item("Jump").Object,
                "another tile" => _screen.Item("Forward").Object,
                "a closed slot" => _screen.Slot(8).Object,
                _ => _screen.Slot(1).Object,
            }
        );
        Assert.Equal(lit, Lit());
    }

    [Fact]
    public void Deselecting_a_tile_keeps_the_hint_that_was_there_before()
    {
        _screen.Bar.PulseInstruction(2);
        _screen.Tap(_screen.Item("Jump").Object);
        _screen.Game.Seconds(0.6);
        _screen.Tap(_screen.Item("Jump").Object);
        Assert.Equal("2", Lit());
    }

    [Theory]
    [InlineData(2, "Jump Default")]
    [InlineData(3, "Default Jump")]
    [InlineData(8, "Default Default")]
    public void A_placed_tile_stays_moves_or_goes_back(int releasedOver, string expected)
    {
        _screen.Drag("Jump", slot: 2);
        _screen.Game.Seconds(0.5);
        _screen.Press(At(2));
        _screen.Release(At(releasedOver));
        Assert.Equal(expected, $"{_screen.TileIn(2)} {_screen.TileIn(3)}");
        Assert.Equal(releasedOver == 8, _screen.DraggedTile.Active);
    }

    /// <summary>Forward is wrong in slot 1, so it would fly back from there, but right in slot 2.</summary>
    [Theory]
    [InlineData(1, 12, "Forward Default")]
    [InlineData(2, 0, "Default Forward")]
    [InlineData(8, 0, "Default Default")]
    public void A_tap_that_slides_leaves_a_placed_tile_and_a_drag_takes_it(int releasedOver, int slide, string expected)
    {
        _screen.Tap(_screen.Item("Forward").Object);
        _screen.Tap(_screen.Slot(1).Object);
        _screen.Press(At(1));
        _screen.Release(At(releasedOver) + new Vector2(slide, slide));
        Assert.Equal(expected, $"{_screen.TileIn(1)} {_screen.TileIn(2)}");
    }

    [Theory]
    [InlineData(0, "Forward Default")]
    [InlineData(40, "Forward Default")]
    [InlineData(null, "Default Jump")]
    public void With_a_tile_selected_a_tap_replaces_a_placed_one_and_a_drag_moves_it(int? slide, string expected)
    {
        _screen.Drag("Jump", slot: 2);
        _screen.Game.Seconds(0.5);
        _screen.Tap(_screen.Item("Forward").Object);
        _screen.Press(At(2));
        _screen.Release(slide is { } points ? At(2) + new Vector2(points, 0) : At(3));
        Assert.Equal(expected, $"{_screen.TileIn(2)} {_screen.TileIn(3)}");
        _screen.Game.Seconds(0.5);
        Assert.False(_screen.DraggedTile.Active);
    }

    public static IEnumerable<TheoryDataRow<string, bool>> Interruptions =>
        from how in (string[])["outside", "pause", "resize", "run"]
        from isFromSlot in (bool[])[false, true]
        select new TheoryDataRow<string, bool>(how, isFromSlot);

    [Theory, MemberData(nameof(Interruptions))]
    public void No_tile_sticks_to_the_finger(string how, bool isFromSlot)
    {
        _screen.Drag("Jump", slot: 1);
        _screen.Game.Seconds(0.5);
        _screen.Press(isFromSlot ? At(1) : At("Jump"));
        _screen.Move(At(2));
        switch (how)
        {
            case "outside":
                _screen.Release(new Vector2(At(2).X, -30));
                break;
            case "pause":
                Services.State.PauseGame(true);
                break;
            case "resize":
                _screen.World.Display.Resize(1024, 768);
                break;
            default:
                var play = _screen.ScreenPointOf(_screen.Button("PlayButton")!.Object);
                _screen.Press(play, finger: 1);
                _screen.Release(play, finger: 1);
                break;
        }
        _screen.Game.Seconds(0.3);
        Assert.False(_screen.DraggedTile.Active);
        Services.State.PauseGame(false);
        _screen.Release(At(2));
        Assert.Equal(
            (isFromSlot ? "Default" : "Jump", "Default", ""),
            (_screen.TileIn(1), _screen.TileIn(2), Targeted())
        );
        Assert.Equal(_screen.Slot(1).Object.Position, _screen.Slot(1).GetDraggingPosition());
    }

    [Fact]
    public void A_second_finger_takes_nothing_from_the_first()
    {
        _screen.Press(At("Jump"));
        _screen.Press(At("Forward"), finger: 1);
        _screen.Release(At(2), finger: 1);
        _screen.Release(At(1));
        Assert.Equal(("Jump", "Default"), (_screen.TileIn(1), _screen.TileIn(2)));
    }
}
