/*
 * Checks what the instruction tiles and bar slots show, by reading sprites, tints, texts and sizes
 * from the scene objects. Three tests set up a BarStage and change its bar or palette directly;
 * the others play a GameScreen level with taps and drags and wait for a condition. SpriteName is
 * the shared reader for the parts of a tile or slot. The tests share no state, as each builds its
 * own stage or screen and disposes it.
 */
using Zorvane.Instructions;

namespace Zorvane.Tests;

public sealed class TileLooksTests
{
    /// <summary>
    /// Null stands for "nothing to see": the renderer is missing, disabled or fully transparent, or
    /// has no sprite. Whether the object itself is active isn't looked at.
    /// </summary>
    static string? SpriteName(SceneObject tile, string part) =>
        tile.Require(part).Get<SpriteRenderer>() is { Enabled: true, Color.A: > 0 } shown ? shown.Sprite?.Name : null;

    [Theory]
    [InlineData(Difficulty.Easy, 7)]
    [InlineData(Difficulty.Medium, 3)]
    public void Every_tile_has_its_icon_and_the_shape_of_its_slot(Difficulty difficulty, int expected)
    {
        using var stage = new BarStage(difficulty);
        var shapes = new List<string>();
        foreach (var name in InstructionManifest.AllInstructions.Except([InstructionManifest.DefaultInstruction]))
        {
            var word = name.Replace("Instruction", "");
            // The bar is emptied for each name, so that slot 0 is set anew and its frame can be
            // compared with the tile added to the palette next.
            stage.Bar.Clear();
            stage.Bar.SetActiveStates([true], [name], [1]);
            stage.Palette.AddInstruction(name);
            var tile = stage.Palette.Object.Require(name + "/Tile");
            // The part after "_tile_" is the shape: command_tile_square gives "square", and the
            // slot's empty frame must then be timeline_square_empty.
            var shape = SpriteName(tile, "BGSprite")!.Split("_tile_")[1];
            shapes.Add(shape);
            Assert.Equal($"timeline_{shape}_empty", SpriteName(stage.Slot(0).Object, "Socket/defaultIconBG"));
            Assert.NotNull(stage.Slot(0).Object.Require<SpriteRenderer>("Socket/SelectedIconBG").Sprite);
            Assert.Equal(word.StartsWith("Loop", StringComparison.Ordinal), SpriteName(tile, "LoopIcon") is not null);
            // A loop end shows no icon and a loop start borrows the one of Forward. The other
            // tiles have a sprite named like their instruction.
            var icon = word switch
            {
                "LoopEnd" => null,
                "LoopStart" => InstructionManifest.ForwardInstruction,
                _ => name,
            };
            Assert.Equal(icon, SpriteName(tile, "Icon"));
        }
        Assert.Equal(expected, shapes.Distinct().Count());
        // No shape repeats while an unused one is left. The fixture's Forward tiles have taken the first.
        if (difficulty == Difficulty.Easy)
            Assert.Distinct(shapes.Take(stage.BGManager.IconBGs.Count - 1));
    }

    [Fact]
    public void A_hint_tints_the_frame_and_that_of_a_loops_end_in_its_own_colour()
    {
        using var stage = new BarStage("Forward", "LoopStart", "Forward", "LoopEnd2");
        Color Tint(int slot) => stage.Slot(slot).Object.Require<SpriteRenderer>("Socket/SelectedIconBG").Color;
        // Both slots get both colours, so the result shows which one was picked: green for the
        // plain slot 0, blue for the loop end in slot 3.
        foreach (var slot in (int[])[0, 3])
        {
            (stage.Slot(slot).PulseColor, stage.Slot(slot).LoopPulseColor) = (
                Color.Hex("#00FF00"),
                Color.Hex("#0000FF")
            );
            stage.Bar.PulseInstruction(slot);
        }
        Assert.Equal((Color.Hex("#00FF00"), Color.Hex("#0000FF")), (Tint(0), Tint(3)));
        stage.Slot(0).StopHintPulse();
        stage.Slot(0).HighlightSlot(animated: false);
        Assert.Equal(Color.White, Tint(0));
    }

