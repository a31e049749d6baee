namespace Zorvane;

/// <summary>
/// The voice lines for each occasion. One line is picked from a list at random; an empty list is silent.
/// </summary>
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
