namespace Zorvane;

/// <summary>The services of this game, beside those that any game has.</summary>
public sealed class GameService : Services
{
    /// <summary>Seconds that the start waits for the publisher's layer, which may find nobody to talk to.</summary>
    const double MonetisationPatience = 5;

    public static GameData Data
    {
        get => Get<GameData>();
        private set => Set(value);
    }

    public static GameResources Resources
    {
        get => Get<GameResources>();
        private set => Set(value);
    }

    public static DownloadManager DownloadManager
    {
        get => Get<DownloadManager>();
        private set => Set(value);
    }

    public static FileManager FileManager
    {
        get => Get<FileManager>();
        private set => Set(value);
    }

    public static DifficultyManager DifficultyManager
    {
        get => Get<DifficultyManager>();
        private set => Set(value);
    }

    protected override void PostServiceSetup()
    {
        base.PostServiceSetup();
        Data = CreateGenericService<GameData>();
        Resources = CreateGenericService<GameResources>();
        DifficultyManager = CreateGenericService<DifficultyManager>();
        World.Log.Info("Setup File manager");
        FileManager = CreateGenericService<FileManager>();
        World.Log.Info("Load save data from file manager");
        FileManager.LoadSaveData();
        World.Log.Info("Setup Download Manager");
        DownloadManager = CreateGenericService<DownloadManager>();
    }

    /// <summary>
    /// Makes sure that the publisher's layer is there, where this store has one, and calls back when it is ready or has had
    /// its time.
    /// </summary>
    public static void LoadMonetisation(Action callback)
    {
        if (monetisationManager is not null)
        {
            callback();
            return;
        }
        switch (BuildSettings.platform)
        {
            case TW_BuildPlatforms.iOS or TW_BuildPlatforms.Amazon:
                callback();
                break;
            case TW_BuildPlatforms.GooglePlay:
                var made = World.Current.Templates.Find("resources", nameof(MonetisationManager))!.Copy();
                made.Keep();
                var layer = made.Get<MonetisationManager>()!;
                monetisationManager = layer;
                var hasAnswered = false;
                layer.CallLater(CallBack, MonetisationPatience);
                layer.Init("google", CallBack);
                layer.OnEnabledAds.Add(EnableShop);
                layer.OnDisabledAds.Add(DisableShop);
                break;

                void CallBack()
                {
                    if (hasAnswered)
                        return;
                    hasAnswered = true;
                    callback();
                }
        }
    }

    static void EnableShop() => Data.ZVData.DisabledShop = false;

    static void DisableShop() => Data.ZVData.DisabledShop = true;
}
