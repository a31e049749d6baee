namespace Zorvane.Core;

/// <summary>A fault in a level, worded for level authors.</summary>
/// <param name="Difficulty">Null if the fault concerns all difficulties.</param>
/// <param name="Section">Zero-based; null if the fault concerns all sections.</param>
/// <param name="Row">Zero-based from the bottom; null if the fault concerns the program or the whole section.</param>
public sealed record LevelProblem(string Text, Difficulty? Difficulty = null, int? Section = null, int? Row = null)
{
    /// <summary>True if the level can be played all the same.</summary>
    public bool IsCosmetic { get; init; }

    /// <summary>
    /// Returns the text, prefixed with the difficulty and the one-based section where they are known.
    /// </summary>
    public override string ToString() =>
        (Difficulty is null ? "" : Difficulty + ", ") + (Section is null ? "" : $"section {Section + 1}: ") + Text;
}
