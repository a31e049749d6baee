namespace Zorvane;

/// <summary>The coding mode's tutorial script, and the voice lines of its hints.</summary>
public sealed class TutorialStepsData
{
    /// <summary>The script of each difficulty, in the order of <see cref="Difficulty"/>.</summary>
    public List<TutorialStepsForDifficulty> StepsForDifficulty = [];

    public List<string> PlayButtonHelpVO = VoiceLines.Of(nameof(PlayButtonHelpVO));
    public List<string> DragInstructionVO = VoiceLines.Of(nameof(DragInstructionVO));
    public List<string> MissingInstructionVO = VoiceLines.Of(nameof(MissingInstructionVO));
    public List<string> IncorrectInstructionVO = VoiceLines.Of(nameof(IncorrectInstructionVO));

    /// <summary>Praise for a section that isn't the level's last.</summary>
    public List<string> WelldoneVO = VoiceLines.Of(nameof(WelldoneVO));
    public List<string> LevelCompleteVO = VoiceLines.Of(nameof(LevelCompleteVO));

    /// <summary>
    /// Returns a level's intro lines, which may be none. For "OrchardPack/Level3.json" they are the list
    /// "Intro_OrchardPack_Level3".
    /// </summary>
    public static List<string> GetIntroForLevel(string levelName) =>
        VoiceLines.Of("Intro_" + Path.ChangeExtension(levelName, null).Replace('/', '_'));

    /// <summary>Returns the script of a section, or null if it has none.</summary>
    public TutorialSection? GetSection(Difficulty difficulty, string levelName, int section) =>
        StepsForDifficulty
            .ElementAtOrDefault((int)difficulty)
            ?.GetStepsForLevel(levelName)
            ?.StepsForSections.ElementAtOrDefault(section);
}

public sealed record TutorialStepsForDifficulty(params TutorialStepsForLevel[] StepsForLevels)
{
    /// <summary>Returns the first script of this level, or null.</summary>
    public TutorialStepsForLevel? GetStepsForLevel(string levelName) =>
        Array.Find(StepsForLevels, level => level.LevelName == levelName);
}

/// <param name="LevelName">The pack and the file, such as "TutorialPack/Level1.json": file names repeat.</param>
/// <param name="StepsForSections">The script of each section. Later sections may be left out.</param>
public sealed record TutorialStepsForLevel(string LevelName, params TutorialSection[] StepsForSections);

public sealed record TutorialSection(params TutorialStep[] SectionSteps)
{
    /// <summary>Lines that replace the usual praise when the section is solved.</summary>
    public List<string> SectionCompleteVO { get; init; } = [];
}

/// <summary>One thing that the guide teaches. A step that neither points nor drags only speaks.</summary>
public sealed record TutorialStep
{
    /// <summary>
    /// True to ask for a press of the button <see cref="UIItemToStartAt"/> once all slots are full. The guide taps it
    /// only where the engine has led the player through the slots; elsewhere the step speaks and the button pulses.
    /// </summary>
    public bool Point { get; init; }

    /// <summary>
    /// True to carry the tile <see cref="UIItemToStartAt"/> to <see cref="SlotToDragTo"/>. The step is done when that slot
    /// holds the tile. It can't name the count of a loop end.
    /// </summary>
    public bool Drag { get; init; }

    /// <summary>The name of a button or of an instruction.</summary>
    public string UIItemToStartAt { get; init; } = "";

    /// <summary>The slot that a drag or a spoken step is about. The step is due once the slots before it are full.</summary>
    public int SlotToDragTo { get; init; }

    /// <summary>True if the engine need not hold back its ghost any longer once this step is reached.</summary>
    public bool PlayLevelAfterStep { get; init; }
    public bool WaitUntilPlayButtonEnabled { get; init; }

    /// <summary>True to prompt as soon as the play button is enabled, instead of after the idle time.</summary>
    public bool ContinueWhenPlayEnabled { get; init; }

    /// <summary>Seconds from the engine's asking for the next tile until this step gives way to the next.</summary>
    public float DelayBeforeStart { get; init; }

    /// <summary>
    /// The lines of which one is said with each prompt. A step that only speaks begins with the first, and says another
    /// one in later attempts.
    /// </summary>
    public List<string> VOToPlay { get; init; } = [];
}
