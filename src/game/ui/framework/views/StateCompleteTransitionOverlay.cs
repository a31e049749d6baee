using System.Numerics;

namespace Zorvane;

/// <summary>
/// The scene-change cover, also used between the sections of a level. It plays a wipe video until the screen is hidden,
/// holds until <see cref="HideLoading"/> is called, and plays the rest. It blocks all pointer input meanwhile.
/// </summary>
public sealed partial class StateCompleteTransitionOverlay : AbstractView
{
    enum Phase
    {
        Idle,
        Closing,
        Holding,

        /// <summary>The screen is still hidden, and the cover opens after a short delay.</summary>
        Released,
        Opening,
    }

    const string VideoPath = "/Video/ZVWIPE.mp4";

    /// <summary>The first video frame that hides the whole screen.</summary>
    const int CoverFrame = 11;

    /// <summary>The first video frame after <see cref="CoverFrame"/> that hides nothing.</summary>
    const int EndFrame = 20;

    /// <summary>
    /// Game seconds that the cover stays closed after <see cref="HideLoading"/>, while the new scene settles.
    /// </summary>
    const double SceneHoldSeconds = 0.5;
    const double SectionHoldSeconds = 0.2;

    /// <summary>Real seconds without a new video frame after which the video counts as stalled.</summary>
    const double StallTimeout = 2;

    /// <summary>Fills the screen when the video can't be played.</summary>
    static readonly Color _fallbackColor = Color.Hex("#35A565");

    [Authored]
    Camera _camera = null!;

    VideoPlayer _videoPlayer = null!;
    RawImage _videoImage = null!;
    Canvas _canvas = null!;
    Routine? _update;
    Phase _phase;
    bool _sceneLoading;
    double _opensAt;

    /// <summary>Raised when a wipe between two sections has hidden the screen.</summary>
    public Signal OnTransitionShown { get; } = new();

    public bool Transitioning => _phase != Phase.Idle;

    /// <summary>True while the cover hides the whole screen.</summary>
    public bool IsCovering => _phase is Phase.Holding or Phase.Released;

    public override void Setup(ViewManagerBase manager)
    {
        _canvas = Object.Require<Canvas>("UICanvas");
        _videoImage = Object.Require<RawImage>("UICanvas/Image");
        _videoPlayer = Object.Require<VideoPlayer>("Video Player");
        _videoPlayer.Open(World.Files.ShippedFolder + VideoPath);
        FillScreen();
        World.Display.Resized.Add(FillScreen);
        SetVisible(false);
        base.Setup(manager);
    }

    /// <summary>Starts to close the cover.</summary>
    /// <param name="sceneLoading">True for a scene change, false for the next section of a level.</param>
    public void ShowLoading(bool sceneLoading)
    {
        if (_phase is Phase.Idle or Phase.Opening)
        {
            World.Log.Info($"SHOW LOADING {World.Files.ShippedFolder}{VideoPath}");
            _sceneLoading = sceneLoading;
            _update?.Stop();
            _update = Run(Wipe());
        }
        else if (sceneLoading)
        {
            // A scene change takes over a wipe that was started between two sections.
            _sceneLoading = true;
            if (!IsCovering)
                return;
            World.Log.Info("Already Loaded");
            Hold();
        }
    }

    /// <summary>Lets the cover open after a short delay. Does nothing until the cover has fully closed.</summary>
    public void HideLoading()
    {
        if (_phase != Phase.Holding)
            return;
        _phase = Phase.Released;
        _opensAt = World.Time.Now + (_sceneLoading ? SceneHoldSeconds : SectionHoldSeconds);
    }

    /// <summary>Ends the wipe and hides the cover immediately.</summary>
    public void ForceHide()
    {
        _update?.Stop();
        _phase = Phase.Idle;
        SetVisible(false);
    }

    IEnumerator<Wait> Wipe()
    {
        _phase = Phase.Closing;
        SetVisible(true);
        _videoPlayer.Stop();
        _videoPlayer.Play();
        ShowVideo(_videoPlayer.IsPlaying);
        yield return UntilVideoFrame(CoverFrame);
        if (_videoPlayer.Frame < CoverFrame)
            ShowVideo(false);
        _videoPlayer.Pause();
        World.Log.Info("Transition Start!");
        Hold();
        yield return Wait.Until(() => _phase == Phase.Released && World.Time.Now >= _opensAt - Clock.Tolerance);

        _phase = Phase.Opening;
        // The fallback colour has no opening animation.
        if (_videoImage.Texture is not null)
        {
            _videoPlayer.Play();
            yield return UntilVideoFrame(EndFrame);
        }
        World.Log.Info("Video transition completed");
        ForceHide();
    }

    /// <summary>
    /// Holds the cover closed, and notifies the view manager or raises <see cref="OnTransitionShown"/>.
    /// </summary>
    void Hold()
    {
        _phase = Phase.Holding;
        if (_sceneLoading)
            _manager?.ViewCompletedLoading(this);
        else
            OnTransitionShown.Raise();
    }

    /// <summary>Waits until the video reaches a frame, or until it ends, stalls or turns out to be missing.</summary>
    Wait UntilVideoFrame(int wanted)
    {
        var (frame, since) = (-1, 0.0);
        return Wait.Until(() =>
        {
            if (_videoPlayer.Frame != frame)
                (frame, since) = (_videoPlayer.Frame, World.Time.RealNow);
            return frame >= wanted || !_videoPlayer.IsPlaying || World.Time.RealNow - since >= StallTimeout;
        });
    }

    void ShowVideo(bool visible) =>
        (_videoImage.Texture, _videoImage.Color) = visible
            ? (_videoPlayer.Texture, Color.White)
            : (null, _fallbackColor);

    /// <summary>Crops the video so that it fills a window of any aspect ratio without distortion.</summary>
    void FillScreen()
    {
        if (_videoPlayer.Texture is not { } video)
            return;
        var relativeAspect = _camera.Aspect * video.Height / video.Width;
        var shown = new Vector2(MathF.Min(1, relativeAspect), MathF.Min(1, 1 / relativeAspect));
        _videoImage.UvRect = Rect.FromMinMax((Vector2.One - shown) / 2, (Vector2.One + shown) / 2);
    }

    void SetVisible(bool visible) =>
        _canvas.Object.Active = _camera.Object.Active = _videoPlayer.Object.Active = visible;
}
