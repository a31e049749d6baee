/*
 * Carries a section's tutorial hints as plain data; the list and strings stay null until something
 * assigns them.
 */
namespace Zorvane.Core.Data;

/// <summary>The tutorial hints of one section.</summary>
public sealed class SectionTutorialData
{
    public List<TutorialHelpData>? HelpData;
}

public sealed class TutorialHelpData
{
    public string? HintType;
    public string? UIItemFrom;
    public string? UIItemTo;
    public bool RepeatUntilCompleted;
}
