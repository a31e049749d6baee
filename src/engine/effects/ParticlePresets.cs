using System.Numerics;

namespace Engine;

/// <summary>
/// General-purpose particle effects. The emitter supplies the sprites; confetti also works without any.
/// </summary>
public static class ParticlePresets
{
    /// <summary>A short burst of stars, for rewards.</summary>
    public static readonly ParticleEffect StarBurst = new()
    {
        Duration = 0.5f,
        Bursts = [new Burst(0, 12), new Burst(0.08f, 6)],
        Shape = EmitterShape.Circle(6),
        Lifetime = new FloatRange(0.45f, 0.9f),
        Speed = new FloatRange(90, 230),
        Drag = 0.93f,
        Acceleration = new Vector3(0, -60, 0),
        Size = new FloatRange(9, 20),
        Rotation = new FloatRange(-30, 30),
        Spin = new FloatRange(-200, 200),
        SizeOverLifetime = [0.2f, 1, 1, 0.85f, 0],
    };

    /// <summary>A low cloud of dust that spreads to both sides, for heavy landings.</summary>
    public static readonly ParticleEffect LandingDust = new()
    {
        Duration = 0.2f,
        Bursts = [new Burst(0, 10)],
        Shape = EmitterShape.Cone(angle: 82, radius: 16),
        Lifetime = new FloatRange(0.3f, 0.6f),
        Speed = new FloatRange(50, 140),
        Drag = 0.98f,
        Acceleration = new Vector3(0, 25, 0),
        Size = new FloatRange(12, 24),
        Rotation = new FloatRange(0, 360),
        Spin = new FloatRange(-90, 90),
        SizeOverLifetime = [0.4f, 1, 1.15f, 1.2f],
        TintOverLifetime = [Color.White, Color.White.WithAlpha(0.8f), Color.Clear],
    };

    /// <summary>Coloured paper that shoots up and flutters down.</summary>
    public static readonly ParticleEffect Confetti = new()
    {
        Duration = 0.6f,
        Bursts = [new Burst(0, 50), new Burst(0.15f, 30)],
        Shape = EmitterShape.Cone(angle: 32, radius: 10),
        Lifetime = new FloatRange(1.8f, 3.2f),
        Speed = new FloatRange(300, 900),
        Drag = 0.88f,
        Acceleration = new Vector3(0, -260, 0),
        Size = new FloatRange(6, 11),
        Rotation = new FloatRange(0, 360),
        Spin = new FloatRange(-160, 160),
        Tumble = new FloatRange(300, 900),
        Colors =
        [
            Color.Hex("#FFC93C"),
            Color.Hex("#FF5D5D"),
            Color.Hex("#4CC3FF"),
            Color.Hex("#5CCB5F"),
            Color.Hex("#7B4FE0"),
            Color.Hex("#FF8A3D"),
        ],
        TintOverLifetime = [Color.White, Color.White, Color.White, Color.White, Color.Clear],
    };
}
