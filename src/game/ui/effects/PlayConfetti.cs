using System.Numerics;

namespace Zorvane;

/// <summary>Bursts confetti wherever the screen is pressed, as seen by the camera "ConfettiCamera".</summary>
public sealed class PlayConfetti : Component
{
    /// <summary>A template with a <see cref="Confetti"/>.</summary>
    public required SceneObject confetti;

    protected override void OnFrame()
    {
        var pointer = World.Input.Pointer(0);
        if (!pointer.WasPressed)
            return;
        var camera = World.FindAll<Camera>().First(static camera => camera.Object.Name == "ConfettiCamera");
        var burst = confetti.Copy();
        burst.Position = camera.ScreenToWorld(new Vector3(pointer.Position, 0)) with { Z = 0 };
        burst.Require<Confetti>().Play();
    }
}
