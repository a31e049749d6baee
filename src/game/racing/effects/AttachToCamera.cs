using System.Numerics;

namespace Zorvane;

/// <summary>Moves its object onto a camera.</summary>
public sealed class AttachToCamera : Component
{
    /// <summary>Each name is the tag of the object with that camera.</summary>
    public enum AttachCameraType
    {
        MainCamera = 0,
        UICamera = 1,
        FXCamera = 2,
    }

    public AttachCameraType Camera = AttachCameraType.FXCamera;
    public bool AttachOnStart;

    /// <summary>If true, the object stays a child of the camera, and so follows it.</summary>
    public bool Parent;

    protected override void OnStarted() => Run(AttachNextFrame());

    IEnumerator<Wait> AttachNextFrame()
    {
        yield return Wait.Frame;
        if (AttachOnStart)
            Attach();
    }

    /// <summary>Does nothing if there is no such camera.</summary>
    public void Attach()
    {
        if (World.FindTagged(Camera.ToString()) is not { } camera)
            return;
        if (Parent)
        {
            Object.SetParent(camera, keepWorldTransform: false);
            (Object.LocalPosition, Object.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }
        else
            (Object.Position, Object.Rotation) = (camera.Position, camera.Rotation);
    }
}
