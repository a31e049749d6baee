namespace Engine;

/// <summary>
/// Plays a video into a texture, which a <see cref="RawImage"/> or a material can show. Playback uses real time and
/// never skips a frame, so a video with a higher frame rate than the game plays slower.
/// </summary>
public sealed class VideoPlayer : Component
{
    VideoFile? _video;
    VideoDecoder? _decoder;
    int _frame;
    double _nextFrameTime;
    bool _hasFinished;
    bool _hasLoggedDamage;

    public bool Loop { get; set; }

    /// <summary>
    /// If true, the lower half of each frame is the alpha mask of the upper half. Set it before opening a video.
    /// </summary>
    public bool MaskBelow { get; set; }

    /// <summary>
    /// The texture with the current frame. It is reused for videos of the same size, and is a checkerboard if opening
    /// failed.
    /// </summary>
    public Texture? Texture { get; private set; }

    public int FrameCount => _video?.FrameCount ?? 0;

    /// <summary>True once the current frame has been decoded into <see cref="Texture"/>.</summary>
    public bool IsPrepared { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Raised with an error message when a video can't be opened.</summary>
    public Signal<string> Failed { get; } = new();

    /// <summary>Raised when a non-looping video has shown its last frame for the full duration.</summary>
    public Signal Finished { get; } = new();

    /// <summary>Index of the current video frame. Setting it seeks; a playing video continues from there.</summary>
    [NotAuthored]
    public int Frame
    {
        get => _frame;
        set
        {
            if (_video is null)
                return;
            _hasFinished = false;
            Show(Math.Clamp(value, 0, _video.FrameCount - 1));
            _nextFrameTime = World.Time.RealNow + 1 / _video.FrameRate;
        }
    }

    public void Open(string path)
    {
        try
        {
            Open(World.Files.Read(path) ?? throw new FileNotFoundException("there is no such file"), path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Fail(path, exception);
        }
    }

    /// <summary>Opens a video from memory.</summary>
    /// <param name="file">The bytes of an MP4 file. They must not be changed afterwards.</param>
    /// <param name="name">The name used in error messages.</param>
    public void Open(byte[] file, string name)
    {
        Close();
        try
        {
            _video = new VideoFile(file, name);
        }
        catch (InvalidDataException exception)
        {
            Fail(name, exception);
            return;
        }
        _decoder = new VideoDecoder(_video, MaskBelow);
        if (!Texture.Exists() || Texture.Width != _video.Width || Texture.Height != _decoder.Height)
            ReplaceTexture(
                new Texture(_video.Width, _decoder.Height, new byte[_video.Width * _decoder.Height * 4], name)
            );
    }

    /// <summary>Decodes the current frame now, so that playback starts without a delay.</summary>
    public void Prepare() => Show(_frame);

    /// <summary>Plays from the current frame, or from the first if the video has finished.</summary>
    public void Play()
    {
        if (_video is null || IsPlaying)
            return;
        Frame = _hasFinished ? 0 : _frame;
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Stops playback and returns to the first frame.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Frame = 0;
    }

    protected internal override void OnAnimate()
    {
        if (!IsPlaying || World.Time.RealNow < _nextFrameTime - Clock.Tolerance)
            return;
        if (_frame == FrameCount - 1 && !Loop)
        {
            IsPlaying = false;
            _hasFinished = true;
            Finished.Raise();
            return;
        }
        Show((_frame + 1) % FrameCount);
        _nextFrameTime = Math.Max(_nextFrameTime + 1 / _video!.FrameRate, World.Time.RealNow);
    }

    protected internal override void OnDestroyed()
    {
        Close();
        ReplaceTexture(null);
    }

    void Show(int frame)
    {
        if (_decoder is null || IsPrepared && frame == _frame)
            return;
        if (!_decoder.DecodeInto(frame, Texture!) && !_hasLoggedDamage)
        {
            _hasLoggedDamage = true;
            World.Log.Error($"{_video!.Name} has a damaged frame: {frame}.");
        }
        _frame = frame;
        IsPrepared = true;
        _decoder.Prefetch((frame + 1) % FrameCount);
    }

    void Fail(string name, Exception exception)
    {
        Close();
        ReplaceTexture(ImageCodec.Checkerboard(64, 64, name));
        var reason = $"{name} can't be played: {exception.Message}.";
        World.Log.Error(reason);
        Failed.Raise(reason);
    }

    /// <summary>
    /// Closes the video without waiting for the worker, which writes only to the old decoder's buffer.
    /// </summary>
    void Close()
    {
        (_video, _decoder, _frame) = (null, null, 0);
        IsPlaying = IsPrepared = _hasFinished = _hasLoggedDamage = false;
    }

    void ReplaceTexture(Texture? texture)
    {
        Texture?.Release();
        Texture = texture;
    }
}
