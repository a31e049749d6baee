using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>
/// Plays the world's mix on the audio device, which pulls samples on its own thread. Without a device the game runs
/// silently.
/// </summary>
sealed unsafe class AudioOutput : IDisposable
{
    readonly World _world;
    readonly GCHandle _self;
    readonly Task _opening;
    readonly float[] _samples = new float[4096 * 2];
    SDL_AudioStream* _stream;

    // The time on the clock up to which the device has pulled samples, in seconds.
    readonly Stopwatch _clock = Stopwatch.StartNew();
    double _pulledUntil;

    /// <summary>Opens the audio device in the background, since that can be slow.</summary>
    public AudioOutput(World world)
    {
        _world = world;
        _self = GCHandle.Alloc(this);
        _opening = Task.Run(Open);
    }

    void Open()
    {
        var format = new SDL_AudioSpec
        {
            format = SDL_AUDIO_F32,
            channels = 2,
            freq = Mixer.SampleRate,
        };
        SilenceAlsa();
        // With SDL's smaller default, the sound has gaps while the computer is busy.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK,
                &format,
                &Render,
                GCHandle.ToIntPtr(_self)
            );
        if (_stream is null)
            _world.Log.Warning("This computer has no sound card that works, so the game is silent.");
        else
            SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>Stops ALSA from printing a page of errors to the terminal when there is no audio device.</summary>
    static void SilenceAlsa()
    {
        if (
            NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setErrorHandler)
        )
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setErrorHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Render(nint self, SDL_AudioStream* stream, int missingBytes, int totalBytes) =>
        ((AudioOutput)GCHandle.FromIntPtr(self).Target!).Render(missingBytes / sizeof(float));

    void Render(int count)
    {
        try
        {
            // Until this first callback, the world's frames advance the mixer.
            _world.Sound.HasOutput = true;
            while (count > 0)
            {
                var block = _samples.AsSpan(0, Math.Min(count, _samples.Length));
                _world.Sound.Render(block);
                fixed (float* data = block)
                    SDL_PutAudioStreamData(_stream, (nint)data, block.Length * sizeof(float));
                Throttle(block.Length / 2);
                count -= block.Length;
            }
        }
        catch (Exception failure)
        {
            // An exception that escaped into native code would end the process.
            _world.Log.Error("Audio callback", failure);
        }
    }

    /// <summary>
    /// Limits output to real time. A null or file device pulls samples without pause, which would cut sounds short.
    /// </summary>
    void Throttle(int frames)
    {
        // More than a real device's buffer length and clock drift.
        const double MaxSecondsAhead = 0.5;
        const double MaxSpeed = 1.01;
        var now = _clock.Elapsed.TotalSeconds;
        _pulledUntil = Math.Max(_pulledUntil, now) + frames / (Mixer.SampleRate * MaxSpeed);
        if (_pulledUntil - now > MaxSecondsAhead)
            Thread.Sleep(TimeSpan.FromSeconds(_pulledUntil - now - MaxSecondsAhead));
    }

    public void Dispose()
    {
        _opening.Wait();
        SDL_DestroyAudioStream(_stream);
        _self.Free();
        _world.Sound.HasOutput = false;
    }
}
