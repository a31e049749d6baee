/*
 * Builds the tutorial as plain data and keeps no state: each call to Create makes a new tree of
 * difficulties, levels, sections and steps. Drag, PointAtPlay and Say make the three basic kinds
 * of step: carrying a tile to a slot, showing the play button, and speech alone. The named steps,
 * such as Jump, only pair one of these with a tile or a voice line, so that the tables for each
 * difficulty read as lesson plans. Level ties its sections to a level file by path.
 */
using static Zorvane.Instructions.InstructionManifest;

namespace Zorvane;

/// <summary>
/// What the guide teaches in the first pack: each new idea once, in the level that brings it. Slots count from 0, as
/// the columns of the maps in assets/packs do. <c>TutorialTests</c> checks the steps against those levels.
/// </summary>
static class TutorialScript
{
    /// <summary>
    /// The entries carry no label, so their order alone tells the difficulties apart: 0 is Easy, 1
    /// Medium and 2 Hard.
    /// </summary>
    public static TutorialStepsData Create() => new() { StepsForDifficulty = [Easy(), Medium(), Hard()] };

    static TutorialStepsForDifficulty Easy() =>
        new(
            FirstLevel(arrowSlot: 1),
            Level(2, Section(Jump(3))),
            Level(3, Section(JumpForStar(2))),
            Level(4, Section(Hit(4))),
            Level(5, Section(Wait(3))),
            Level(6, Section(HitInLoop(5)), Section(LoopStart(3), HitInLoop(4), CountStraps())),
            Level(7, Section(Lift(4)), Section(LiftInLoop(), JumpForKey(6)))
        );

    /// <summary>
    /// Differs from Easy only in level 6, where the first section already teaches the loop, with
    /// its start in slot 4 and the hit in slot 5. Easy has a lone hit there and brings the loop
    /// start in the second section.
    /// </summary>
    static TutorialStepsForDifficulty Medium() =>
        new(
            FirstLevel(arrowSlot: 1),
            Level(2, Section(Jump(3))),
            Level(3, Section(JumpForStar(2))),
            Level(4, Section(Hit(4))),
            Level(5, Section(Wait(3))),
            Level(6, Section(LoopStart(4), HitInLoop(5), CountStraps())),
            Level(7, Section(Lift(4)), Section(LiftInLoop(), JumpForKey(6)))
        );

    /// <summary>Nothing leads the player to the play button on Hard, so every section ends by asking for it.</summary>
    static TutorialStepsForDifficulty Hard() =>
        new(
            FirstLevel(arrowSlot: 2),
            Level(2, Section(Jump(1), AskForPlay()), Section(AskForPlay())),
            Level(3, Section(JumpForStar(3), AskForPlay()), Section(AskForPlay())),
            Level(4, Section(Hit(2), AskForPlay()), Section(AskForPlay())),
            Level(5, Section(Wait(2), AskForPlay()), Section(AskForPlay())),
            Level(6, Section(LoopStart(1), HitInLoop(2), CountStraps(), AskForPlay()), Section(AskForPlay())),
            Level(7, Section(Lift(3), JumpForKey(7), AskForPlay()), Section(LiftInLoop(), AskForPlay())),
            Level(8, Section(AskForPlay()), Section(AskForPlay()), Section(AskForPlay()))
        );

    /// <summary>In all difficulties its first section is unguided, and its second introduces the ghost.</summary>
    static TutorialStepsForLevel FirstLevel(int arrowSlot) =>
        Level(
            1,
            Section(Drag(ForwardInstruction, arrowSlot, VoiceLines.Of("TutorialArrow")), AskForPlay()) with
            {
                SectionCompleteVO = VoiceLines.Of("TutorialFirstProgram"),
            },
            Section(Say(VoiceLines.Of("TutorialGhost")), PointAtPlay())
        );

    static TutorialStep Jump(int slot) => Drag(JumpInstruction, slot, VoiceLines.Of("TutorialJump"));

    static TutorialStep JumpForStar(int slot) => Drag(JumpInstruction, slot, VoiceLines.Of("TutorialJumpForStar"));

    static TutorialStep Hit(int slot) => Drag(AttackInstruction, slot, VoiceLines.Of("TutorialHit"));

    static TutorialStep Wait(int slot) => Drag(WaitInstruction, slot, VoiceLines.Of("TutorialWait"));

    static TutorialStep LoopStart(int slot) => Drag(LoopStartInstruction, slot, VoiceLines.Of("TutorialLoopStart"));

    /// <summary>
    /// Drags the same tile as Hit; only the spoken line differs, to explain the hit as part of a
    /// loop.
    /// </summary>
    static TutorialStep HitInLoop(int slot) => Drag(AttackInstruction, slot, VoiceLines.Of("TutorialHitInLoop"));

    static TutorialStep CountStraps() => Say(VoiceLines.Of("TutorialCountStraps"));

    static TutorialStep Lift(int slot) => Drag(MovePlatformUpInstruction, slot, VoiceLines.Of("TutorialLift"));

    static TutorialStep LiftInLoop() => Say(VoiceLines.Of("TutorialLiftInLoop"));

    static TutorialStep JumpForKey(int slot) => Drag(JumpInstruction, slot, VoiceLines.Of("TutorialKey"));

    /// <summary>
    /// Copies the step from PointAtPlay and sets just the voice line, so a change to the flags
    /// there applies here too.
    /// </summary>
    static TutorialStep AskForPlay() => PointAtPlay() with { VOToPlay = VoiceLines.Of("PlayButtonHelpVO") };

    /// <summary>
    /// Has no voice line of its own, which lets FirstLevel put it after a separate Say step.
    /// </summary>
    static TutorialStep PointAtPlay() =>
        new()
        {
            Point = true,
            UIItemToStartAt = "PlayButton",
            WaitUntilPlayButtonEnabled = true,
            ContinueWhenPlayEnabled = true,
            PlayLevelAfterStep = true,
        };

    /// <summary>
    /// The instruction's name goes into the same property that holds "PlayButton" in PointAtPlay,
    /// so it serves as the name of the item where the drag starts.
    /// </summary>
    static TutorialStep Drag(string instruction, int slot, List<string> lines) =>
        new()
        {
            Drag = true,
            UIItemToStartAt = instruction,
            SlotToDragTo = slot,
            VOToPlay = lines,
            PlayLevelAfterStep = true,
        };

    /// <summary>The delay leaves time to start the line after the one before it.</summary>
    static TutorialStep Say(List<string> lines) =>
        new()
        {
            VOToPlay = lines,
            DelayBeforeStart = 6,
            PlayLevelAfterStep = true,
        };

    static TutorialSection Section(params TutorialStep[] steps) => new(steps);

    /// <summary>
    /// The number becomes part of the file name, so Level(2, ...) belongs to Level2.json in the
    /// tutorial pack. Sections keep the order in which they are passed.
    /// </summary>
    static TutorialStepsForLevel Level(int number, params TutorialSection[] sections) =>
        new($"{ZVData.TUTORIAL_PACK_NAME}/Level{number}.json", sections);
}
