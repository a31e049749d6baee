using SkiaSharp;

namespace Engine;

/// <summary>Decodes the frames of a video for a <see cref="VideoPlayer"/>, prefetching on a worker thread.</summary>
sealed class VideoDecoder : IThreadPoolWorkItem
{
    /// <summary>
    /// Scanlines decoded at a time. Between batches, decoding is abandoned if another frame is wanted.
    /// </summary>
    const int BatchRows = 64;

    const int None = -1;

    /// <summary>
    /// Maps mask brightness to alpha. Both ends are clipped, so that JPEG ringing doesn't show in fully transparent or
    /// opaque areas.
    /// </summary>
    static readonly byte[] _alphaTable =
    [
        .. Enumerable.Range(0, 256).Select(value => (byte)Math.Clamp((value - 8) * 255 / 239, 0, 255)),
    ];

    readonly VideoFile _video;
    readonly bool _maskBelow;
    readonly Lock _decoding = new();
    readonly byte[] _mask;
    byte[] _pixels;
    int _decoded = None;
    bool _succeeded;
    volatile int _wanted = None;

    public VideoDecoder(VideoFile video, bool maskBelow)
    {
        (_video, _maskBelow) = (video, maskBelow);
        Height = maskBelow ? video.Height / 2 : video.Height;
        _pixels = new byte[video.Width * Height * 4];
        _mask = new byte[maskBelow ? video.Width * BatchRows * 4 : 0];
    }

    /// <summary>Height of a frame in pixels, without its mask.</summary>
    public int Height { get; }

    /// <summary>Starts decoding a frame on a worker thread.</summary>
    public void Prefetch(int frame)
    {
        _wanted = frame;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>
    /// Puts a frame into a texture, decoding it on the calling thread unless a worker has already started on it.
    /// Returns false and leaves the texture unchanged if the frame is damaged.
    /// </summary>
    public bool DecodeInto(int frame, Texture texture)
    {
        _wanted = frame;
        lock (_decoding)
        {
            Decode(frame);
            // A worker that starts late then finds nothing to do.
            _wanted = _decoded = None;
            if (_succeeded)
                texture.SwapPixels(ref _pixels);
            return _succeeded;
        }
    }

    void IThreadPoolWorkItem.Execute()
    {
        lock (_decoding)
        {
            if (_wanted is not None and var frame)
                Decode(frame);
        }
    }

    unsafe void Decode(int frame)
    {
        if (_decoded == frame)
            return;
        _decoded = None;
        var jpeg = _video[frame];
        fixed (byte* start = jpeg.Span)
        {
            using var data = SKData.Create((nint)start, jpeg.Length);
            using var codec = SKCodec.Create(data);
            var info = new SKImageInfo(_video.Width, _video.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            _succeeded =
                codec is not null
                && codec.Info.Width == info.Width
                && codec.Info.Height == info.Height
                && codec.StartScanlineDecode(info) == SKCodecResult.Success
                && DecodeColors(codec, frame)
                && (!_maskBelow || DecodeMask(codec, frame));
        }
        if (_wanted == frame)
            _decoded = frame;
    }

    unsafe bool DecodeColors(SKCodec codec, int frame)
    {
        var stride = _video.Width * 4;
        fixed (byte* pixels = _pixels)
        {
            for (var y = 0; y < Height; y += BatchRows)
            {
                var rows = Math.Min(BatchRows, Height - y);
                if (_wanted != frame || codec.GetScanlines((nint)(pixels + y * stride), rows, stride) < rows)
                    return false;
            }
        }
        return true;
    }

    /// <summary>Decodes the lower half of a frame and writes its brightness to the alpha of the upper half.</summary>
    unsafe bool DecodeMask(SKCodec codec, int frame)
    {
        var stride = _video.Width * 4;
        fixed (byte* mask = _mask)
        fixed (byte* pixels = _pixels)
        {
            for (var y = 0; y < Height; y += BatchRows)
            {
                var rows = Math.Min(BatchRows, Height - y);
                if (_wanted != frame || codec.GetScanlines((nint)mask, rows, stride) < rows)
                    return false;
                var target = pixels + y * stride;
                for (var i = 0; i < rows * stride; i += 4)
                    target[i + 3] = _alphaTable[mask[i + 1]];
            }
        }
        return true;
    }
}
