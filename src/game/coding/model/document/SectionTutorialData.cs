namespace Zorvane.Core.Data;

/// <summary>The hints of one stage.</summary>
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
