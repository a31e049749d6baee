using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>A part of a lift: stands at one of several places, one for each height of the lift.</summary>
public sealed class ExtendablePlatformAnimatedSection : Component
{
    const float SecondsAStep = 0.5f;

    /// <summary>The place at which it begins.</summary>
    public int StartingStep;

    /// <summary>Its places, relative to the lift.</summary>
    public List<Vector3> Steps = [];

    int _currentStep;

    /// <summary>Stays where it is when it has come to its end.</summary>
    public void MoveUp() => MoveTo(_currentStep + 1);

    public void MoveDown() => MoveTo(_currentStep - 1);

    void MoveTo(int step)
    {
        if (step < 0 || step >= Steps.Count)
            return;
        _currentStep = step;
        Object.MoveLocalTo(Steps[step], new Motion(SecondsAStep, Ease.InOutQuad));
    }

    public void Reset()
    {
        World.Tweens.Stop(Object);
        _currentStep = StartingStep;
        Object.LocalPosition = Steps[_currentStep];
    }
}
