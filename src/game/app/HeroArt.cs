namespace Zorvane;

/// <summary>Creates the heroes' and rivals' character and animator components from the "heroes" bundle.</summary>
public sealed class HeroArt
{
    public const string Bundle = "heroes";

    public static readonly string[] Names = ["rennic", "tavish", "sorvel"];

    readonly PermanentBundle _bundle = new(Bundle);

    public HeroArt() => Clips = _bundle.LoadAll<AnimationClip>();

    static HeroArt Instance => World.Current.Singleton<HeroArt>();

    public List<AnimationClip> Clips { get; }

    /// <param name="name">The hero or rival.</param>
    /// <param name="enlarged">True for a figure that is shown so large that the "1x" atlas would blur.</param>
    public static Character CreateCharacter(string name, bool enlarged = false) =>
        new()
        {
            Data = Instance._bundle.Load<CharacterData>(name),
            Atlas = Instance._bundle.Load<Atlas>(
                enlarged ? $"{name}_{RenderingPlatform.High}" : RenderingPlatform.WithResolution(name)
            ),
        };

    /// <summary>Loads the atlas in which a hero is sharp also as a giant.</summary>
    public static Atlas GiantAtlas(string hero) =>
        Instance._bundle.Load<Atlas>(RenderingPlatform.WithResolution(hero + CharacterData.GiantSuffix));

    /// <summary>Creates an animator that has all of the heroes' clips.</summary>
    /// <param name="graph">A graph whose states are named after the clips.</param>
    public static Animator CreateAnimator(AnimationGraph graph) => new() { Clips = Instance.Clips, Graph = graph };
}
