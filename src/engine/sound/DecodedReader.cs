using System.Numerics;

namespace Engine;

/// <summary>
/// Keeps a short clip's samples once they have been decoded, as far as any voice has come. Shared by all voices that
/// play the clip.
/// </summary>
sealed class DecodedReader(SoundClip clip, SoundReader source) : SoundReader
{
    const int Piece = 1024;

    readonly short[] _samples = new short[clip.FrameCount * clip.Channels];
    readonly Vector2[] _piece = new Vector2[Piece];
    int _ready;

    public override void Read(int from, Span<Vector2> frames)
    {
        while (_ready < from + frames.Length)
            DecodeOn();
        for (var i = 0; i < frames.Length; i++)
        {
            var at = (from + i) * clip.Channels;
            frames[i] = new Vector2(_samples[at], _samples[at + clip.Channels - 1]) / 32768;
        }
    }

    void DecodeOn()
    {
        var piece = _piece.AsSpan(0, Math.Min(Piece, clip.FrameCount - _ready));
        source.Read(_ready, piece);
        foreach (var frame in piece)
        {
            var at = _ready++ * clip.Channels;
            _samples[at] = Pack(frame.X);
            _samples[at + clip.Channels - 1] = Pack(frame.Y);
        }
    }

    static short Pack(float sample) => (short)Math.Clamp(MathF.Round(sample * 32768), short.MinValue, short.MaxValue);
}
