using System.Numerics;

namespace Zorvane;

/// <summary>
/// The wipe that hides the screen while a scene changes or a level goes on to its next stage: a film closes over the
/// screen, holds until it is released, and opens again. Nothing below it can be touched meanwhile.
/// </summary>
public sealed partial class StateCompleteTransitionOverlay : AbstractView
{
    enum Phase
    {
        Idle,
        Closing,
        Holding,

        /// <summary>Still closed, but about to open.</summary>
        Released,
        Opening,
    }

    const string Film = "/Video/ZVWIPE.mp4";

    /// <summary>The first picture of the film in which nothing of the screen shows.</summary>
    const int CoverFrame = 11;

    /// <summary>The first one after it in which nothing hides the screen.</summary>
    const int EndFrame = 20;

    /// <summary>Game seconds that it stays closed after its release, while what is new settles.</summary>
    const double SceneHold = 0.5;
    const double StageHold = 0.2;

    /// <summary>Real seconds without a new picture after which the film counts as stuck.</summary>
    const double Patience = 2;

    /// <summary>Takes the place of a film that can't be shown.</summary>
    static readonly Color _plain = Color.Hex("#35A565");

    [Authored]
    Camera _camera = null!;

    VideoPlayer _videoPlayer = null!;
    RawImage _videoImage = null!;
    Canvas _canvas = null!;
    Routine? _update;
    Phase _phase;
    bool _sceneLoading;
    double _opensAt;

    /// <summary>Raised when a wipe between two stages has covered the screen.</summary>
    public Signal OnTransitionShown { get; } = new();

    public bool Transitioning => _phase != Phase.Idle;

    /// <summary>Nothing of the screen can be seen.</summary>
    public bool IsCovering => _phase is Phase.Holding or Phase.Released;

    public override void Setup(ViewManagerBase manager)
    {
        _canvas = Object.Require<Canvas>("UICanvas");
        _videoImage = Object.Require<RawImage>("UICanvas/Image");
        _videoPlayer = Object.Require<VideoPlayer>("Video Player");
        _videoPlayer.Open(World.Files.Shipped + Film);
        FillScreen();
        World.Display.Resized.Add(FillScreen);
        Switch(false);
        base.Setup(manager);
    }

    /// <param name="sceneLoading">For a change of scene; otherwise for the next stage of a level.</param>
    public void ShowLoading(bool sceneLoading)
    {
        if (_phase is Phase.Idle or Phase.Opening)
        {
            World.Log.Info($"SHOW LOADING {World.Files.Shipped}{Film}");
            _sceneLoading = sceneLoading;
            _update?.Stop();
            _update = Run(Wipe());
        }
        else if (sceneLoading)
        {
            // Also when it began between two stages: a change of scene takes both with it.
            _sceneLoading = true;
            if (!IsCovering)
                return;
            World.Log.Info("Already Loaded");
            Hold();
        }
    }

    /// <summary>All is ready behind it. Without effect before it holds.</summary>
    public void HideLoading()
    {
        if (_phase != Phase.Holding)
            return;
        _phase = Phase.Released;
        _opensAt = World.Time.Now + (_sceneLoading ? SceneHold : StageHold);
    }

    /// <summary>Ends the wipe at once.</summary>
    public void ForceHide()
    {
        _update?.Stop();
        _phase = Phase.Idle;
        Switch(false);
    }

    IEnumerator<Wait> Wipe()
    {
        _phase = Phase.Closing;
        Switch(true);
        _videoPlayer.Stop();
        _videoPlayer.Play();
        ShowFilm(_videoPlayer.IsPlaying);
        yield return UntilPicture(CoverFrame);
        if (_videoPlayer.Frame < CoverFrame)
            ShowFilm(false);
        _videoPlayer.Pause();
        World.Log.Info("Transition Start!");
        Hold();
        yield return Wait.Until(() => _phase == Phase.Released && World.Time.Now >= _opensAt - Clock.Tolerance);

        _phase = Phase.Opening;
        // There is no way in which a plain colour opens.
        if (_videoImage.Texture is not null)
        {
            _videoPlayer.Play();
            yield return UntilPicture(EndFrame);
        }
        World.Log.Info("Video transition completed");
        ForceHide();
    }

    /// <summary>Tells whoever waits for it that the screen is hidden.</summary>
    void Hold()
    {
        _phase = Phase.Holding;
        if (_sceneLoading)
            _manager?.ViewCompletedLoading(this);
        else
            OnTransitionShown.Raise();
    }

    /// <summary>Until the film has come to a picture, or as far as it will: it may be too short, stuck or not there.</summary>
    Wait UntilPicture(int wanted)
    {
        var (picture, since) = (-1, 0.0);
        return Wait.Until(() =>
        {
            if (_videoPlayer.Frame != picture)
                (picture, since) = (_videoPlayer.Frame, World.Time.RealNow);
            return picture >= wanted || !_videoPlayer.IsPlaying || World.Time.RealNow - since >= Patience;
        });
    }

    void ShowFilm(bool on) =>
        (_videoImage.Texture, _videoImage.Color) = on ? (_videoPlayer.Texture, Color.White) : (null, _plain);

    /// <summary>The film fills the screen whatever its shape: what stands out at two sides isn't shown.</summary>
    void FillScreen()
    {
        if (_videoPlayer.Texture is not { } film)
            return;
        var shape = _camera.Aspect * film.Height / film.Width;
        var shown = new Vector2(MathF.Min(1, shape), MathF.Min(1, 1 / shape));
        _videoImage.Part = Rect.Between((Vector2.One - shown) / 2, (Vector2.One + shown) / 2);
    }

    void Switch(bool on) => _canvas.Object.Active = _camera.Object.Active = _videoPlayer.Object.Active = on;
}
