namespace Zorvane;

/// <summary>The templates of all screens, overlays and popups, each under the name of its class.</summary>
public static class GameViews
{
    /// <summary>The folder in which the view manager looks for them.</summary>
    public const string Folder = "Views/";

    public static void Register(World world)
    {
        Add<CheckingForUpdatesOverlay>(CheckingForUpdatesOverlay.Template);
        Add<DevicePopup>(DevicePopup.Template);
        Add<DifficultyChangePopup>(DifficultyChangePopup.Template);
        Add<DownloadErrorOverlay>(DownloadErrorOverlay.Template);
        Add<DownloadProgressOverlay>(DownloadProgressOverlay.Template);
        Add<GameEngineView>(GameEngineView.Template);
        Add<GameUIOverlay>(GameUIOverlay.Template);
        Add<LevelCompleteOverlay>(LevelCompleteOverlay.Template);
        Add<LevelOrderView>(LevelOrderView.Template);
        Add<PauseOverlay>(PauseOverlay.Template);
        Add<SplashScreenView>(SplashScreenView.Template);
        Add<StageCompleteOverlay>(StageCompleteOverlay.Template);
        Add<StateCompleteTransitionOverlay>(StateCompleteTransitionOverlay.Template);

        void Add<T>(Func<SceneObject> template)
            where T : AbstractView => world.Templates.Add(Folder, typeof(T).Name, template);
    }
}
