namespace Engine;

/// <summary>
/// Plays a film into a texture, which a <see cref="RawImage"/> or a material may show. It moves on with the world's
/// frames at any time scale and skips no picture: a film faster than the game runs slower.
/// </summary>
public sealed class VideoPlayer : Component
{
    VideoFile? _film;
    VideoDecoder? _decoder;
    int _frame;
    double _nextIsDue;
    bool _isOver;
    bool _toldOfDamage;

    public bool Loop { get; set; }

    /// <summary>The lower half of each picture is the opacity of the upper one. Set it before opening a film.</summary>
    public bool MaskBelow { get; set; }

    /// <summary>The current picture: one texture as long as the films are of one size, light checks for a damaged film.</summary>
    public Texture? Texture { get; private set; }

    public int FrameCount => _film?.FrameCount ?? 0;

    /// <summary>Its current picture stands in the texture.</summary>
    public bool IsPrepared { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Raised while opening, with the reason why there is no film.</summary>
    public Signal<string> Failed { get; } = new();

    /// <summary>The last picture has been shown for its time, and the film doesn't loop.</summary>
    public Signal Finished { get; } = new();

    /// <summary>The picture that is drawn next, from 0. A film that plays goes on from the one that is set.</summary>
    [NotAuthored]
    public int Frame
    {
        get => _frame;
        set
        {
            if (_film is null)
                return;
            _isOver = false;
            Show(Math.Clamp(value, 0, _film.FrameCount - 1));
            _nextIsDue = World.Time.RealNow + 1 / _film.FrameRate;
        }
    }

    public void Open(string path)
    {
        try
        {
            Open(World.Files.Read(path) ?? throw new FileNotFoundException("there is no such file"), path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Fail(path, failure);
        }
    }

    /// <param name="file">The film as it lies on the disk; it must not change any more.</param>
    /// <param name="name">What the log calls it.</param>
    public void Open(byte[] file, string name)
    {
        Close();
        try
        {
            _film = new VideoFile(file, name);
        }
        catch (InvalidDataException failure)
        {
            Fail(name, failure);
            return;
        }
        _decoder = new VideoDecoder(_film, MaskBelow);
        if (!Texture.Exists() || Texture.Width != _film.Width || Texture.Height != _decoder.Height)
            Replace(new Texture(_film.Width, _decoder.Height, new byte[_film.Width * _decoder.Height * 4], name));
    }

    /// <summary>Makes the current picture ready, so that playing begins without a wait.</summary>
    public void Prepare() => Show(_frame);

    /// <summary>Plays on from the current picture, or from the first when the film is over.</summary>
    public void Play()
    {
        if (_film is null || IsPlaying)
            return;
        Frame = _isOver ? 0 : _frame;
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Goes back to the first picture and stays there.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Frame = 0;
    }

    protected internal override void OnAnimate()
    {
        if (!IsPlaying || World.Time.RealNow < _nextIsDue - Clock.Tolerance)
            return;
        if (_frame == FrameCount - 1 && !Loop)
        {
            IsPlaying = false;
            _isOver = true;
            Finished.Raise();
            return;
        }
        Show((_frame + 1) % FrameCount);
        _nextIsDue = Math.Max(_nextIsDue + 1 / _film!.FrameRate, World.Time.RealNow);
    }

    protected internal override void OnDestroyed()
    {
        Close();
        Replace(null);
    }

    void Show(int frame)
    {
        if (_decoder is null || IsPrepared && frame == _frame)
            return;
        if (!_decoder.Take(frame, Texture!) && !_toldOfDamage)
        {
            _toldOfDamage = true;
            World.Log.Error($"{_film!.Name} has a damaged picture: {frame}.");
        }
        _frame = frame;
        IsPrepared = true;
        _decoder.Prepare((frame + 1) % FrameCount);
    }

    void Fail(string name, Exception failure)
    {
        Close();
        Replace(PictureCodec.Checks(64, 64, name));
        var reason = $"{name} can't be played: {failure.Message}.";
        World.Log.Error(reason);
        Failed.Raise(reason);
    }

    /// <summary>A worker that still decodes does so into pixels of its own, which nobody looks at any more.</summary>
    void Close()
    {
        (_film, _decoder, _frame) = (null, null, 0);
        IsPlaying = IsPrepared = _isOver = _toldOfDamage = false;
    }

    void Replace(Texture? texture)
    {
        Texture?.Release();
        Texture = texture;
    }
}
