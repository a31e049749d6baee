namespace Engine;

/// <summary>A level that many voices share, on top of the level of the group it lies in. Made by the mixer.</summary>
public sealed class MixerGroup
{
    public const float Silence = -80;

    readonly MixerGroup? _parent;
    float _amplitude = 1;

    internal MixerGroup(string path, MixerGroup? parent)
    {
        Path = path;
        _parent = parent;
    }

    /// <summary>Such as "Master/Music".</summary>
    public string Path { get; }

    /// <summary>In decibels, from -80, which is silence, to 0.</summary>
    public float Level
    {
        get;
        set
        {
            field = value > Silence ? Math.Min(value, 0) : Silence;
            _amplitude = field > Silence ? MathF.Pow(10, field / 20) : 0;
        }
    }

    internal float Gain => _parent is null ? _amplitude : _amplitude * _parent.Gain;
}
