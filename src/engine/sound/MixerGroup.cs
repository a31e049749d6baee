namespace Engine;

/// <summary>
/// A volume control shared by several voices. The levels of its ancestor groups apply as well. Created by
/// <see cref="Mixer.AddGroup"/>.
/// </summary>
public sealed class MixerGroup
{
    /// <summary>The level in decibels at which a group is completely silent.</summary>
    public const float Silence = -80;

    /// <summary>The speeds at which ducking sets in and ends, in decibels per second.</summary>
    const float DuckingSpeed = 80;
    const float RecoverySpeed = 20;

    /// <summary>Seconds for which ducking goes on, so that music doesn't swell between two lines of speech.</summary>
    const float DuckingHold = 0.5f;

    readonly MixerGroup? _parent;
    readonly float[] _samples = new float[Mixer.BlockFrames * 2];
    float _level;
    float _amplitude = 1;
    float _duckedBy;

    // The decibels by which the group is turned down at the moment.
    float _ducking;
    float _duckedAmplitude = 1;

    /// <summary>Seconds since the other group was heard.</summary>
    float _undisturbed = DuckingHold;

    internal MixerGroup(string name, MixerGroup? parent) => (Name, _parent) = (name, parent);

    /// <summary>The last part of the group's path.</summary>
    public string Name { get; }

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

    /// <summary>The group that this one makes room for; see <see cref="Mixer.Duck"/>.</summary>
    internal MixerGroup? DuckedUnder { get; private set; }

    internal float Amplitude => _amplitude * _duckedAmplitude * (_parent?.Amplitude ?? 1);

    /// <summary>
    /// The sum of the group's voices from the next sample on. Between two blocks it holds the fade-out tails of
    /// interrupted voices.
    /// </summary>
    internal Span<float> Samples => _samples;

    /// <summary>Moves the first samples to a block of the mix, by adding them.</summary>
    internal void MoveSamples(Span<float> block)
    {
        for (var i = 0; i < block.Length; i++)
            block[i] += _samples[i];
        _samples.AsSpan(block.Length).CopyTo(_samples);
        _samples.AsSpan(_samples.Length - block.Length).Clear();
    }

    internal void DuckUnder(MixerGroup other, float decibels) => (DuckedUnder, _duckedBy) = (other, decibels);

    /// <summary>Moves the ducking on by some seconds, in which the other group was heard or not.</summary>
    internal void UpdateDucking(bool isOtherHeard, float seconds)
    {
        _undisturbed = isOtherHeard ? 0 : _undisturbed + seconds;
        var target = _undisturbed < DuckingHold ? _duckedBy : 0;
        var ducking = Math.Clamp(target, _ducking - RecoverySpeed * seconds, _ducking + DuckingSpeed * seconds);
        if (ducking != _ducking)
            (_ducking, _duckedAmplitude) = (ducking, MathF.Pow(10, -ducking / 20));
    }
}
