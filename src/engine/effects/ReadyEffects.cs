using System.Numerics;

namespace Engine;

/// <summary>
/// General-purpose particle effects. The emitter supplies the sprites; confetti also works without any.
/// </summary>
public static class ReadyEffects
{
    /// <summary>A short burst of stars, for rewards.</summary>
    public static readonly ParticleEffect StarBurst = new()
    {
        Duration = 0.5f,
        Bursts = [new Burst(0, 12), new Burst(0.08f, 6)],
        Shape = EmitterShape.Circle(6),
        Life = new Between(0.45f, 0.9f),
        Speed = new Between(90, 230),
        Drag = 0.93f,
        Force = new Vector3(0, -60, 0),
        Size = new Between(9, 20),
        Turn = new Between(-30, 30),
        Spin = new Between(-200, 200),
        Growth = [0.2f, 1, 1, 0.85f, 0],
    };

    /// <summary>A low cloud of dust that spreads to both sides, for heavy landings.</summary>
    public static readonly ParticleEffect LandingDust = new()
    {
        Duration = 0.2f,
        Bursts = [new Burst(0, 10)],
        Shape = EmitterShape.Cone(angle: 82, radius: 16),
        Life = new Between(0.3f, 0.6f),
        Speed = new Between(50, 140),
        Drag = 0.98f,
        Force = new Vector3(0, 25, 0),
        Size = new Between(12, 24),
        Turn = new Between(0, 360),
        Spin = new Between(-90, 90),
        Growth = [0.4f, 1, 1.15f, 1.2f],
        Tints = [Color.White, Color.White.WithAlpha(0.8f), Color.Clear],
    };

    /// <summary>Coloured paper that shoots up and flutters down.</summary>
    public static readonly ParticleEffect Confetti = new()
    {
        Duration = 0.6f,
        Bursts = [new Burst(0, 50), new Burst(0.15f, 30)],
        Shape = EmitterShape.Cone(angle: 32, radius: 10),
        Life = new Between(1.8f, 3.2f),
        Speed = new Between(300, 900),
        Drag = 0.88f,
        Force = new Vector3(0, -260, 0),
        Size = new Between(6, 11),
        Turn = new Between(0, 360),
        Spin = new Between(-160, 160),
        Tumble = new Between(300, 900),
        Colors =
        [
            Color.Hex("#FFC93C"),
            Color.Hex("#FF5D5D"),
            Color.Hex("#4CC3FF"),
            Color.Hex("#5CCB5F"),
            Color.Hex("#7B4FE0"),
            Color.Hex("#FF8A3D"),
        ],
        Tints = [Color.White, Color.White, Color.White, Color.White, Color.Clear],
    };
}
