namespace Zorvane.Core.Items;

/// <summary>Makes the object's first child float up and down.</summary>
public sealed class HoveringObjectAnimation : VelmoBehaviour
{
    /// <summary>Duration of one rise or descent, in seconds.</summary>
    public float AnimationSpeed = 1;

    /// <summary>Height of the movement, in local units.</summary>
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
                Relative = true,
                // A random delay keeps several objects from floating in sync.
                Delay = World.Random.NextSingle(),
                Loops = Motion.Forever,
                PingPong = true,
            }
        );
    }
}
