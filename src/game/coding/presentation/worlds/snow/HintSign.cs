using Zorvane.Core;

namespace Zorvane;

/// <summary>
/// The sign or signs that show which tile gets the hero past an obstacle. They are never shown on Hard.
/// </summary>
public sealed class HintSign : Component
{
    /// <summary>False where they would mislead, because the hero already has the right size.</summary>
    [LevelEditorVariable]
    public bool ShowSign = true;

    protected override void OnStarted() =>
        Object.Active = ShowSign && GameService.Data.ZVData.PlayedDifficulty != Difficulty.Hard;
}
