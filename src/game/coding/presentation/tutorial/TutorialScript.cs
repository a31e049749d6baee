using static Zorvane.Instructions.InstructionManifest;

namespace Zorvane;

/// <summary>
/// What the guide teaches in the first pack: each new idea once, in the level that brings it. Slots count from 0, as
/// the columns of the maps in assets/packs do. <c>TutorialTests</c> checks the steps against those levels.
/// </summary>
static class TutorialScript
{
    public static TutorialStepsData Create() => new() { StepsForDifficulty = [Easy(), Medium(), Hard()] };

    static TutorialStepsForDifficulty Easy() =>
        new(
            FirstLevel(arrowSlot: 1),
            Level(2, Section(Jump(3))),
            Level(3, Section(JumpForStar(2))),
            Level(4, Section(Hit(4))),
            Level(5, Section(Wait(3))),
            Level(6, Section(HitInLoop(5)), Section(LoopStart(3), Show(AttackInstruction, 4), CountStraps())),
            Level(7, Section(Lift(4)), Section(LiftInLoop(), JumpForKey(6)))
        );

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
            Section(Teach(ForwardInstruction, arrowSlot, "TutorialArrow"), AskForPlay()) with
            {
                SectionCompleteVO = VoiceLines.Of("TutorialFirstProgram"),
            },
            Section(Say("TutorialGhost"), PointAtPlay())
        );

    static TutorialStep[] Jump(int slot) => Teach(JumpInstruction, slot, "TutorialJump");

    static TutorialStep[] JumpForStar(int slot) => Teach(JumpInstruction, slot, "TutorialJumpForStar");

    static TutorialStep[] Hit(int slot) => Teach(AttackInstruction, slot, "TutorialHit");

    static TutorialStep[] Wait(int slot) => Teach(WaitInstruction, slot, "TutorialWait");

    static TutorialStep[] LoopStart(int slot) => Teach(LoopStartInstruction, slot, "TutorialLoopStart");

    static TutorialStep[] HitInLoop(int slot) => Teach(AttackInstruction, slot, "TutorialHitInLoop");

    static TutorialStep[] CountStraps() => Say("TutorialCountStraps");

    static TutorialStep[] Lift(int slot) => Teach(MovePlatformUpInstruction, slot, "TutorialLift");

    static TutorialStep[] LiftInLoop() => Say("TutorialLiftInLoop");

    static TutorialStep[] JumpForKey(int slot) => Teach(JumpInstruction, slot, "TutorialKey");

    static TutorialStep[] AskForPlay() => PointAtPlay(VoiceLines.Of("PlayButtonHelpVO"));

    static TutorialStep[] PointAtPlay(List<string>? lines = null) =>
        [
            new()
            {
                Point = true,
                UIItemToStartAt = "PlayButton",
                VOToPlay = lines ?? [],
                WaitUntilPlayButtonEnabled = true,
                ContinueWhenPlayEnabled = true,
                PlayLevelAfterStep = true,
            },
        ];

    /// <summary>Explains a tile once, and then shows where it goes until the player has put it there.</summary>
    static TutorialStep[] Teach(string instruction, int slot, string list) =>
        [.. Say(list, slot), .. Show(instruction, slot)];

    static TutorialStep[] Show(string instruction, int slot) =>
        [
            new()
            {
                Drag = true,
                UIItemToStartAt = instruction,
                SlotToDragTo = slot,
                PlayLevelAfterStep = true,
            },
        ];

    /// <summary>The delay leaves time to start the line after the one before it.</summary>
    static TutorialStep[] Say(string list, int slot = 0) =>
        [
            new()
            {
                VOToPlay = VoiceLines.Of(list),
                SlotToDragTo = slot,
                DelayBeforeStart = 6,
                PlayLevelAfterStep = true,
            },
        ];

    static TutorialSection Section(params TutorialStep[][] steps) => new([.. steps.SelectMany(static each => each)]);

    static TutorialStepsForLevel Level(int number, params TutorialSection[] sections) =>
        new($"{ZVData.TUTORIAL_PACK_NAME}/Level{number}.json", sections);
}
