/*
 * Fills its lists by field name: each initializer calls Lines without an argument, the compiler
 * passes in the name of the field, and VoiceLines.Of turns that name into a list of clips. A
 * field's name is therefore a lookup key, and renaming the field asks for other clips. The lookups
 * run whenever a VOData is constructed, before any constructor body. The two title fields are the
 * exception, as they hold one name each instead of a list.
 */
using System.Runtime.CompilerServices;

namespace Zorvane;

/// <summary>
/// The voice lines for each occasion. Each list holds the clips that are named after it (see <see cref="VoiceLines"/>).
/// A screen usually picks one of them at random; an empty list is silent.
/// </summary>
public sealed class VOData
{
    // Title screen and profiles.
    public List<string> Zorvane = Lines();
    public List<string> ZorvaneSubTitle = Lines();
    public List<string> PressToStart = Lines();
    public List<string> ProfileIntro = Lines();
    public List<string> ProfileChooseAProfile = Lines();
    public List<string> ProfilePickNewPicture = Lines();
    public List<string> ProfilePictureChosen = Lines();
    public List<string> DifficultyIntro = Lines();
    /// <summary>
    /// Each difficulty has a list of its own, and nothing here maps a difficulty to its list, so
    /// the code that plays the line has to choose the field.
    /// </summary>
    public List<string> DifficultyEasy = Lines();
    public List<string> DifficultyMedium = Lines();
    public List<string> DifficultyHard = Lines();

    // Results of a level or section.
    public List<string> LevelCompleteOneStar = Lines();
    public List<string> LevelCompleteTwoStar = Lines();
    public List<string> LevelCompleteThreeStar = Lines();
    public List<string> LevelCompleteEmblem = Lines();
    public List<string> LevelCompleteReplay = Lines();
    public List<string> LevelCompleteContinue = Lines();
    public List<string> StageCompleteReplay = Lines();
    public List<string> StageCompleteContinue = Lines();

    // Pack and level lists.
    public List<string> PackPickMission = Lines();
    public List<string> PackIdle = Lines();
    public List<string> PackFirstMission = Lines();
    public List<string> PackMissionLocked = Lines();
    public List<string> PackMissionUnlocked = Lines();
    public List<string> LevelSelectPickLevel = Lines();
    public List<string> LevelSelectIdle = Lines();
    public List<string> LevelSelectUnlockLevel = Lines();
    public List<string> LevelSelectUnlockEasterEgg = Lines();
    public List<string> LevelSelectPlayEasterEgg = Lines();
    public List<string> LevelSelectStartLevel = Lines();
    public List<string> LevelSelectAllLevelsComplete = Lines();
    public List<string> LevelSelectPlayLevelsAgain = Lines();

    // Difficulty popup.
    public List<string> DifficultyChangeTryHarder = Lines();
    public List<string> DifficultyChangeTryEasier = Lines();
    public List<string> DifficultyChangeIdle = Lines();

    // Coding screen.
    public List<string> Rewind = Lines();
    public List<string> Oops = Lines();
    public List<string> Affirmatives = Lines();

    // Hub and age screen.
    public string CodingTitle = nameof(CodingTitle);
    /// <summary>
    /// A single name and not a list: nameof gives "RacingTitle" without a call to VoiceLines, but
    /// renaming the field still changes the value.
    /// </summary>
    public string RacingTitle = nameof(RacingTitle);
    public List<string> CarvollSelectIdle = Lines();
    public List<string> AgeSelectIntro = Lines();
    public List<string> AgeSelectIdle = Lines();

    // Racing menus.
    public List<string> DrivingTutorialIdle = Lines();
    public List<string> MyTracksUnlock = Lines();
    public List<string> MyTracksIdle = Lines();
    public List<string> DrivingTutorialLevelSelectIntro = Lines();
    public List<string> DrivingLevelSelectPlayAgain = Lines();
    public List<string> SandboxTrackSelectIntro = Lines();
    public List<string> SandboxTrackSelectIdle = Lines();
    public List<string> SandboxTrackSelectStart = Lines();

    // Track designer.
    public List<string> SandboxDesignIntro = Lines();
    public List<string> SandboxDesignSceneryTilesIdle = Lines();
    public List<string> SandboxDesignTrackTilesIdle = Lines();
    public List<string> SandboxDesignCarouselIdle = Lines();
    public List<string> SandboxDesignTestTrackIdle = Lines();
    public List<string> SandboxDesignEncourage = Lines();
    public List<string> SandboxDesignJoinUp = Lines();
    public List<string> SandboxDesignClear = Lines();
    public List<string> SandboxDesignClearConfirm = Lines();
    public List<string> SandboxDesignNewTiles = Lines();

    /// <summary>
    /// For DifficultyEasy the compiler supplies "DifficultyEasy", so the result is
    /// VoiceLines.Of("DifficultyEasy"). The method has to be static, because field initializers
    /// cannot call instance methods. Calling it from another helper would pass that helper's name
    /// instead of the field's.
    /// </summary>
    static List<string> Lines([CallerMemberName] string list = "") => VoiceLines.Of(list);
}
