using Zorvane.Instructions;

namespace Zorvane.Tests;

public class BarPlacingTests
{
    [Theory]
    [InlineData(0, 39.9f, "Jump - -")]
    [InlineData(0, 40, "- - -")]
    [InlineData(-39.9f, 0, "Jump - -")]
    [InlineData(28, 0, "- Jump -")]
    // Halfway between two slots.
    [InlineData(27, 0, "Jump - -")]
    // Nearest to the third slot, which is closed.
    [InlineData(90, 0, "- Jump -")]
    [InlineData(108, 0, "- - -")]
    public void ATileGoesIntoTheNearestSlotThatTakesIt(float x, float y, string program)
    {
        using var stage = new BarStage("Forward", "Forward", "[Default]");
        stage.Drop("Jump", slot: 0, x, y);
        Assert.Equal(program, stage.Program(3));
    }

    [Theory]
    [InlineData(Difficulty.Easy, "Jump", "- - -")]
    [InlineData(Difficulty.Easy, "Forward", "Forward - -")]
    [InlineData(Difficulty.Medium, "Jump", "Jump - -")]
    [InlineData(Difficulty.Hard, "Jump", "Jump - -")]
    [InlineData(Difficulty.Hard, "LoopStart", "- - -")]
    [InlineData(Difficulty.Hard, "LoopEnd2", "- - -")]
    public void OnlyEasyRefusesWrongTiles(Difficulty difficulty, string tile, string program)
    {
        using var stage = new BarStage(difficulty, "Forward", "[Default]", "[Default]");
        stage.Drop(tile, slot: 0);
        Assert.Equal(program, stage.Program(3));
    }

    [Theory]
    [InlineData(Difficulty.Easy, "LoopEnd3", null)]
    [InlineData(Difficulty.Easy, "LoopEnd2", 2)]
    [InlineData(Difficulty.Medium, "LoopEnd3", 3)]
    [InlineData(Difficulty.Medium, "Jump", null)]
    public void TheEndOfALoopTakesNothingElse(Difficulty difficulty, string tile, int? loops)
    {
        using var stage = new BarStage(difficulty, "LoopStart", "Forward", "LoopEnd2");
        stage.Drop(tile, slot: 2, y: -30);
        var placed = stage.Bar.GetInstructionForSlot(2).InstructionInterface as LoopEndInstruction;
        Assert.Equal(loops, placed?.Loops);
    }

    [Fact]
    public void ABonusLevelAcceptsWrongTilesOnEasy()
    {
        using var stage = new BarStage(Difficulty.Easy, "Forward");
        GameService.Data.ZVData.IsEasterEggLevel = true;
        stage.Drop("Jump", slot: 0);
        Assert.Equal("Jump", stage.Program(1));
    }

    [Fact]
    public void ASlotTakesWhatTheEngineAllows()
    {
        using var stage = new BarStage("Forward", "Forward");
        stage.Bar.OnlyAcceptCorrectInstruction(0);
        stage.Drop("Jump", slot: 0, x: -10);
        stage.Drop("Jump", slot: 1);
        Assert.Equal("- Jump", stage.Program(2));
        stage.Drop("Forward", slot: 0);
        stage.Bar.DisableInteraction();
        stage.Drop("Forward", slot: 1);
        Assert.Equal("Forward Jump", stage.Program(2));
    }

    [Fact]
    public void TheTilesOfADeletedPaletteItemLeaveTheBar()
    {
        using var stage = new BarStage("Forward", "Forward", "Jump");
        foreach (var (slot, tile) in (ReadOnlySpan<(int, string)>)[(0, "Jump"), (1, "Forward"), (2, "Jump")])
            stage.Put(slot, tile);
        stage.Bar.HandleItemDeleted(stage.Item("Jump"));
        Assert.Equal("- Forward -", stage.Program(3));
    }

    [Theory]
    [InlineData("LoopStart", 3, 0, 19, "LoopStart - - - -")]
    [InlineData("LoopStart", 3, 0, -20, "- - - - -")]
    [InlineData("LoopStart", 0, -41, 0, "- - - - -")]
    [InlineData("LoopStart", 4, 1, 0, "- - - - -")]
    [InlineData("LoopEnd2", 1, 0, 0, "- - - - LoopEnd")]
    public void LoopTilesCanBeDroppedAnywhereInsideTheLoop(string tile, int slot, float x, float y, string program)
    {
        using var stage = new BarStage("LoopStart", "Forward", "Forward", "Forward", "LoopEnd2");
        stage.Drop(tile, slot, x, y);
        Assert.Equal(program, stage.Program(5));
    }

