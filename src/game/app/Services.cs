using Tarnwick.debug.server;

namespace Tarnwick;

/// <summary>
/// The service registry: creates the services in dependency order and exposes them as static properties, which are null
/// before start-up. The services are children of its object, which is kept across scenes.
/// </summary>
public class Services : AbstractStartupObject
{
    sealed class Registry
    {
        public readonly Dictionary<Type, EngineObject?> ByType = [];
    }

    protected static T Get<T>()
        where T : EngineObject => (T)World.Current.Singleton<Registry>().ByType.GetValueOrDefault(typeof(T)).OrNull()!;

    protected static void Set<T>(T service)
        where T : EngineObject => World.Current.Singleton<Registry>().ByType[typeof(T)] = service;

    public static TW_BuildSettings BuildSettings
    {
        get => Get<TW_BuildSettings>();
        private set => Set(value);
    }

    public static SoundManager Sound
    {
        get => Get<SoundManager>();
        private set => Set(value);
    }

    public static AnalyticsTrackingManager Tracking
    {
        get => Get<AnalyticsTrackingManager>();
        private set => Set(value);
    }

    public static ViewManager View
    {
        get => Get<ViewManager>();
        private set => Set(value);
    }

    public static InputManager Input
    {
        get => Get<InputManager>();
        private set => Set(value);
    }

    public static GameState State
    {
        get => Get<GameState>();
        private set => Set(value);
    }

    public static SceneManager Scene
    {
        get => Get<SceneManager>();
        private set => Set(value);
    }

    public static CMS CMS
    {
        get => Get<CMS>();
        private set => Set(value);
    }

    public static GameSave Save
    {
        get => Get<GameSave>();
        private set => Set(value);
    }

    public static NativeUtils NativeUtils
    {
        get => Get<NativeUtils>();
        private set => Set(value);
    }

    public static ShopSignPostingManager SignPostingManager
    {
        get => Get<ShopSignPostingManager>();
        private set => Set(value);
    }

    public static SpriteAtlasService SpriteAtlas
    {
        get => Get<SpriteAtlasService>();
        private set => Set(value);
    }

    /// <summary>Null unless a developer has added the service: start-up doesn't create it.</summary>
    public static ScreenshotManager? ScreenshotManager => World.Current.Find<ScreenshotManager>();

    public static ThermalStateService Thermals
    {
        get => Get<ThermalStateService>();
        private set => Set(value);
    }

    public static DeepLinkService DeepLink
    {
        get => Get<DeepLinkService>();
        private set => Set(value);
    }

    /// <summary>
    /// Adverts and offers; null until <see cref="GameService.LoadMonetisation"/> has created the manager.
    /// </summary>
    public static MonetisationManager? monetisationManager
    {
        get => Get<MonetisationManager>();
        protected set => Set(value!);
    }

    public override void Setup(BaseAppController controller)
    {
        if (World.FindAll<Services>(includeInactive: true).Count > 1)
        {
            Object.Destroy(immediately: true);
            return;
        }
        base.Setup(controller);
        Object.KeepAcrossScenes();

        if (World.Device.Development)
            CreateGenericService<Server>();
        PreServiceSetup();
        BuildSettings = CreateGenericService<TW_BuildSettings>();
        Save = CreateGenericService<GameSave>();
        Sound = CreateGenericService<SoundManager>();
        View = FindService<ViewManager>();
        Input = FindService<InputManager>();
        Scene = CreateGenericService<SceneManager>();
        CMS = CreateGenericService<CMS>();
        State = CreateGenericService<GameState>();
        PostServiceSetup();
        Tracking = CreateGenericService<AnalyticsTrackingManager>();
        SpriteAtlas = CreateGenericService<SpriteAtlasService>();
        Thermals = CreateGenericService<ThermalStateService>();
        DeepLink = FindService<DeepLinkService>();
        SetUp(DeepLink);
        NativeUtils = CreateGenericService<NativeUtils>();
        SignPostingManager = CreateGenericService<ShopSignPostingManager>();
        World.Log.Info("Setup complete!");
        SetupComplete();
    }

    protected virtual void PreServiceSetup() { }

    protected virtual void PostServiceSetup() { }

    protected T CreateGenericService<T>()
        where T : AbstractService, new()
    {
        var service = new T();
        World.Add(new SceneObject(typeof(T).Name) { service });
        service.Object.SetParent(Object);
        // Registered before Setup, because code that Setup calls may look the service up.
        Set(service);
        SetUp(service);
        return service;
    }

    /// <summary>Sets a service up. An exception is logged, and start-up continues with the service as it is.</summary>
    void SetUp(AbstractService service)
    {
        try
        {
            service.Setup();
        }
        catch (Exception failure)
        {
            World.Log.Error($"{service.GetType().Name}.{nameof(service.Setup)}", failure);
        }
    }

    protected T FindService<T>()
        where T : Component
    {
        var found =
            World.Find<T>() ?? throw new InvalidOperationException($"The start-up scene has no {typeof(T).Name}.");
        found.Object.SetParent(Object);
        found.Object.Name = typeof(T).Name;
        return found;
    }
}
