using System.Numerics;
using Zorvane.UI;

namespace Zorvane.Tests;

public class PaletteTests
{
    [Fact]
    public void HasOneItemForEachTile()
    {
        using var stage = new BarStage();
        var palette = stage.Palette;
        var added = new List<string>();
        palette.OnInstructionAdded.Add(added.Add);
        palette.AmountOfItemsChanged.Add(() => added.Add($"{palette.TotalAmountOfItems}"));
        palette.AddInstruction("ForwardInstruction");
        palette.AddInstruction("ForwardInstruction");
        palette.AddInstructionWithMetaData("ForwardInstruction", 0);
        foreach (var count in new[] { 2, 3, 2 })
            palette.AddInstructionWithMetaData("LoopEndInstruction", count);
        Assert.Equal("ForwardInstruction 1 LoopEndInstruction 2 LoopEndInstruction 3", string.Join(" ", added));

        // The items form a row that ends under the last slot.
        stage.Game.Frames(1);
        Assert.Equal([135f, 189, 243], Items().Select(item => item.Object.Position.X));
        TestWorld.AssertNear(new Vector3(189, -155, 0), palette.GetPositionForInstruction("LoopEndInstruction"));
        Assert.Equal(default, palette.GetPositionForInstruction("JumpInstruction"));

        palette.DisableInteraction(visuallyActive: true);
        Assert.All(Items(), item => Assert.Equal((false, true), (item.InteractionEnabled, item.IsVisuallyActive)));
        palette.DisableInteraction(visuallyActive: false);
        palette.EnableInteraction(visuallyActive: false);
        Assert.All(Items(), item => Assert.Equal((true, false), (item.InteractionEnabled, item.IsVisuallyActive)));
        palette.EnableInteraction(visuallyActive: true);
        Assert.All(Items(), item => Assert.True(item.IsVisuallyActive));

        palette.ClearInstructions();
        Assert.Equal((0, 0), (palette.TotalAmountOfItems, Items().Count));
        Assert.Equal(default, palette.GetPositionForInstruction("ForwardInstruction"));

        List<InstructionBarItem> Items() => palette.Object.GetAllInChildren<InstructionBarItem>();
    }

    [Fact]
    public void ATapChoosesATile()
    {
        using var stage = new BarStage("Forward", "Forward");
        var chosen = new List<string>();
        stage.Palette.OnInstructionSelected.Add(chosen.Add);
        var (jump, wait) = (stage.Item("Jump"), stage.Item("Wait"));
        foreach (var item in new[] { jump, jump, jump, wait })
            stage.Palette.OnSlotClicked(item);
        Assert.Equal(["JumpInstruction", "JumpInstruction", "WaitInstruction"], chosen);
        // A drop ends the selection, and so does a tap elsewhere, even if no slot accepts the tile.
        stage.Drop("Jump", slot: 7);
        stage.Palette.OnSlotClicked(wait);
        Assert.Equal(4, chosen.Count);
        stage.Tap("Wait", slot: 7);
        stage.Palette.OnSlotClicked(wait);
        Assert.Equal(5, chosen.Count);
    }

    [Fact]
    public void TheSolutionFliesInTileByTile()
    {
        using var stage = new BarStage("Forward", "[Forward]", "LoopStart", "Jump", "LoopEnd2", "Wait");
        foreach (var tile in new[] { "Forward", "LoopStart", "Jump", "LoopEnd2", "LoopEnd3" })
            stage.Item(tile);
        var isDone = false;
        stage.Bar.AutoFillSlotsWithHelpAnimated(stage.Palette, () => isDone = true);
        stage.Game.Seconds(0.45);
        Assert.Equal("- Forward - - - -", stage.Program(6));
        stage.Game.Seconds(0.1);
        Assert.Equal("Forward Forward - - - -", stage.Program(6));
        Assert.Equal("changed placed0 changed", stage.TakeEvents());
        // Each slot takes 0.7 to 1 second, even the last, whose tile isn't in the palette.
        stage.Game.Seconds(5 * 0.7 - 0.6);
        Assert.False(isDone);
        stage.Game.Seconds(5 * 0.3 + 0.1);
        Assert.True(isDone);
        Assert.Equal("Forward Forward LoopStart Jump LoopEnd Wait", stage.Program(6));

        isDone = false;
        stage.Bar.AutoFillSlotsWithHelpAnimated(stage.Palette, () => isDone = true);
        Assert.True(isDone);
    }
}