    [Fact]
    public void The_drawer_holds_all_tiles_and_at_least_three()
    {
        using var stage = new BarStage();
        var drawer = stage.Palette.Object.Parent!.Require("Drawer").Rect!;
        // Select is lazy, so no tile is added until ToList runs below. By then the width of the
        // empty drawer has been read; an eager list here would make "first" the width with five
        // tiles. The first three tiles add nothing, and the fourth and fifth add 54 each.
        var widths = ((string[])["Jump", "Wait", "Forward", "Attack", "Up"]).Select(tile =>
        {
            stage.Item(tile);
            return drawer.Size.X;
        });
        var first = drawer.Size.X;
        Assert.Equal([0f, 0, 0, 54, 108], widths.Select(width => width - first).ToList());
    }

    [Fact]
    public void Too_high_a_count_is_marked_instead_of_the_tile_in_the_loop()
    {
        using var screen = new GameScreen("OrchardPack/Level8.json", Difficulty.Medium);
        screen.PlaceSolution();
        var (inside, end) = (screen.Slot(4), screen.Slot(5));
        var tile = end.Object.Require("Socket/Instruction");
        end.SetInstruction(InstructionManifest.LoopEndInstruction, 4, noisy: true);
        screen.Tap("PlayButton");
        // Waiting for either slot to fail lets the assertion below catch a failure in the wrong
        // one, instead of waiting for the right one in vain.
        screen.Until(() => inside.FailedOnInstruction || end.FailedOnInstruction);
        screen.Until(screen.Engine.CanExitLevel);
        Assert.Equal(
            (false, "wrong_count", "4"),
            (inside.FailedOnInstruction, SpriteName(tile, "WrongCount"), tile.Require<Text>("WrongCount/Number").Value)
        );

        // A new count in the same slot must remove the mark. The tile object found earlier is
        // still the one that is read.
        end.SetInstruction(InstructionManifest.LoopEndInstruction, 2, noisy: true);
        Assert.Null(SpriteName(tile, "WrongCount"));
    }

    [Fact]
    public void A_loop_end_shows_its_count_again_once_the_ghost_has_left_the_loop()
    {
        using var screen = new GameScreen("OrchardPack/Level5.json", Difficulty.Easy);
        foreach (var (tile, slot) in new[] { ("Attack", 2), ("LoopEnd2", 3) })
        {
            screen.Until(() => screen.Slot(slot).IsAvailable);
            screen.Drag(tile, slot);
            screen.Game.Frames(2);
        }
        // Slot 5 lies behind the loop end in slot 3, so once it is available the ghost has left
        // the loop.
        screen.Until(() => screen.Slot(5).IsAvailable);
        var end = screen.Slot(3).Object.Require("Socket/Instruction");
        Assert.Equal(("LoopIcon", null), (SpriteName(end, "LoopIcon"), SpriteName(end, "Icon")));
        Assert.Equal("2", end.Require<Text>("RepetitionNumber").Value);
    }

    [Fact]
    public void A_loop_tile_counts_down_becomes_a_forward_and_is_restored_by_the_rewind()
    {
        using var screen = new GameScreen(6, Difficulty.Medium);
        screen.PlaceSolution();
        var (start, end) = (
            screen.Slot(4).Object.Require("Socket/Instruction"),
            screen.Slot(6).Object.Require("Socket/Instruction")
        );
        var number = end.Require<Text>("RepetitionNumber");
        var seen = new List<string>();
        screen.Tap("PlayButton");
        // The condition also records: each check notes the number shown, until the highlight
        // reaches slot 8, past the loop end in slot 6. Distinct then reduces the notes to 3, 2, 1.
        screen.Until(() =>
        {
            seen.Add(number.Value);
            return screen.Slot(8).IsHighlighted;
        });
        Assert.Equal(["3", "2", "1"], seen.Distinct());
        Assert.Equal("command_tile_square ForwardInstruction command_tile_square ForwardInstruction", Looks());

        screen.Tap("BackButton");
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(0.5);
        Assert.Equal("command_tile_loop_start LoopIcon ForwardInstruction command_tile_loop_end LoopIcon", Looks());
        Assert.Equal(("3", 1), (number.Value, number.Object.LocalScale.X));

        // Lists the visible parts of both tiles, the loop start first. Hidden parts are null and
        // dropped by OfType, so a restored loop end contributes two names and a restored loop
        // start three.
        string Looks() =>
            string.Join(
                " ",
                (
                    from tile in new[] { start, end }
                    from part in (string[])["BGSprite", "LoopIcon", "Icon"]
                    select SpriteName(tile, part)
                ).OfType<string>()
            );
    }
}
