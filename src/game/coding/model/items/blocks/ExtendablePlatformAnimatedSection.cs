using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>A moving part of a lift, with one position for each of the lift's heights.</summary>
public sealed class ExtendablePlatformAnimatedSection : Component
{
    const float SecondsPerStep = 0.5f;

    /// <summary>Index in <see cref="Steps"/> of the initial position.</summary>
    public int StartingStep;

    /// <summary>The part's local positions, from the lift's lowest height to its highest.</summary>
    public List<Vector3> Steps = [];

    int _currentStep;

    /// <summary>Moves to the next position, unless the part is already at the last one.</summary>
    public void MoveUp() => MoveTo(_currentStep + 1);

    public void MoveDown() => MoveTo(_currentStep - 1);

    void MoveTo(int step)
    {
        if (step < 0 || step >= Steps.Count)
            return;
        _currentStep = step;
        Object.MoveLocalTo(Steps[step], new Motion(SecondsPerStep, Ease.InOutQuad));
    }

    public void Reset()
    {
        World.Tweens.Stop(Object);
        _currentStep = StartingStep;
        Object.LocalPosition = Steps[_currentStep];
    }
}
