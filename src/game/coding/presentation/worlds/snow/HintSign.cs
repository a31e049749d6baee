using Zorvane.Core;

namespace Zorvane;

/// <summary>A sign that shows which tile gets the hero past an obstacle. It is never shown on Hard.</summary>
public sealed class HintSign : Component
{
    /// <summary>False where the sign would mislead, because the hero already has the right size.</summary>
    [LevelEditorVariable]
    public bool ShowSign = true;

    protected override void OnStarted() =>
        Object.Active = ShowSign && GameService.Data.ZVData.PlayedDifficulty != Difficulty.Hard;
}
