using NVorbis;

namespace Engine;

/// <summary>Decodes an Ogg Vorbis file.</summary>
sealed class OggFile : SoundFile
{
    readonly OggPackets _packets;
    readonly float[] _skipped = new float[2048];
    StreamDecoder? _decoder;

    public OggFile(byte[] bytes)
    {
        _packets = new OggPackets(bytes);
        Channels = _packets.Channels;
        SampleRate = _packets.SampleRate;
        Frames = _packets.Frames;
    }

    // Created lazily: setting up the decoder takes about a hundred times as long as indexing the file's pages.
    StreamDecoder Decoder => _decoder ??= new StreamDecoder(_packets) { ClipSamples = false };

    public override int Read(Span<float> samples)
    {
        var length = samples.Length - samples.Length % Channels;
        return Decoder.Read(samples, 0, length) / Channels;
    }

    public override void Seek(long frame)
    {
        var from = _packets.PageBefore(frame);
        Decoder.SeekTo(from);
        for (var remaining = (frame - from) * Channels; remaining > 0; )
        {
            var read = Decoder.Read(_skipped, 0, (int)Math.Min(remaining, _skipped.Length));
            if (read == 0)
                break;
            remaining -= read;
        }
    }
}
