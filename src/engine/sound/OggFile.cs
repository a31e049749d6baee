using NVorbis;

namespace Engine;

/// <summary>An .ogg file with Vorbis sound.</summary>
sealed class OggFile : SoundFile
{
    readonly OggPackets _packets;
    readonly float[] _skipped = new float[2048];
    StreamDecoder? _decoder;

    public OggFile(byte[] bytes)
    {
        _packets = new OggPackets(bytes);
        Channels = _packets.Channels;
        Rate = _packets.Rate;
        Frames = _packets.Frames;
    }

    // Made late, since setting it up takes a hundred times as long as reading the file's outline.
    StreamDecoder Decoder => _decoder ??= new StreamDecoder(_packets) { ClipSamples = false };

    public override int Read(Span<float> values)
    {
        var length = values.Length - values.Length % Channels;
        return Decoder.Read(values, 0, length) / Channels;
    }

    public override void Seek(long frame)
    {
        var from = _packets.PageBefore(frame);
        Decoder.SeekTo(from);
        for (var left = (frame - from) * Channels; left > 0; )
        {
            var read = Decoder.Read(_skipped, 0, (int)Math.Min(left, _skipped.Length));
            if (read == 0)
                break;
            left -= read;
        }
    }
}
