namespace Engine;

/// <summary>
/// A volume control shared by several voices. The levels of its ancestor groups apply as well. Created by
/// <see cref="Mixer.AddGroup"/>.
/// </summary>
public sealed class MixerGroup
{
    /// <summary>The level in decibels at which a group is completely silent.</summary>
    public const float Silence = -80;

    readonly MixerGroup? _parent;
    float _level;
    float _amplitude = 1;

    internal MixerGroup(string path, MixerGroup? parent)
    {
        Path = path;
        _parent = parent;
    }

    /// <summary>The group's full path, such as "Master/Music".</summary>
    public string Path { get; }

    /// <summary>The group's volume in decibels, from <see cref="Silence"/> to 0.</summary>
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
