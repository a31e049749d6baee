using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The window's way to the sound card, which takes the world's mix on a thread of its own. Without a card the game goes
/// on silently.
/// </summary>
sealed unsafe partial class Speaker : IDisposable
{
    // The card's thread knows nothing but statics; there is one card and one window.
    static Mixer? _mixer;
    static Log? _log;
    static volatile bool _isOpening;

    // Seconds of sound that the card has taken, on the clock.
    static readonly Stopwatch _clock = Stopwatch.StartNew();
    static double _taken;

    readonly Task _opening;
    AudioStream _stream;

    /// <summary>Opens the card beside the running game, since some take their time.</summary>
    public Speaker(World world)
    {
        _mixer = world.Sound;
        _log = world.Log;
        _opening = Task.Run(Open);
    }

    void Open()
    {
        _isOpening = true;
        if (OperatingSystem.IsLinux())
            QuietenSystem();
        Raylib.InitAudioDevice();
        _isOpening = false;
        if (!Raylib.IsAudioDeviceReady())
        {
            _log!.Error("This computer has no sound card that works, so the game is silent.");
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
            // Until the card really asks, the world's frames move the sound.
            _mixer!.HasOutput = true;
            _mixer.Render(stereo);
            KeepPace(frames);
        }
        catch (Exception failure)
        {
            // Out of here it would end the program.
            stereo.Clear();
            _log!.Error("The sound", failure);
        }
    }

    /// <summary>A card that is only a file takes whatever it gets at once; sounds still have to last their time.</summary>
    static void KeepPace(uint frames)
    {
        // Above what a real card ever takes ahead, and runs fast.
        const double MostAhead = 0.5;
        const double Fastest = 1.01;
        var now = _clock.Elapsed.TotalSeconds;
        _taken = Math.Max(_taken, now) + frames / (Mixer.SampleRate * Fastest);
        if (_taken - now > MostAhead)
            Thread.Sleep(TimeSpan.FromSeconds(_taken - now - MostAhead));
    }

    /// <summary>Takes a line of the graphics library's log; true when it only says in its words that there is no card.</summary>
    public static bool Hear(string text) => _isOpening && text.StartsWith("AUDIO", StringComparison.Ordinal);

    /// <summary>The system's sound library writes a page of complaints to the terminal when there is no card.</summary>
    static void QuietenSystem()
    {
        try
        {
            SetErrorHandler(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // Then nothing complains either.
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
