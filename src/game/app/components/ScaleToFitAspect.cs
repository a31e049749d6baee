using System.Numerics;

namespace Tarnwick;

/// <summary>Scales its object, once at the start, by the screen's height divided by its width.</summary>
public sealed class ScaleToFitAspect : Component
{
    protected override void OnStarted() => Object.LocalScale = new Vector3(World.Display.Size.Y / World.Display.Size.X);
}
