using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Plays a world's mix on the sound card. Without one the game runs on, and its sounds take their time unheard.</summary>
sealed unsafe partial class Speaker : IDisposable
{
    /// <summary>At most this late, in frames of the mix: a fortieth of a second.</summary>
    const int Latency = 1200;

    // The card's thread asks a function that can't hold a reference.
    static Mixer? _mixer;

    readonly AudioStream _stream;

    Speaker(Mixer mixer)
    {
        _mixer = mixer;
        mixer.HasListener = true;
        Raylib.SetAudioStreamBufferSizeDefault(Latency);
        _stream = Raylib.LoadAudioStream(Mixer.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    public static Speaker? Open(World world)
    {
        if (OperatingSystem.IsLinux())
            SetComplaintHandler(&Ignore);
        Raylib.InitAudioDevice();
        if (Raylib.IsAudioDeviceReady())
            return new Speaker(world.Sound);
        world.Log.Error("This computer has no sound card that the game can use; it stays silent.");
        return null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* samples, uint frames) => _mixer?.Render(new Span<float>(samples, (int)frames * 2));

    // Linux's sound library writes a page of its own to the terminal when there is no card.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetComplaintHandler(delegate* unmanaged[Cdecl]<void> handler);

    public void Dispose()
    {
        _mixer!.HasListener = false;
        Raylib.StopAudioStream(_stream);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _mixer = null;
    }
}
