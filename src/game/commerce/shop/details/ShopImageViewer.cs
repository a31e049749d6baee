namespace Zorvane;

/// <summary>Shows an item's pictures one after another, and then its video. Without a video the pictures repeat.</summary>
public sealed class ShopImageViewer : Component
{
    const double ImageSwitchTime = 2;

    readonly List<Texture> _textures = [];

    [Authored]
    ShopLoadingIcon _loadingIcon = null!;

    [Authored]
    HostedVideoPlayer _hostedPlayer = null!;

    VideoPlayer? _videoPlayer;
    Routine? _show;
    string _video = "";

    RawImage Image => Object.Require<RawImage>();
    bool IsVideoPackaged => _video.Contains(".mp4", StringComparison.Ordinal);

    internal static SceneObject Template(UiRect rect)
    {
        var viewer = new ShopImageViewer();
        return new SceneObject("PreviewImage")
        {
            rect,
            new RawImage { Color = Color.Hex("#D3DAF2") },
            viewer,
            ShopLoadingIcon.Template().Bind(out viewer._loadingIcon),
            HostedVideoPlayer.Template().Bind(out viewer._hostedPlayer),
            ShopParts.Frame(),
        };
    }

    /// <param name="folder">The full path of the pictures' folder.</param>
    /// <param name="images">File names. One that can't be loaded is skipped; without any the video doesn't play.</param>
    /// <param name="video">The path of a shipped ".mp4" file, the number of a hosted video, or "".</param>
    public void SetupImages(string folder, List<string> images, string video)
    {
        _video = video;
        _loadingIcon.StartLoadAnim();
        if (video != "" && !IsVideoPackaged)
        {
            World.Log.Info("Video to load is: " + video);
            _hostedPlayer.VideoId = video;
            _hostedPlayer.Started.Add(LoadHostedVideo);
        }
        _show = Run(Show(folder, images));
    }

    IEnumerator<Wait> Show(string folder, List<string> images)
    {
        foreach (var name in images)
            yield return Run(ShopParts.LoadPicture(folder, name, AddPicture));
        if (_textures.Count < (_video == "" ? 2 : 1))
            yield break;
        for (var index = 1; ; index++)
        {
            yield return Wait.Seconds(ImageSwitchTime);
            if (index == _textures.Count && _video != "" && PlayVideo())
                yield break;
            Image.ShowCropped(_textures[index % _textures.Count]);
        }
    }

    void AddPicture(Texture picture)
    {
        _textures.Add(picture);
        if (_textures.Count > 1)
            return;
        Image.ShowCropped(picture);
        _loadingIcon.StopLoadAnim(0.5f);
    }

    void LoadHostedVideo()
    {
        if (int.TryParse(_video, GameCulture.Culture, out var id))
            _hostedPlayer.LoadVideo(id);
        else
            World.Log.Warning($"\"{_video}\" is not the number of a hosted video.");
    }

    /// <summary>Starts the video. Returns false if it is a packaged one that can't be opened.</summary>
    bool PlayVideo()
    {
        World.Log.Info("Trying to play video " + _video);
        if (!IsVideoPackaged)
        {
            _hostedPlayer.Play();
            return true;
        }
        _videoPlayer = Object.Add<VideoPlayer>();
        _videoPlayer.Loop = true;
        _videoPlayer.Open(Path.Join(World.Files.ShippedFolder, _video));
        if (_videoPlayer.FrameCount == 0)
            return false;
        _videoPlayer.Play();
        Image.ShowCropped(_videoPlayer.Texture!);
        return true;
    }

    public void Stop()
    {
        _show?.Stop();
        _videoPlayer?.Stop();
        if (_hostedPlayer.VideoId == "")
            return;
        _hostedPlayer.Started.Remove(LoadHostedVideo);
        _hostedPlayer.Pause();
    }

    protected override void OnDestroyed() => _textures.ForEach(static texture => texture.Release());
}
