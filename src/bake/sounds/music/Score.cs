using System.Globalization;

namespace Bake.Sounds;

/// <summary>
/// A piece of music parsed from the notation in assets/README.md. Parsing checks the step count of every bar, so that a
/// missing or extra step usually throws instead of shifting the rhythm.
/// </summary>
sealed class Score
{
    const int BeatsPerBar = 4;

    readonly List<Part> _parts = [];
    readonly Dictionary<string, Section> _sections = [];
    readonly List<Section> _order = [];

    public Score(string text)
    {
        Section? section = null;
        foreach (var line in text.Split('\n').Select(line => line.Trim()).Where(line => line != ""))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words[0])
            {
                case "tempo":
                    Tempo = Number(words[1]);
                    break;
                case "swing":
                    Swing = Number(words[1]);
                    break;
                case "part":
                    _parts.Add(
                        new Part(
                            words[1],
                            Instrument.All[words[2]],
                            Number(words[3]),
                            Number(words[4]),
                            Number(words[5])
                        )
                    );
                    break;
                case "section":
                    section = new Section(words[1], (int)Number(words[2]), Number(words[3]));
                    _sections.Add(section.Name, section);
                    break;
                case "form":
                    _order.AddRange(words.Skip(1).Select(name => _sections[name]));
                    break;
                default:
                    if (section is null || words[0] != "chords" && !_parts.Exists(part => part.Name == words[0]))
                        throw new FormatException($"\"{words[0]}\" is not a part of this score");
                    string[] bars = [.. line[words[0].Length..].Split('|').Select(bar => bar.Trim())];
                    if (section.Bars % bars.Length != 0 || bars.Any(bar => 48 % Steps(bar).Length != 0))
                        throw new FormatException(
                            $"{section.Name}, {words[0]}: {string.Join(", ", bars.Select(bar => Steps(bar).Length))} steps"
                        );
                    section.Lines.Add(words[0], bars);
                    break;
            }
        }
    }

    /// <summary>Beats per minute.</summary>
    public double Tempo { get; private set; } = 120;

    /// <summary>Delay of the off-beat, as a fraction of a beat.</summary>
    public double Swing { get; private set; }

    public IReadOnlyList<Part> Parts => _parts;

    public double Seconds => TimeOf(_order.Sum(section => section.Bars));

    /// <summary>Returns a part's notes in order of their start.</summary>
    public List<ScoreNote> NotesOf(Part part)
    {
        var all = new List<ScoreNote>();
        var random = new SeededRandom((uint)part.Name.Sum(letter => letter));
        var first = 0;
        foreach (var section in _order)
        {
            ScoreNote? last = null;
            foreach (var (step, bar, length) in section.StepsOf(part.Name))
            {
                if (step == "-")
                {
                    if (last is not null)
                        last.Length = first + bar + length - last.Bar;
                    continue;
                }
                last = step == "." ? null : Read(step, part.Instrument, section.ChordAt(bar));
                if (last is null)
                    continue;
                (last.Bar, last.Length) = (first + bar, length);
                last.Loudness *= section.Loudness * Accent(bar % 1) * random.Next(0.94, 1.06);
                last.Jitter = random.Next(-0.005, 0.005);
                all.Add(last);
            }
            first += section.Bars;
        }
        return all;
    }

    /// <summary>Converts a position in bars to seconds from the start, including swing.</summary>
    public double TimeOf(double bar)
    {
        var beat = Math.Round(bar * BeatsPerBar, 6);
        var half = beat - Math.Floor(beat);
        var late = half <= 0.5 ? half * 2 * Swing : (1 - half) * 2 * Swing;
        return (beat + late) * 60 / Tempo;
    }

    static string[] Steps(string bar) =>
        bar.Contains(' ') || bar.Any(char.IsAsciiDigit)
            ? bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            : [.. bar.Select(letter => letter.ToString())];

    /// <summary>
    /// Returns the accent for a position in the bar (0 to 1): strongest on beat one, then on beat three.
    /// </summary>
    static double Accent(double position) =>
        position == 0 ? 1.06
        : position == 0.5 ? 1.02
        : position * 8 % 1 == 0 && position * 8 % 2 == 1 ? 0.9
        : 0.96;

    static ScoreNote Read(string step, Instrument instrument, Chord chord)
    {
        var played = new ScoreNote { Loudness = 1 };
        for (; step.Length > 1; step = step[..^1])
        {
            if (step[^1] == '!')
                played.Loudness = 1.22;
            else if (step[^1] == '?')
                played.Loudness = 0.72;
            else if (step[^1] == '\'')
                played.IsShort = true;
            else
                break;
        }
        var middle = Note.Key(instrument.Middle);
        if (instrument.Drums.Length > 0)
        {
            played.Keys.Add(instrument.Drums["xo".IndexOf(char.ToLowerInvariant(step[0]))]);
            if (char.IsUpper(step[0]))
                played.Loudness = 1.22;
        }
        else if (step is "*" or "v" or "^")
        {
            played.Keys.AddRange(chord.Voicing(middle));
            played.Strum = step == "*" ? 0 : 0.011;
            if (step == "^")
                played.Keys.Reverse();
        }
        else
        {
            var isBass = middle < 50;
            foreach (var note in step.Split('+'))
                played.Keys.Add(
                    int.TryParse(note, CultureInfo.InvariantCulture, out var number)
                        ? chord.Step(number, middle - 6, isBass)
                        : Note.Key(note)
                );
        }
        return played;
    }

    static double Number(string word) => double.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>One instrument's part in the score.</summary>
    /// <param name="Level">Loudness in decibels relative to the other parts.</param>
    /// <param name="Pan">From -1 (left) to 1 (right).</param>
    /// <param name="Reverb">Amount of reverb, from 0 to 1.</param>
    public sealed record Part(string Name, Instrument Instrument, double Level, double Pan, double Reverb);

    /// <summary>A note or chord played by one part.</summary>
    public sealed class ScoreNote
    {
        public List<int> Keys { get; } = [];

        /// <summary>Start position in bars. <see cref="Length"/> is in bars too.</summary>
        public double Bar { get; set; }
        public double Length { get; set; }

        public double Loudness { get; set; }
        public bool IsShort { get; set; }

        /// <summary>Seconds between the notes of a strummed chord.</summary>
        public double Strum { get; set; }

        /// <summary>Small random offset in seconds, so that the timing doesn't sound mechanical.</summary>
        public double Jitter { get; set; }
    }

    sealed record Section(string Name, int Bars, double Loudness)
    {
        readonly Dictionary<string, Chord> _chords = [];

        public Dictionary<string, string[]> Lines { get; } = [];

        /// <summary>Returns a part's steps in this section, with their positions and lengths in bars.</summary>
        public IEnumerable<(string Step, double Bar, double Length)> StepsOf(string part) =>
            Lines.TryGetValue(part, out var bars)
                ? Enumerable
                    .Range(0, Bars)
                    .SelectMany(bar =>
                    {
                        var steps = Steps(bars[bar % bars.Length]);
                        return steps.Select((step, i) => (step, bar + (double)i / steps.Length, 1.0 / steps.Length));
                    })
                : [];

        public Chord ChordAt(double bar)
        {
            var bars = Lines["chords"];
            var names = bars[(int)bar % bars.Length].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var name = names[(int)(bar % 1 * names.Length + 1e-6)];
            return _chords.TryGetValue(name, out var chord) ? chord : _chords[name] = new Chord(name);
        }
    }
}
