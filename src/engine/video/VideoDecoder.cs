using SkiaSharp;

namespace Engine;

/// <summary>Decodes a film's pictures for its player, the next one ahead on a worker thread.</summary>
sealed class VideoDecoder : IThreadPoolWorkItem
{
    /// <summary>Rows decoded in one go; between two goes it notices that another picture is wanted.</summary>
    const int Rows = 64;

    const int None = -1;

    /// <summary>JPEG leaves faint waves beside every edge. Cut off, they don't show as dirt on what is clear or opaque.</summary>
    static readonly byte[] _opacity =
    [
        .. Enumerable.Range(0, 256).Select(value => (byte)Math.Clamp((value - 8) * 255 / 239, 0, 255)),
    ];

    readonly VideoFile _film;
    readonly bool _maskBelow;
    readonly Lock _decoding = new();
    readonly byte[] _mask;
    byte[] _pixels;
    int _decoded = None;
    bool _isWhole;
    volatile int _wanted = None;

    public VideoDecoder(VideoFile film, bool maskBelow)
    {
        (_film, _maskBelow) = (film, maskBelow);
        Height = maskBelow ? film.Height / 2 : film.Height;
        _pixels = new byte[film.Width * Height * 4];
        _mask = new byte[maskBelow ? film.Width * Rows * 4 : 0];
    }

    /// <summary>Rows of a picture without its mask.</summary>
    public int Height { get; }

    /// <summary>Begins with a picture that will be taken soon.</summary>
    public void Prepare(int frame)
    {
        _wanted = frame;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>
    /// Puts a picture into the texture, waiting for it if need be; a worker that has not begun yet is not waited for.
    /// False when the picture is damaged, and the texture stays as it is.
    /// </summary>
    public bool Take(int frame, Texture texture)
    {
        _wanted = frame;
        lock (_decoding)
        {
            Decode(frame);
            // A late worker finds nothing to do.
            _wanted = _decoded = None;
            if (_isWhole)
                texture.Exchange(ref _pixels);
            return _isWhole;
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
        var file = _film[frame];
        fixed (byte* start = file.Span)
        {
            using var data = SKData.Create((nint)start, file.Length);
            using var codec = SKCodec.Create(data);
            var info = new SKImageInfo(_film.Width, _film.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            _isWhole =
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
        var row = _film.Width * 4;
        fixed (byte* pixels = _pixels)
        {
            for (var y = 0; y < Height; y += Rows)
            {
                var rows = Math.Min(Rows, Height - y);
                if (_wanted != frame || codec.GetScanlines((nint)(pixels + y * row), rows, row) < rows)
                    return false;
            }
        }
        return true;
    }

    /// <summary>Makes the brightness of the lower half the opacity of the upper one.</summary>
    unsafe bool DecodeMask(SKCodec codec, int frame)
    {
        var row = _film.Width * 4;
        fixed (byte* mask = _mask)
        fixed (byte* pixels = _pixels)
        {
            for (var y = 0; y < Height; y += Rows)
            {
                var rows = Math.Min(Rows, Height - y);
                if (_wanted != frame || codec.GetScanlines((nint)mask, rows, row) < rows)
                    return false;
                var below = pixels + y * row;
                for (var i = 0; i < rows * row; i += 4)
                    below[i + 3] = _opacity[mask[i + 1]];
            }
        }
        return true;
    }
}