    [Fact]
    public void RaisesItsEventsInOrder()
    {
        using var stage = new BarStage("Forward", "Forward");
        stage.Drop("Jump", slot: 1);
        Assert.Equal("changed placed1 changed", stage.TakeEvents());
        stage.Drop("Jump", slot: 1, y: 60);
        Assert.Equal("refused", stage.TakeEvents());
        stage.Bar.HandleItemDropped(stage.Palette.DraggableInstruction, null);
        Assert.Equal("refused", stage.TakeEvents());
        stage.Drop("Forward", slot: 0);
        Assert.Equal("changed placed0 changed filled", stage.TakeEvents());
        stage.Drop("Forward", slot: 0, y: 60);
        Assert.Equal("refused filled", stage.TakeEvents());
    }

    [Fact]
    public void ARefusedTileIsGoneAfterASecond()
    {
        using var stage = new BarStage("Forward");
        var tile = stage.Palette.DraggableInstruction.Object;
        stage.Drop("Jump", slot: 5);
        stage.Game.Seconds(0.95);
        Assert.True(tile.Active);
        stage.Game.Seconds(0.05);
        Assert.False(tile.Active);
        TestWorld.AssertNear(stage.Item("Jump").Object.Position, tile.Position);
        stage.Drop("Jump", slot: 0, y: -30);
        stage.Game.Seconds(0.1);
        Assert.False(tile.Active);
        TestWorld.AssertNear(BarStage.SlotPosition(0), tile.Position);
        stage.Game.Seconds(0.1);
        Assert.Equal([Sounds.UI_PickUp, Sounds.UI_Drop_Error, Sounds.UI_PickUp, Sounds.UI_Drop], stage.Sounds);
    }

    [Fact]
    public void ATapPlacesTheTileThatWasChosen()
    {
        using var stage = new BarStage("Forward", "Forward", "Forward");
        stage.Palette.OnSlotClickedOn(BarStage.SlotPosition(1), stage.Item("Jump"));
        Assert.Equal("", stage.TakeEvents());
        stage.Tap("Jump", slot: 1, y: 30);
        Assert.Equal("- Jump -", stage.Program(3));
        Assert.Equal("changed placed1 changed", stage.TakeEvents());

        stage.Tap("Jump", slot: 0, y: 50);
        // The missed tap ended the selection.
        stage.Palette.OnSlotClickedOn(BarStage.SlotPosition(0), stage.Item("Jump"));
        Assert.Equal("- Jump -", stage.Program(3));
        stage.Game.Seconds(0.2);
        Assert.Equal([Sounds.UI_Drop, Sounds.UI_Drop_Error], stage.Sounds);
    }

    [Theory]
    // Released outside the bar, on its own slot, on a slot whose solution it is, and on one whose solution it isn't.
    [InlineData("Jump", 0, 100, "- - -", "removed0")]
    [InlineData("Jump", 0, 15, "Jump - -", "removed0 changed placed0")]
    [InlineData("Forward", 1, 0, "- Forward -", "removed0 changed placed1")]
    [InlineData("Forward", 2, 0, "- - -", "removed0")]
    // A tap that slides.
    [InlineData("Forward", 0, 10, "Forward - -", "")]
    public void ATileMovesOnlyToASlotWhoseSolutionItIs(string tile, int slot, float y, string program, string events)
    {
        using var stage = new BarStage("Jump", "Forward", "Wait");
        stage.Put(0, tile);
        stage.TakeEvents();
        Assert.True(stage.Slot(0).PickUp());
        stage.Slot(0).DragTo(BarStage.SlotPosition(slot, 0, y));
        stage.Slot(0).UpdateSlots();
        Assert.Equal(program, stage.Program(3));
        Assert.Equal(events, stage.TakeEvents());
        TestWorld.AssertNear(BarStage.SlotPosition(0), stage.Slot(0).GetDraggingPosition());
    }

    [Theory]
    [InlineData(Difficulty.Easy, null)]
    [InlineData(Difficulty.Hard, 2)]
    public void AMovedLoopEndKeepsItsCount(Difficulty difficulty, int? loops)
    {
        using var stage = new BarStage(difficulty, "LoopStart", "Forward", "LoopEnd2", "LoopStart", "Wait", "LoopEnd3");
        stage.Put(2, "LoopEnd2");
        stage.Slot(2).PickUp();
        stage.Slot(2).DragTo(BarStage.SlotPosition(5));
        stage.Slot(2).UpdateSlots();
        var placed = stage.Bar.GetInstructionForSlot(5).InstructionInterface as LoopEndInstruction;
        Assert.Equal(loops, placed?.Loops);
    }

    [Fact]
    public void AChosenTileReplacesTheOneThatIsTapped()
    {
        using var stage = new BarStage("Jump", "Forward");
        stage.Put(0, "Forward");
        stage.TakeEvents();
        stage.Slot(0).PickUp();
        stage.Tap("Jump", slot: 0);
        stage.Slot(0).UpdateSlots();
        Assert.Equal("Jump -", stage.Program(2));
        Assert.Equal("changed placed0 changed", stage.TakeEvents());
    }
}
