namespace Zorvane.Showcase;

/// <summary>The pictures and notes that the showcase's scenes are made of.</summary>
sealed class ShowcaseArt
{
    readonly Bundle? _bundle;
    readonly Atlas _pictures;
    readonly Voice[] _voices = new Voice[8];
    int _rung;

    public ShowcaseArt(World world)
    {
        _bundle = Bundle.Open(Path.Combine(world.Files.Shipped, "showcase"));
        _pictures = Load<Atlas>("showcase_2x");
        var note = Load<SoundClip>("marimba");
        for (var i = 0; i < _voices.Length; i++)
        {
            _voices[i] = world.Sound.AddVoice();
            _voices[i].Clip = note;
        }
    }

    public Sprite this[string name] => _pictures.Find(name) ?? throw new KeyNotFoundException(name);

    /// <summary>Names of the pictures that stand on instruction tiles.</summary>
    public IEnumerable<string> Signs =>
        _pictures.Sprites.Select(sprite => sprite.Name).Where(name => name.StartsWith("icon-"));

    public Shader Shader(string name) => Load<Shader>(name);

    public Texture Texture(string name) => Load<Texture>($"{name}_2x");

    /// <summary>A note of the marimba, so many half tones above its own. The last few ring on beside it.</summary>
    public void Ring(int halfTones)
    {
        var voice = _voices[_rung++ % _voices.Length];
        voice.Pitch = MathF.Pow(2, halfTones / 12f);
        voice.Play();
    }

    /// <summary>Notes from a scale in which any tune sounds well.</summary>
    public void RingStep(int step) => Ring(step / 5 * 12 + ((ReadOnlySpan<int>)[0, 2, 4, 7, 9])[step % 5]);

    /// <summary>Without its files the showcase shows that they are missing.</summary>
    T Load<T>(string name)
        where T : class => _bundle?.Load<T>(name) ?? AssetKind.StandInFor<T>(name);
}
