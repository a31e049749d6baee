namespace Zorvane.Showcase;

/// <summary>The pictures and notes that the showcase's scenes are made of.</summary>
sealed class ShowcaseArt
{
    readonly PermanentBundle _bundle = new("showcase");
    readonly Atlas _pictures;
    readonly Voice[] _voices = new Voice[8];
    int _rung;

    public ShowcaseArt()
    {
        _pictures = _bundle.Load<Atlas>("showcase_2x");
        var note = _bundle.Load<SoundClip>("marimba");
        for (var i = 0; i < _voices.Length; i++)
        {
            _voices[i] = World.Current.Sound.AddVoice();
            _voices[i].Clip = note;
        }
    }

    public Sprite this[string name] => _pictures.Find(name) ?? throw new KeyNotFoundException(name);

    public Shader Shader(string name) => _bundle.Load<Shader>(name);

    public Texture Texture(string name) => _bundle.Load<Texture>($"{name}_2x");

    /// <summary>A note of the marimba, so many half tones above its own. The last few ring on beside it.</summary>
    public void Ring(int halfTones)
    {
        var voice = _voices[_rung++ % _voices.Length];
        voice.Pitch = MathF.Pow(2, halfTones / 12f);
        voice.Play();
    }

    /// <summary>Notes from a scale in which any tune sounds well.</summary>
    public void RingStep(int step) => Ring(step / 5 * 12 + ((ReadOnlySpan<int>)[0, 2, 4, 7, 9])[step % 5]);
}
