using System.ComponentModel;
using System.Diagnostics;

namespace Bake.Sounds;

/// <summary>A speech program with a voice and its settings.</summary>
/// <param name="Speed">The factor by which the speech is sped up, which makes the speaker sound smaller.</param>
abstract record Speaker(string Speed)
{
    /// <summary>Where scripts/voices unpacks the speech programs.</summary>
    protected const string Programs = "out/speech";

    /// <exception cref="IOException">The voice isn't installed.</exception>
    public abstract void Check();

    /// <summary>Speaks a line into the file line.wav of a folder.</summary>
    public abstract void Speak(VoiceLine line, string folder);

    /// <summary>Runs a program in a folder, and waits for its end.</summary>
    /// <exception cref="IOException">The program is missing or has failed.</exception>
    public static void Run(string folder, string program, IEnumerable<string> arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { WorkingDirectory = folder })!;
            process.WaitForExit();
            if (process.ExitCode != 0)
                throw new IOException($"{program} {string.Join(" ", arguments)} failed");
        }
        catch (Win32Exception)
        {
            throw new IOException($"{program} is missing; scripts/voices installs it");
        }
    }
}

/// <param name="Plain">The rate and pitch options for ordinary lines.</param>
/// <param name="Praise">The same for lines of praise.</param>
sealed record RHVoice(string Voice, string Plain, string Praise, string Speed = "1") : Speaker(Speed)
{
    /// <summary>Given a voice that isn't installed, the program speaks with another one and reports success.</summary>
    public override void Check()
    {
        var folder = Path.Combine(Programs, "usr/share/RHVoice/voices", Voice.Replace('í', 'i'));
        if (!Directory.Exists(folder))
            throw new IOException($"{folder} is missing; scripts/voices installs it");
    }

    public override void Speak(VoiceLine line, string folder)
    {
        File.WriteAllText(Path.Combine(folder, "line.txt"), line.Words);
        var settings = (line.IsPraise ? Praise : Plain).Split(' ');
        Run(folder, "RHVoice-test", ["-p", Voice, .. settings, "-q", "max", "-i", "line.txt", "-o", "line.wav"]);
    }
}

/// <param name="Language">The voice's language and country.</param>
/// <param name="Pace">The speed in percent of the voice's own.</param>
sealed record Pico(string Language, int Pace) : Speaker(Speed: "1")
{
    public override void Check() { }

    public override void Speak(VoiceLine line, string folder)
    {
        // The program reads escaped characters out, so the words go into the markup as they are.
        if (line.Words.AsSpan().ContainsAny('<', '&'))
            throw new InvalidDataException($"{line.Clip}: the words can't contain < or &");
        var pitch = line.IsPraise ? 118 : 110;
        var words = $"<speed level=\"{Pace}\"><pitch level=\"{pitch}\">{line.Words}</pitch></speed>";
        Run(Programs, "pico2wave", ["-l", Language, "-w", Path.Combine(folder, "line.wav"), words]);
    }
}
