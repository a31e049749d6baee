using System.Numerics;

namespace Zorvane;

/// <summary>The banner on the title screen that leads to the shop. No template has one yet.</summary>
public sealed class ShopSignPostBanner : Component
{
    /// <summary>Returns true if the banner is shown and covers a screen point.</summary>
    public bool PointInBanner(Vector3 screenPoint) =>
        Object.ActiveInTree
        && World.FindTagged("UICamera")?.Get<Camera>() is { } camera
        && Object.Require<UiRect>().Contains(screenPoint.AsVector2(), camera);
}
