namespace Tarnwick.IAPs;

/// <summary>The service that holds the shop's catalogue. It loads it at start-up, and again when the shop opens.</summary>
public sealed class VelmoIAPManager : AbstractService
{
    public const string DataFolder = "Store/storedata";
    public const string ContentFolder = "Store/storecontent";
    const string FallbackLanguage = "en_GB";

    /// <summary>How long a loaded catalogue counts as current.</summary>
    static readonly TimeSpan _reusePeriod = TimeSpan.FromMinutes(2);

    VelmoIAPDataLoader _loader = null!;
    DateTimeOffset _loadedAt;
    bool _isLoading;

    public Signal StoreSetupComplete { get; } = new();
    public Signal StoreSetupFailed { get; } = new();

    /// <summary>The catalogue; null while it loads, and after a failure.</summary>
    public VelmoIAPData? iapData { get; private set; }
    public VelmoIAPCopyList? copy => _loader.copyData;

    string DataPath => Path.Combine(World.Files.ShippedFolder, DataFolder, FolderOf(TW_Globals.PLATFORM_ID));
    string ContentPath => Path.Combine(World.Files.ShippedFolder, ContentFolder);

    /// <summary>Returns the subfolder of <see cref="DataFolder"/> that holds a store's catalogue.</summary>
    public static string FolderOf(TW_BuildPlatforms platform) =>
        platform switch
        {
            TW_BuildPlatforms.iOS => "apple",
            TW_BuildPlatforms.GooglePlay => "google",
            TW_BuildPlatforms.Amazon => "amazon",
            _ => "",
        };

    public override void Setup()
    {
        _loader = Object.GetOrAdd<VelmoIAPDataLoader>();
        _loader.DataLoaded.Add(HandleLoaded);
        _loader.DataFailedToLoad.Add(HandleFailed);
        _loader.SetupFallbacks(DataPath, Path.Combine(ContentPath, FallbackLanguage));
        LoadStoreData();
    }

    /// <summary>
    /// Raises <see cref="StoreSetupComplete"/> at once if the catalogue is current. Otherwise loads it, or joins the
    /// running load, and raises one of the two events later.
    /// </summary>
    public void LoadStoreData()
    {
        if (iapData is not null && (World.Device.Now() - _loadedAt).Duration() < _reusePeriod)
            StoreSetupComplete.Raise();
        else if (!_isLoading)
        {
            (iapData, _isLoading) = (null, true);
            // The game's language rather than the device's, so that the shop reads like the screens around it.
            _loader.GetIAPData(DataPath, ContentPath, Services.CMS.GetCurrentLanguage());
        }
    }

    public List<VelmoIAP> GetInStoreIAPs() => iapData?.GetInStoreIAPs() ?? [];

    void HandleLoaded()
    {
        (iapData, _loadedAt, _isLoading) = (_loader.iapData, World.Device.Now(), false);
        StoreSetupComplete.Raise();
    }

    void HandleFailed()
    {
        _isLoading = false;
        StoreSetupFailed.Raise();
    }
}
