using System.Numerics;

namespace Lattix;

/// <summary>Hit tests for the gestures that act on their own object.</summary>
static class GestureTarget
{
    /// <summary>Returns the object's collider, after adding a box if it has none.</summary>
    public static Collider ColliderOf(SceneObject target) => target.Get<Collider>() ?? target.Add<BoxCollider>();

    /// <summary>Returns the camera on the object with this name, or else the main camera.</summary>
    public static Camera CameraNamed(string? name) =>
        World.Current.FindAll<Camera>().Find(camera => camera.Name == name)
        ?? World.Current.FindTagged("MainCamera")?.Get<Camera>()
        ?? throw new InvalidOperationException($"The scene has neither a camera \"{name}\" nor a main camera.");

    public static bool Hits(InputTracker tracker, Collider? collider, string? cameraName)
    {
        var ray = CameraNamed(cameraName).ScreenRay(tracker.Position.AsVector2());
        return World.Current.Physics.Raycast(ray.Origin, ray.Direction) is { } hit && hit.Collider == collider;
    }
}
