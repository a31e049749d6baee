namespace Zorvane;

/// <summary>The heroes' bodies and motions. They are wanted nearly everywhere, so they stay for the whole run.</summary>
public sealed class HeroArt
{
    public static readonly string[] Names = ["rennic", "tavish", "sorvel"];

    readonly Bundle? _bundle = Bundle.Open(Path.Combine(World.Current.Files.Shipped, "heroes"));

    public HeroArt() => Clips = _bundle?.LoadAll<AnimationClip>() ?? [];

    static HeroArt Own => World.Current.Of<HeroArt>();

    public List<AnimationClip> Clips { get; }

    /// <summary>Without its files a hero shows that they are missing.</summary>
    public static Character Body(string name) =>
        new() { Data = Own.Load<CharacterData>(name), Atlas = Own.Load<Atlas>($"{name}_{RenderingPlatform.Current}") };

    /// <param name="graph">Its states are named after the clips.</param>
    public static Animator Motions(AnimationGraph graph) => new() { Clips = Own.Clips, Graph = graph };

    T Load<T>(string name)
        where T : class => _bundle?.Load<T>(name) ?? AssetKind.StandInFor<T>(name);
}
