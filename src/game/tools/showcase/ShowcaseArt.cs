using Engine;

namespace Zorvane.Showcase;

/// <summary>The pictures, heroes and motions that the showcase's scenes are made of.</summary>
sealed class ShowcaseArt
{
    readonly Bundle? _bundle;
    readonly Atlas _pictures;

    public ShowcaseArt(World world)
    {
        _bundle = Bundle.Open(Path.Combine(world.Files.Shipped, "showcase"));
        _pictures = Load<Atlas>("showcase_2x");
        Clips = _bundle?.LoadAll<AnimationClip>() ?? [];
    }

    public List<AnimationClip> Clips { get; }

    public Sprite this[string name] => _pictures.Find(name) ?? throw new KeyNotFoundException(name);

    /// <summary>Names of the pictures that stand on instruction tiles.</summary>
    public IEnumerable<string> Signs =>
        _pictures.Sprites.Select(sprite => sprite.Name).Where(name => name.StartsWith("icon-"));

    public Shader Shader(string name) => Load<Shader>(name);

    public SoundClip Sound(string name) => Load<SoundClip>(name);

    public Texture Texture(string name) => Load<Texture>($"{name}_2x");

    public Character Hero(string name) => new() { Data = Load<CharacterData>(name), Atlas = Load<Atlas>($"{name}_2x") };

    /// <summary>Without its files the showcase shows that they are missing.</summary>
    T Load<T>(string name)
        where T : class => _bundle?.Load<T>(name) ?? AssetKind.StandInFor<T>(name);
}
