using Zorvane.UI;

namespace Zorvane.Tests;

public class BarGuidanceTests
{
    static readonly string[] _loop = ["Forward", "Forward", "LoopStart", "Jump", "Wait", "LoopEnd2", "Forward"];

    /// <summary>Returns the indexes of the slots that satisfy a condition.</summary>
    static string Which(BarStage stage, Predicate<InstructionSlot> condition) =>
        string.Join(" ", Enumerable.Range(0, stage.Bar.Collumns).Where(i => condition(stage.Slot(i))));

    [Theory]
    [InlineData(2, "2", "2")]
    [InlineData(3, "3", "3 4")]
    [InlineData(5, "4", "4")]
    [InlineData(6, "6", "6")]
    public void ShowsWhereTheNextTileGoes(int slot, string bar, string columns)
    {
        using var stage = new BarStage(_loop);
        stage.Bar.EnableInteractionOnAllSlotsWhileHighlightingSlot(slot);
        stage.Bar.ShowGridHighlightForSlots(slot);
        Assert.Equal(bar, Which(stage, each => each.IsHighlightBarShown));
        Assert.Equal(columns, Which(stage, each => each.IsGridHighlightShown));
        Assert.Equal("0 1 2 3 4 5 6 7 8 9", Which(stage, each => each.InteractionEnabled));

        stage.Bar.DisableInteraction();
        GameService.Data.ZVData.IsEasterEggLevel = true;
        stage.Bar.ShowGridHighlightForSlots(slot);
        Assert.Equal(
            "",
            Which(stage, each => each.IsHighlightBarShown || each.IsGridHighlightShown || each.InteractionEnabled)
        );
    }

    [Fact]
    public void MarksTheSlotThatIsPlayed()
    {
        using var stage = new BarStage();
        var changes = new List<string>();
        for (var i = 0; i < stage.Bar.Collumns; i++)
        {
            var slot = i;
            stage.Slot(i).InstructionSelected.Add(_ => changes.Add($"+{slot}"));
            stage.Slot(i).InstructionUnSelected.Add(_ => changes.Add($"-{slot}"));
        }
        foreach (var slot in new[] { 1, 2, 2, -1, 1 })
            stage.Bar.HighlightSlot(slot, animated: true);
        Assert.Equal("1", Which(stage, slot => slot.IsHighlighted));
        stage.Bar.UnHighlightSlots(animated: true);
        Assert.Equal("+1 -1 +2 -2 +1 -1", string.Join(" ", changes));
    }

    [Theory]
    [InlineData("Forward Forward LoopStart Jump Wait LoopEnd2", 4, 4)]
    [InlineData("Forward Jump LoopStart Jump Wait LoopEnd2", 4, 1)]
    [InlineData("Forward Jump LoopStart Jump Wait LoopEnd3", 5, 5)]
    [InlineData("Forward Jump LoopStart Wait Wait LoopEnd3", 4, 3)]
    public void BlamesTheLastWrongSlot(string program, int end, int expected)
    {
        using var stage = new BarStage(_loop);
        foreach (var (slot, tile) in program.Split(' ').Index())
            stage.Put(slot, tile);
        Assert.Equal(expected, stage.Bar.FindPriorSlotThatDoesNotMatchHelp(end));
    }

    [Fact]
    public void HelpsFirstWhereTheRunFailed()
    {
        using var stage = new BarStage("Forward", "Forward", "Forward", "Jump");
        stage.Bar.AutoFillSlotsWithHelp();
        Assert.False(stage.Bar.GetNextSlotAndHelpInstruction(out _, out var none, out _));
        Assert.Null(none);

        stage.Put(1, "Wait");
        stage.Put(3, "Wait");
        // This slot holds the right tile, so the failure had another cause.
        stage.Bar.SlotFailed(2);
        Assert.Equal((1, "ForwardInstruction"), Next());
        stage.Bar.SlotFailed(3);
        Assert.Equal((3, "JumpInstruction"), Next());
        Assert.Equal("3", Which(stage, slot => slot.Pulse == SlotPulse.Error));

        // A hint pulse replaces the error pulse, and placing the right tile ends both.
        stage.Bar.PulseMissingInstructionSlot();
        Assert.Equal("3", Which(stage, slot => slot.Pulse == SlotPulse.Hint));
        stage.Put(3, "Jump");
        stage.Bar.StopPulsingAvailableInstructions();
        Assert.Equal("", Which(stage, slot => slot.Pulse != SlotPulse.None));
        Assert.Equal("2", Which(stage, slot => slot.FailedOnInstruction));
        Assert.True(stage.Bar.DidFailOnSlot());
        Assert.Equal((1, "ForwardInstruction"), Next());

        // No slot pulses during a run.
        stage.Bar.PulseAvailableInstructions();
        Assert.Equal("0 1 2 3", Which(stage, slot => slot.Pulse == SlotPulse.Hint));
        stage.Bar.StopAnimations();
        Assert.Equal("", Which(stage, slot => slot.Pulse != SlotPulse.None));

        (int, string) Next()
        {
            Assert.True(stage.Bar.GetNextSlotAndHelpInstruction(out var help, out var slotObject, out var slot));
            Assert.Same(stage.Bar.GetSlot(slot), slotObject);
            return (slot, help);
        }
    }

