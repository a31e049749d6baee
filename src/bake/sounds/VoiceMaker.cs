using System.Runtime.InteropServices;
using Zorvane;

namespace Bake.Sounds;

/// <summary>
/// Renders the guide's voice lines to .ogg files. It is run by hand after a line has changed. The files are committed,
/// so a normal build needs no speech program.
/// </summary>
public static class VoiceMaker
{
    /// <summary>The average loudness of every line. A single syllable can stand out, so the peak says less.</summary>
    const double AverageLoudness = -21.5;

    static readonly Dictionary<string, Speaker> _speakers = new()
    {
        ["en"] = new RHVoice("bdl", Plain: "-r 70 -t 135", Praise: "-r 76 -t 160", Speed: "1.125"),
        ["de"] = new Pico("de-DE", Pace: 88),
        ["fr"] = new Pico("fr-FR", Pace: 75),
        ["it"] = new Pico("it-IT", Pace: 80),
        ["es"] = new Pico("es-ES", Pace: 80),
        ["pt"] = new RHVoice("Letícia-F123", Plain: "-r 90", Praise: "-r 94 -t 112"),
        ["ru"] = new RHVoice("anna", Plain: "-r 80", Praise: "-r 84 -t 112"),
        ["pl"] = new RHVoice("natan", Plain: "-r 78 -t 135", Praise: "-r 82 -t 155", Speed: "1.125"),
    };

    /// <summary>Returns the folder of a language's rendered clips.</summary>
    public static string ClipFolder(string assets, string language) =>
        Path.Combine(assets, "bundles", $"{ZVData.VOICE_OVER_ASSET_BUNDLE}.{language}", "sounds");

    /// <summary>Renders lines, and deletes the clips whose lines are gone.</summary>
    /// <param name="assets">The assets folder.</param>
    /// <param name="language">A short language code, or null for all languages.</param>
    /// <param name="names">Clips or lists to render again; empty for all new and changed lines.</param>
    public static void Make(string assets, string? language, IReadOnlyCollection<string> names)
    {
        foreach (var each in language is null ? [.. _speakers.Keys] : new[] { language })
        {
            var speaker = _speakers.GetValueOrDefault(each) ?? throw new InvalidDataException($"no voice for {each}");
            Make(VoiceLine.ReadAll(Path.Combine(assets, "voices", each)), speaker, ClipFolder(assets, each), names);
        }
    }

    static void Make(List<VoiceLine> lines, Speaker speaker, string folder, IReadOnlyCollection<string> names)
    {
        speaker.Check();
        if (names.FirstOrDefault(name => !lines.Exists(line => IsNamed(line, name))) is { } unknown)
            throw new InvalidDataException($"there is no line and no list {unknown}");

        Directory.CreateDirectory(folder);
        foreach (var stale in Directory.GetFiles(folder).Except(lines.Select(FileOf)))
            File.Delete(stale);
        var wanted = lines.FindAll(line =>
            names.Count == 0 ? !line.IsRenderedIn(FileOf(line)) : names.Any(name => IsNamed(line, name))
        );
        Parallel.ForEach(wanted, line => Render(line, speaker, FileOf(line)));
        Console.WriteLine($"Rendered {wanted.Count} of {lines.Count} lines into {folder}");

        string FileOf(VoiceLine line) => Path.Combine(folder, line.Clip + ".ogg");
        static bool IsNamed(VoiceLine line, string name) => line.Clip == name || VoiceLines.ListOf(line.Clip) == name;
    }

    static void Render(VoiceLine line, Speaker speaker, string file)
    {
        var speech = Speech.Trim(AddRobotRing(Speak(line, speaker)).HighPass(30).Samples);
        if (speech.Length == 0)
            throw new InvalidDataException($"{line.Clip}: the voice says nothing for these words");
        Limiter.Amplify(AverageLoudness - Loudness.Mean(speech), speech);
        // Not written to its place, where a clip that an interruption has cut off would count as rendered.
        var clip = Path.Combine("out", Path.GetFileName(file));
        OggWriter.Write(clip, quality: 1, ["--resample", "24000", "--utf8", "-c", line.Comment], speech);
        File.Move(clip, file, overwrite: true);
    }

    static Wave Speak(VoiceLine line, Speaker speaker)
    {
        var work = Directory.CreateTempSubdirectory("voice-").FullName;
        try
        {
            speaker.Speak(line, work);
            // Some programs write no file if there is nothing to say.
            if (!File.Exists(Path.Combine(work, "line.wav")))
                return new Wave([]);
            var conversion = $"-R line.wav -t f64 line.raw gain -6 speed {speaker.Speed} rate {Wave.Rate}";
            Speaker.Run(work, "sox", conversion.Split(' '));
            return new Wave([.. MemoryMarshal.Cast<byte, double>(File.ReadAllBytes(Path.Combine(work, "line.raw")))]);
        }
        finally
        {
            Directory.Delete(work, recursive: true);
        }
    }

    /// <summary>Applies a light ring modulation at 50 Hz. More of it makes the words harder to understand.</summary>
    static Wave AddRobotRing(Wave speech) =>
        new([.. speech.Samples.Select((value, i) => value * (0.88 + 0.12 * Math.Sin(Math.Tau * 50 * i / Wave.Rate)))]);
}
