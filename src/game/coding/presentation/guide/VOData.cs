namespace Zorvane;

/// <summary>What is said at which moment: of each list one line, by chance. Where a list is empty, nobody speaks.</summary>
public sealed class VOData
{
    public List<string> LevelSelectStartLevel = [];
    public List<string> Affirmatives = [];
    public List<string> Oops = [];
    public List<string> StageCompleteContinue = [];
    public List<string> StageCompleteReplay = [];
    public List<string> LevelCompleteOneStar = [];
    public List<string> LevelCompleteTwoStar = [];
    public List<string> LevelCompleteThreeStar = [];
    public List<string> LevelCompleteEmblem = [];
    public List<string> LevelCompleteContinue = [];
    public List<string> LevelCompleteReplay = [];
    public List<string> DifficultyChangeTryHarder = [];
    public List<string> DifficultyChangeTryEasier = [];
    public List<string> DifficultyChangeIdle = [];
}
