namespace Zorvane;

/// <summary>
/// Stands in for the player of videos that another company hosts. It logs what it is asked, and in place of a video
/// says that there is none. A real player overrides the three operations.
/// </summary>
public class HostedVideoPlayer : Component
{
    int? _loaded;

    [NotAuthored]
    public string VideoId { get; set; } = "";

    /// <summary>Raised when the player is ready to load a video.</summary>
    public Signal Started { get; } = new();

    public bool IsPlaying { get; private set; }

    CanvasGroup Notice => Object.Require<CanvasGroup>();

    internal static SceneObject Template() =>
        new("HostedVideo")
        {
            UiRect.Fill(),
            new CanvasGroup { Alpha = 0 },
            new Image { Color = Color.Hex("#D3DAF2") },
            new HostedVideoPlayer(),
            MenuArt.Picture("Icon", Widgets.GetSprite("unplugged"), 0, 26),
            PopupTemplate.Message("Message", UiRect.Box(0, -56, 300, 44), Strings.ShopCopy_video_unavailable),
        };

    protected override void OnStarted() => Started.Raise();

    public virtual void LoadVideo(int id)
    {
        _loaded = id;
        World.Log.Info($"Hosted video: load {id}");
    }

    /// <summary>Plays the loaded video, if there is one.</summary>
    public virtual void Play()
    {
        if (_loaded is null)
            return;
        World.Log.Info($"Hosted video: play {_loaded}");
        (IsPlaying, Notice.Alpha) = (true, 1);
    }

    public virtual void Pause()
    {
        World.Log.Info($"Hosted video: pause {_loaded}");
        IsPlaying = false;
    }
}
