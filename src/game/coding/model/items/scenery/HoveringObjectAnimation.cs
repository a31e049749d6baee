namespace Zorvane.Core.Items;

/// <summary>Its first child floats up and down.</summary>
public sealed class HoveringObjectAnimation : VelmoBehaviour
{
    /// <summary>Seconds that it takes to rise.</summary>
    public float AnimationSpeed = 1;

    /// <summary>In its own units.</summary>
    public float AnimationHeight = 0.01f;

    protected override void OnStarted()
    {
        base.OnStarted();
        if (Object.Children is not [var child, ..])
            return;
        World.Tweens.Stop(child);
        child.MoveLocalYTo(
            AnimationHeight,
            new Motion(AnimationSpeed, Ease.InOutQuad)
            {
                By = true,
                // Several of them don't float in step.
                Delay = World.Random.NextSingle(),
                Times = Motion.Forever,
                BackAndForth = true,
            }
        );
    }
}
