namespace Zorvane.Core;

/// <summary>What is wrong with a level, told to the people who write levels.</summary>
/// <param name="Difficulty">None when it concerns all.</param>
/// <param name="Section">Counted from 0; none when it concerns all.</param>
/// <param name="Row">Counted from the bottom; none when it concerns the program or the whole section.</param>
public sealed record LevelProblem(string Text, Difficulty? Difficulty = null, int? Section = null, int? Row = null)
{
    /// <summary>Where it is, and what.</summary>
    public override string ToString() =>
        (Difficulty is null ? "" : Difficulty + ", ") + (Section is null ? "" : $"section {Section + 1}: ") + Text;
}
