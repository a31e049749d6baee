namespace Bake.Sounds;

/// <summary>A chord parsed from its symbol, such as G, Em7, Cmaj7, D7sus4 or G/B.</summary>
sealed class Chord
{
    /// <summary>Semitones above the root for each chord type: root, third, fifth, and an optional added note.</summary>
    static readonly Dictionary<string, int[]> _kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["add9"] = [0, 4, 7, 14],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
    };

    readonly int _root;
    readonly int _bass;
    readonly int[] _tones;

    public Chord(string name)
    {
        var parts = name.Split('/');
        var kind = parts[0].TrimStart('A', 'B', 'C', 'D', 'E', 'F', 'G').TrimStart('#', 'b');
        _root = PitchClass(parts[0][..^kind.Length]);
        _bass = parts.Length > 1 ? PitchClass(parts[1]) : _root;
        _tones = _kinds.GetValueOrDefault(kind) ?? throw new FormatException($"\"{name}\" is not a chord");
    }

    /// <summary>
    /// Returns the MIDI key of a chord degree: 1 is the root, 3 the third, 8 the octave, and so on. The root is placed
    /// in the octave that starts at <paramref name="lowest"/>.
    /// </summary>
    /// <param name="isBass">If true, degree 1 is the chord's bass note, such as B in G/B.</param>
    public int Step(int step, int lowest, bool isBass)
    {
        var root = lowest + Mod(_root - lowest);
        if (isBass && step == 1)
            return lowest + Mod(_bass - lowest);
        var (octave, position) = Math.DivRem(step - 1, 7);
        return root
            + 12 * octave
            + position switch
            {
                0 => 0,
                1 => 2,
                2 => _tones[1],
                4 => _tones[2],
                5 => 9,
                // A chord without a seventh plays the octave instead.
                6 => _tones.Length > 3 && _tones[3] < 12 ? _tones[3] : 12,
                _ => throw new FormatException($"{step} is not a supported chord degree"),
            };
    }

    /// <summary>
    /// Returns the chord's MIDI keys within the octave centred on <paramref name="middle"/>, so that successive chords
    /// stay close together. Four-note chords leave their root to the bass.
    /// </summary>
    public IEnumerable<int> Voicing(int middle) =>
        _tones.Skip(_tones.Length > 3 ? 1 : 0).Select(tone => middle - 6 + Mod(_root + tone - middle + 6)).Order();

    static int PitchClass(string name) => Note.Key(name + "4") % 12;

    static int Mod(int number) => (number % 12 + 12) % 12;
}
