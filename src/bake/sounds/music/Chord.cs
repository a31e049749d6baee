namespace Bake.Sounds;

/// <summary>A chord as a songbook names it: G, Em7, Cmaj7, D7sus4, G/B.</summary>
sealed class Chord
{
    /// <summary>Half tones above the root: what sounds on 1, 3 and 5, and what is added to it.</summary>
    static readonly Dictionary<string, int[]> Kinds = new()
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
        _root = Class(parts[0][..^kind.Length]);
        _bass = parts.Length > 1 ? Class(parts[1]) : _root;
        _tones = Kinds.GetValueOrDefault(kind) ?? throw new FormatException($"\"{name}\" is no chord");
    }

    /// <summary>
    /// The key for a step of the chord, where 1 is the root, 3 the third, 8 the root above and so on. The root lies at
    /// the lowest key or up to eleven above it.
    /// </summary>
    /// <param name="isBass">1 is then the lowest note of the chord, which needn't be the root.</param>
    public int Step(int step, int lowest, bool isBass)
    {
        var root = lowest + Mod(_root - lowest);
        if (isBass && step == 1)
            return lowest + Mod(_bass - lowest);
        var (octave, place) = Math.DivRem(step - 1, 7);
        return root
            + 12 * octave
            + place switch
            {
                0 => 0,
                1 => 2,
                2 => _tones[1],
                4 => _tones[2],
                5 => 9,
                // What has no seventh sounds its root above instead.
                6 => _tones.Length > 3 && _tones[3] < 12 ? _tones[3] : 12,
                _ => throw new FormatException($"{step} is no step of a chord"),
            };
    }

    /// <summary>
    /// Its notes in the octave around a key, so that those of two chords lie close together. Of four or more notes the
    /// root is left to the bass.
    /// </summary>
    public IEnumerable<int> Around(int middle) =>
        _tones.Skip(_tones.Length > 3 ? 1 : 0).Select(tone => middle - 6 + Mod(_root + tone - middle + 6)).Order();

    static int Class(string name) => Note.Key(name + "4") % 12;

    static int Mod(int number) => (number % 12 + 12) % 12;
}
