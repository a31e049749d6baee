using Engine;

namespace Zorvane.Showcase;

/// <summary>The pictures, heroes and motions that the showcase's scenes are made of.</summary>
sealed class ShowcaseArt
{
    readonly Bundle _bundle;
    readonly Atlas _pictures;

    public ShowcaseArt(World world)
    {
        _bundle =
            Bundle.Open(Path.Combine(world.Files.Shipped, "showcase"))
            ?? throw new InvalidOperationException("The showcase's files are missing.");
        _pictures = _bundle.Load<Atlas>("showcase_2x")!;
        Clips = _bundle.LoadAll<AnimationClip>();
    }

    public List<AnimationClip> Clips { get; }

    public Sprite this[string name] => _pictures.Find(name) ?? throw new KeyNotFoundException(name);

    /// <summary>Names of the pictures that stand on instruction tiles.</summary>
    public IEnumerable<string> Signs =>
        _pictures.Sprites.Select(sprite => sprite.Name).Where(name => name.StartsWith("icon-"));

    public Shader Shader(string name) => _bundle.Load<Shader>(name)!;

    public SoundClip Sound(string name) => _bundle.Load<SoundClip>(name)!;

    public Texture Texture(string name) => _bundle.Load<Texture>($"{name}_2x")!;

    public Character Hero(string name) =>
        new() { Data = _bundle.Load<CharacterData>(name)!, Atlas = _bundle.Load<Atlas>($"{name}_2x")! };
}
