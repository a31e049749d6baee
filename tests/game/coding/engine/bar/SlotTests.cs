using Zorvane.Instructions;

namespace Zorvane.Tests;

public class SlotTests
{
    [Fact]
    public void HoldsAnInstructionInstance()
    {
        using var stage = new BarStage("Forward", "[Jump]", "LoopEnd3", "Forward");
        stage.Put(0, "Wait");
        stage.Put(2, "LoopEnd3");
        stage.Put(3, "Nonsense");
        var program = stage.Bar.GetAllInstructions();
        Assert.Equal(10, program.Count);
        Assert.Equal("Wait Jump LoopEnd - Forward", stage.Program(5));
        Assert.All(program, slot => Assert.Equal(slot.Instruction, slot.InstructionInterface!.Name()));
        Assert.Equal([true, false, true, true, false], program.Take(5).Select(slot => slot.Enabled));
        Assert.Equal(3, Assert.IsType<LoopEndInstruction>(program[2].InstructionInterface).LoopsRemaining());

        stage.Bar.Clear();
        stage.Game.Frames(1);
        Assert.All(
            stage.Bar.GetAllInstructions(),
            slot => Assert.IsType<DefaultInstruction>(slot.InstructionInterface)
        );
        // The removed instructions have been destroyed.
        Assert.Equal(10, stage.Bar.Object.GetAllInChildren<IInstruction>().Count);
    }

    [Theory]
    [InlineData("Forward", "Default", true)]
    [InlineData("Forward", "Jump", true)]
    [InlineData("Forward", "Forward", false)]
    [InlineData("Default", "Jump", false)]
    [InlineData("LoopEnd2", "LoopEnd3", true)]
    [InlineData("LoopEnd2", "LoopEnd2", false)]
    [InlineData("LoopEnd1", "LoopEnd0", false)]
    public void KnowsWhetherItNeedsCorrecting(string solution, string tile, bool needsCorrecting)
    {
        using var stage = new BarStage(solution);
        stage.Put(0, tile);
        Assert.Equal(needsCorrecting, stage.Slot(0).DoesPlacedInstructionMatchHelpInstruction());
    }

    [Fact]
    public void ADraggedTileIsNotPartOfTheProgram()
    {
        using var stage = new BarStage("Forward", "[Forward]");
        stage.Put(0, "Forward");
        var slot = stage.Slot(0);
        Assert.False(stage.Slot(1).PickUp());
        Assert.True(slot.PickUp());
        slot.DragTo(BarStage.SlotPosition(0, 10));
        Assert.False(stage.Bar.IsSlotEmpty(0));
        // A tile can't be taken out during a run.
        stage.Bar.DisableInteraction();
        slot.DragTo(BarStage.SlotPosition(0, 30));
        Assert.False(stage.Bar.IsSlotEmpty(0));
        stage.Bar.EnableInteraction();
        slot.DragTo(BarStage.SlotPosition(0, 11));
        Assert.True(stage.Bar.IsSlotEmpty(0));
        Assert.Null(slot.GetInstruction().InstructionInterface);
        Assert.False(slot.DoesPlacedInstructionMatchHelpInstruction());

        // After the release the slot needs correcting, even if it was disabled in the meantime.
        stage.Bar.DisableInteraction();
        slot.UpdateSlots();
        Assert.True(slot.DoesPlacedInstructionMatchHelpInstruction());
        Assert.False(slot.PickUp());
    }

    [Fact]
    public void APointBelongsToOneSlot()
    {
        using var stage = new BarStage();
        var border = BarStage.SlotPosition(0, 27, -27);
        Assert.Equal((false, true), (stage.Slot(0).ContainsPosition(border), stage.Slot(1).ContainsPosition(border)));
        Assert.False(stage.Slot(1).ContainsPosition(BarStage.SlotPosition(1, 0, 27)));
    }

    [Fact]
    public void TilesFlyBackOneAfterTheOther()
    {
        using var stage = new BarStage("Forward", "Forward", "Jump", "Wait", "Jump");
        foreach (var (slot, tile) in new[] { "Jump", "Forward", "Wait", "Jump" }.Index())
            stage.Put(slot, tile);
        stage.Item("Wait");
        var home = stage.Item("Jump").Object.Position;
        stage.TakeEvents();

        Assert.Equal(0.6f, stage.Bar.PutBackFailedItems(stage.Palette), 0.001f);
        Assert.Equal("- Forward Wait Jump", stage.Program(4));
        stage.Game.Seconds(0.2);
        Assert.Equal("- Forward - Jump", stage.Program(4));
        stage.Game.Seconds(0.1);
        TestWorld.AssertNear(BarStage.SlotPosition(0), stage.Slot(0).GetDraggingPosition());
        stage.Game.Seconds(0.1);
        Assert.Equal("- Forward - -", stage.Program(4));
        stage.Game.Frames(17);
        TestWorld.AssertNear(home, stage.Slot(3).GetDraggingPosition(), 2);
        stage.Game.Frames(1);
        TestWorld.AssertNear(BarStage.SlotPosition(3), stage.Slot(3).GetDraggingPosition());

        Assert.Equal("", stage.TakeEvents());
        Assert.Equal(0.2f, stage.Bar.PutBackAllItems(stage.Palette), 0.001f);
        Assert.Equal("- - - -", stage.Program(4));
    }

    [Fact]
    public void ATilePlacedWhileTilesFlyBackStays()
    {
        using var stage = new BarStage("Forward", "Forward", "Forward");
        for (var slot = 0; slot < 3; slot++)
            stage.Put(slot, "Jump");
        stage.Bar.PutBackFailedItems(stage.Palette);
        stage.Game.Seconds(0.1);
        // The first tile is in flight and the second is waiting; the third is still waiting when the run begins.
        stage.Drop("Forward", slot: 0);
        stage.Drop("Forward", slot: 1);
        stage.Bar.StopAnimations();
        stage.Game.Seconds(1);
        Assert.Equal("Forward Forward Jump", stage.Program(3));
        Assert.All(
            [0, 1, 2],
            slot => TestWorld.AssertNear(BarStage.SlotPosition(slot), stage.Slot(slot).GetDraggingPosition())
        );
    }
}
