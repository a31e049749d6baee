using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Bake.Sounds;

/// <summary>Writes .ogg files with the program oggenc, from Debian's package vorbis-tools.</summary>
static class OggWriter
{
    /// <param name="quality">Vorbis quality from -1 to 10. At 4 the music has about 128 kbit/s.</param>
    public static void Write(string file, double quality, params double[][] channels) =>
        Write(file, quality, extraOptions: [], channels);

    public static void Write(string file, double quality, string[] extraOptions, params double[][] channels)
    {
        var sound = new short[channels[0].Length * channels.Length];
        for (var i = 0; i < sound.Length; i++)
        {
            var value = channels[i % channels.Length][i / channels.Length];
            sound[i] = (short)Math.Round(Math.Clamp(value, -1, 1) * short.MaxValue);
        }

        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // A fixed serial number, so that the same sound gives the same file.
        var options = string.Create(
            CultureInfo.InvariantCulture,
            $"-Q -r -C {channels.Length} -R {Wave.Rate} -q {quality} -s 1 -"
        );
        using var encoder = Start(
            new("oggenc", [.. options.Split(' '), .. extraOptions, "-o", file]) { RedirectStandardInput = true }
        );
        using (var input = encoder.StandardInput.BaseStream)
            input.Write(MemoryMarshal.AsBytes<short>(sound));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0)
            throw new IOException($"oggenc could not write {file}");
    }

    static Process Start(ProcessStartInfo encoder)
    {
        try
        {
            return Process.Start(encoder)!;
        }
        catch (Win32Exception)
        {
            throw new IOException("oggenc is missing; scripts/sounds installs it");
        }
    }
}