    /// <summary>A failure tints the slot's frame red. The invitation to fill the slot must not look like one.</summary>
    [Fact]
    public void AHintIsGoldenWhereTheRunFailed()
    {
        using var stage = new BarStage("Forward", "Forward");
        var frame = stage.Slot(1).Object.Require<SpriteRenderer>("Socket/SelectedIconBG");
        stage.Bar.SlotFailed(1);
        stage.Bar.PulseMissingInstructionSlot();
        stage.Game.Seconds(1);
        Assert.NotEqual(Color.White, frame.Color);
        stage.Bar.UnHighlightSlots(animated: false);
        stage.Game.Seconds(1);
        Assert.Equal((SlotPulse.Hint, Color.White), (stage.Slot(1).Pulse, frame.Color));
    }

    [Fact]
    public void ALoopIsHighlightedUntilItHasFinished()
    {
        using var level = new Stage("H.........", "##########");
        var stage = new BarStage(level.Game, Difficulty.Hard, _loop);
        stage.Put(5, "LoopEnd2");
        stage.Game.Seconds(0.5);
        var band = Assert.Single(Bands());
        Assert.Equal(3 * 54 + 9, band.Object.Rect!.Size.X);
        TestWorld.AssertNear(BarStage.SlotPosition(2, 22), band.Object.Position);

        var loop = stage.Bar.GetInstructionForSlot(5).InstructionInterface!;
        Assert.Equal(1, BandsAfterPass());
        Assert.Equal(0, BandsAfterPass());
        loop.Reset();
        stage.Game.Seconds(0.5);
        Assert.Equal(1, Assert.Single(Bands()).Alpha);
        // A ghost's passes don't hide the band.
        level.Hero.CreateGhost(onlyGhost: false);
        Assert.Equal(1, BandsAfterPass());
        Assert.Equal(1, BandsAfterPass());

        stage.SetSolution("LoopStart", "Jump", "LoopEnd2", "LoopStart", "Jump", "LoopEnd3");
        stage.Game.Seconds(0.5);
        Assert.Equal(2, Bands().Count);
        stage.SetSolution("Forward");
        stage.Game.Seconds(0.5);
        Assert.Empty(Bands());

        int BandsAfterPass()
        {
            level.Do(loop);
            stage.Game.Seconds(0.5);
            return Bands().Count;
        }

        List<CanvasGroup> Bands() =>
            stage.Bar.Object.GetAllInChildren<CanvasGroup>().FindAll(static group => group.Name == "LoopHighlighter");
    }

    [Fact]
    public void ALoadedProgramFillsTheSlotsAndOneSlotAloneCanBeOpenedAndPulsed()
    {
        using var stage = new BarStage(_loop);
        stage.Bar.Load([
            new()
            {
                Instruction = "JumpInstruction",
                Count = 1,
                Enabled = false,
            },
        ]);
        Assert.Equal("0", Which(stage, slot => slot.HasPlacedInstruction()));
        Assert.Equal("0", Which(stage, slot => !slot.SlotActive));

        stage.Bar.EnableInteractionOnSlot(3);
        Assert.Equal("3", Which(stage, slot => slot.InteractionEnabled));
        stage.Game.Seconds(1);
        var parts = stage.Slot(3).Object.Children.ToList();
        var atRest = parts.ConvertAll(part => part.LocalScale);
        stage.Slot(3).StartSingleHintPulse();
        stage.Game.Seconds(2.1);
        Assert.NotEqual(atRest, parts.Select(part => part.LocalScale));
        stage.Game.Seconds(0.6);
        Assert.Equal(atRest, parts.Select(part => part.LocalScale));
    }
}
