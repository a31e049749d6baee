using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// Plays the world's mix on the audio device, which pulls samples on its own thread. Without a device the game runs
/// silently.
/// </summary>
sealed unsafe partial class AudioOutput : IDisposable
{
    // The native audio callback can reach only static state. There is one device and one window.
    static Mixer? _mixer;
    static Log? _log;
    static volatile bool _isOpening;

    // The time on the clock up to which the device has pulled samples, in seconds.
    static readonly Stopwatch _clock = Stopwatch.StartNew();
    static double _pulledUntil;

    readonly Task _opening;
    AudioStream _stream;

    /// <summary>Opens the audio device in the background, since that can be slow.</summary>
    public AudioOutput(World world)
    {
        _mixer = world.Sound;
        _log = world.Log;
        _opening = Task.Run(Open);
    }

    void Open()
    {
        _isOpening = true;
        if (OperatingSystem.IsLinux())
            SilenceAlsa();
        Raylib.InitAudioDevice();
        _isOpening = false;
        if (!Raylib.IsAudioDeviceReady())
        {
            _log!.Warning("This computer has no sound card that works, so the game is silent.");
            return;
        }
        _stream = Raylib.LoadAudioStream(Mixer.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Render);
        Raylib.PlayAudioStream(_stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Render(void* values, uint frames)
    {
        var stereo = new Span<float>(values, (int)frames * 2);
        try
        {
            // Until this first callback, the world's frames advance the mixer.
            _mixer!.HasOutput = true;
            _mixer.Render(stereo);
            Throttle(frames);
        }
        catch (Exception failure)
        {
            // An exception that escaped into native code would end the process.
            stereo.Clear();
            _log!.Error("Audio callback", failure);
        }
    }

    /// <summary>
    /// Limits output to real time. A null or file device pulls samples without pause, which would cut sounds short.
    /// </summary>
    static void Throttle(uint frames)
    {
        // More than a real device's buffer length and clock drift.
        const double MaxSecondsAhead = 0.5;
        const double MaxSpeed = 1.01;
        var now = _clock.Elapsed.TotalSeconds;
        _pulledUntil = Math.Max(_pulledUntil, now) + frames / (Mixer.SampleRate * MaxSpeed);
        if (_pulledUntil - now > MaxSecondsAhead)
            Thread.Sleep(TimeSpan.FromSeconds(_pulledUntil - now - MaxSecondsAhead));
    }

    /// <summary>
    /// Returns true for the library's own warnings about a missing audio device, which this class reports itself.
    /// </summary>
    public static bool SuppressesLog(string text) => _isOpening && text.StartsWith("AUDIO", StringComparison.Ordinal);

    /// <summary>Stops ALSA from printing a page of errors to the terminal when there is no audio device.</summary>
    static void SilenceAlsa()
    {
        try
        {
            SetErrorHandler(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // Without ALSA there is nothing to silence.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    public void Dispose()
    {
        _opening.Wait();
        if (!Raylib.IsAudioDeviceReady())
            return;
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _mixer!.HasOutput = false;
    }
}
