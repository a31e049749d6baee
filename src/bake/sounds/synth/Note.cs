namespace Bake.Sounds;

/// <summary>Parses note names: a letter, an optional # or b, and the octave, such as F#4. C4 is middle C.</summary>
static class Note
{
    /// <summary>Returns a note's MIDI key number. A4 is 69.</summary>
    public static int Key(string name)
    {
        var letter = "C D EF G A B".IndexOf(char.ToUpperInvariant(name[0]));
        var sign = name.Length > 2 ? name[1] : ' ';
        if (
            letter < 0
            || name[0] == ' '
            || name.Length is < 2 or > 3
            || !char.IsAsciiDigit(name[^1])
            || !" #b".Contains(sign)
        )
            throw new FormatException($"\"{name}\" is not a note");
        return 12 * (name[^1] - '0' + 1) + letter + (sign == '#' ? 1 : 0) - (sign == 'b' ? 1 : 0);
    }

    public static double Hertz(string name) => Hertz(Key(name));

    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);
}
