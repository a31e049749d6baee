using System.Numerics;

namespace Zorvane;

/// <summary>Particles that hide the view, with a blower that clears them away.</summary>
public sealed class SmokeScreenVFX : ScreenSpaceParticleSystem
{
    /// <summary>The acceleration away from the middle of the view, in the emitter's units.</summary>
    const float BlowerForce = 16;

    const float CleanSeconds = 2;

    bool _isBlowing;

    /// <summary>Switches the blower on.</summary>
    public void Clean()
    {
        _isBlowing = true;
        Emitter.Stop();
    }

    /// <summary>Returns a routine that switches the blower on, and calls back when the view is clear.</summary>
    public IEnumerator<Wait> CleanThen(Action? onComplete)
    {
        Clean();
        yield return Wait.Seconds(CleanSeconds);
        onComplete?.Invoke();
    }

    public override void Play(float time, float delay)
    {
        _isBlowing = false;
        base.Play(time, delay);
    }

    protected override void OnFrame()
    {
        if (!_isBlowing)
            return;
        foreach (ref var particle in Emitter.Particles)
            particle.Velocity +=
                new Vector3(particle.Position.AsVector2(), 0).Unit() * BlowerForce * World.Time.FrameTime;
    }
}
