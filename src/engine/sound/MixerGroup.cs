namespace Engine;

/// <summary>Voices that are made louder and quieter together, also with the groups above theirs. Made by the mixer.</summary>
public sealed class MixerGroup
{
    /// <summary>In decibels; here nothing is heard any more.</summary>
    public const float Silence = -80;

    readonly MixerGroup? _parent;
    float _level;
    float _amplitude = 1;

    internal MixerGroup(string path, MixerGroup? parent)
    {
        Path = path;
        _parent = parent;
    }

    /// <summary>Its name after those of the groups above: "Master/Music".</summary>
    public string Path { get; }

    /// <summary>In decibels, from <see cref="Silence"/> to 0.</summary>
    public float Level
    {
        get => _level;
        set
        {
            _level = value > Silence ? MathF.Min(value, 0) : Silence;
            _amplitude = _level > Silence ? MathF.Pow(10, _level / 20) : 0;
        }
    }

    internal float Amplitude => _amplitude * (_parent?.Amplitude ?? 1);
}
