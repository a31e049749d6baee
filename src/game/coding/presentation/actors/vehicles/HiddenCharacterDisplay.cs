using System.Numerics;

namespace Zorvane;

/// <summary>
/// The display for levels in which only the machines are seen to work. It has no model, and it keeps the close-up
/// camera at a fixed place.
/// </summary>
public sealed class HiddenCharacterDisplay : AbstractVehicleActorDisplay
{
    static readonly Vector3 _cameraTarget = new(0, 100, -700);

    protected override Animator? FindAnimator() => null;

    protected override void HandleReset()
    {
        base.HandleReset();
        if (_actor.CameraFollowTarget is not { } target)
            return;
        target.SetParent(Object.Parent);
        target.Position = _cameraTarget;
    }

    protected override void HandleVehicleCloned(Vector3 target, int spacesToMoveThrough, Action? callback) { }

    protected override void FadeOutMoveSound() { }
}
