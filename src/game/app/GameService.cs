using Tarnwick.IAPs;

namespace Zorvane;

/// <summary>The service registry, extended with the services that are specific to this game.</summary>
public sealed class GameService : Services
{
    /// <summary>Seconds that start-up waits for the monetisation manager, whose server may be unreachable.</summary>
    const double MonetisationTimeout = 5;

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

    public static VelmoIAPManager IAPManager
    {
        get => Get<VelmoIAPManager>();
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
        IAPManager = CreateGenericService<VelmoIAPManager>();
    }

    /// <summary>
    /// Creates the monetisation manager if this store platform has one, and calls back once: when the manager is ready
    /// or has timed out, or at once on the other platforms.
    /// </summary>
    public static void LoadMonetisation(Action callback)
    {
        if (monetisationManager is not null || BuildSettings.platform != TW_BuildPlatforms.GooglePlay)
        {
            callback();
            return;
        }
        var template = World.Current.Templates.Find("resources", nameof(MonetisationManager))!;
        var manager = monetisationManager = template.Copy().Require<MonetisationManager>();
        var hasCalledBack = false;
        manager.CallLater(CallBack, MonetisationTimeout);
        manager.Init(MonetisationManager.PLATFORM_GOOGLE, CallBack);
        manager.OnEnabledAds.Add(EnableShop);
        manager.OnDisabledAds.Add(DisableShop);

        void CallBack()
        {
            if (hasCalledBack)
                return;
            hasCalledBack = true;
            callback();
        }
    }

    static void EnableShop() => Data.ZVData.DisabledShop = false;

    static void DisableShop() => Data.ZVData.DisabledShop = true;
}
