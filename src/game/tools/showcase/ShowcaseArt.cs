namespace Zorvane.Showcase;

/// <summary>The sprites, textures, shaders and sound that the showcase scenes use.</summary>
sealed class ShowcaseArt
{
    readonly PermanentBundle _bundle = new("showcase");
    readonly Atlas _atlas;
    readonly Voice[] _voices = new Voice[8];
    int _notesPlayed;

    public ShowcaseArt()
    {
        _atlas = _bundle.Load<Atlas>("showcase_2x");
        var note = _bundle.Load<SoundClip>("marimba");
        for (var i = 0; i < _voices.Length; i++)
        {
            _voices[i] = World.Current.Sound.AddVoice();
            _voices[i].Clip = note;
        }
    }

    public Sprite this[string name] => _atlas.Find(name) ?? throw new KeyNotFoundException(name);

    public Shader Shader(string name) => _bundle.Load<Shader>(name);

    public Texture Texture(string name) => _bundle.Load<Texture>($"{name}_2x");

    /// <summary>Plays the marimba clip, raised by a number of semitones. Up to eight notes can overlap.</summary>
    public void PlayNote(int semitones)
    {
        var voice = _voices[_notesPlayed++ % _voices.Length];
        voice.Pitch = MathF.Pow(2, semitones / 12f);
        voice.Play();
    }

    /// <summary>Plays a step of the major pentatonic scale, in which any sequence of notes sounds pleasant.</summary>
    public void PlayScaleStep(int step) => PlayNote(step / 5 * 12 + ((ReadOnlySpan<int>)[0, 2, 4, 7, 9])[step % 5]);
}
