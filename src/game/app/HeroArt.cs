namespace Zorvane;

/// <summary>The heroes' bodies and motions.</summary>
public sealed class HeroArt
{
    public static readonly string[] Names = ["rennic", "tavish", "sorvel"];

    readonly PermanentBundle _bundle = new("heroes");

    public HeroArt() => Clips = _bundle.LoadAll<AnimationClip>();

    static HeroArt Own => World.Current.Of<HeroArt>();

    public List<AnimationClip> Clips { get; }

    public static Character Body(string name) =>
        new()
        {
            Data = Own._bundle.Load<CharacterData>(name),
            Atlas = Own._bundle.Load<Atlas>(RenderingPlatform.Sized(name)),
        };

    /// <param name="graph">Its states are named after the clips.</param>
    public static Animator Motions(AnimationGraph graph) => new() { Clips = Own.Clips, Graph = graph };
}
