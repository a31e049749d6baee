namespace Tarnwick;

/// <summary>
/// The service that decides which banners and popups lead to the shop. It builds a queue of each once per start. On
/// GooglePlay it only loads its files, and on Amazon it does nothing.
/// </summary>
public sealed partial class ShopSignPostingManager : AbstractService
{
    const int MAX_APP_OPENS_BEFORE_SHOWING_POPUPS = 2;

    ShopSignPostingData? _data;
    ShopSignPostingVersion? _version;
    ShopSignPostingSavedData? _popupsViewed;

    public bool ENABLE_SIGNPOSTING { get; private set; } = true;

    /// <summary>Raised when the banner queue has been built.</summary>
    public Signal OnBannerDataUpdated { get; } = new();

    public List<ShopBannerData> BannerData { get; private set; } = [];

    /// <summary>The popups that may still be shown in this run; null until the queue has been built.</summary>
    public List<ShopInAppPopupData>? PopupData { get; private set; }

    public bool BannerEnabled => _data is { bannerEnabled: true };
    public int DelayBetweenBannerChanges => _data?.secondsBetweenBannerChange ?? 0;

    static bool IsAmazon => TW_Globals.PLATFORM_ID == TW_BuildPlatforms.Amazon;

    /// <summary>The current UTC date, as this service stores dates.</summary>
    string Today => GetCurrentTime().ToString("d", GameCulture.Culture);

    DateTime GetCurrentTime() => World.Device.Now().UtcDateTime;

    /// <summary>Returns the midnight of a stored date; the year 1 if it is unreadable.</summary>
    static DateTime StoredDate(string text) =>
        DateTime.TryParse(text, GameCulture.Culture, out var date) ? date : default;

    /// <summary>Returns the whole days until a date of the data set, or null if it is unreadable.</summary>
    int? DaysUntil(string date) => (GameCulture.ParseDate(date) - GetCurrentTime())?.Days;

    public override void Setup() => ENABLE_SIGNPOSTING = TW_Globals.PLATFORM_ID != TW_BuildPlatforms.GooglePlay;

    protected override void OnStarted()
    {
        if (IsAmazon)
            return;
        _prevCheckTime = GetCurrentTime();
        World.PauseChanged.Add(HandlePauseChanged);
        BeginCopyingOverLocalFiles(() => LoadShopSignPostingDataFromDisk(CheckIfCanDownloadNewData));
    }

    /// <summary>The end of start-up: counts the start, builds the queues and looks for a newer data set.</summary>
    void CheckIfCanDownloadNewData()
    {
        if (!ENABLE_SIGNPOSTING || _popupsViewed is null)
            return;
        if (_data is not null)
        {
            IncrementAppOpens();
            ResetPopupViewCountOnMonthChange(_popupsViewed);
            CreateLocalBannersAndPopupList();
        }
        var hasLanguageChanged = HasLanguageChanged();
        if (hasLanguageChanged)
        {
            _popupsViewed.languageLastUsed = DeviceLanguage;
            SaveSignPostingData();
        }
        if (ENABLE_ONLINE_UPDATE && (hasLanguageChanged || HasEnoughDaysElapsedBeforeCheckingForNewDataFile()))
            Run(CheckOnlineVersionNumbers(_popupsViewed));
    }

    public void IncrementAppOpens()
    {
        if (IsAmazon || _popupsViewed is null)
            return;
        _popupsViewed.appOpenCount =
            Math.Clamp(_popupsViewed.appOpenCount, 0, MAX_APP_OPENS_BEFORE_SHOWING_POPUPS - 1) + 1;
        SaveSignPostingData();
    }

    void ResetPopupViewCountOnMonthChange(ShopSignPostingSavedData saved)
    {
        var now = GetCurrentTime();
        foreach (var views in saved.popupsViewed)
        {
            var reset = StoredDate(views.dateOfLastReset);
            if (reset.Year != now.Year || now.Month > reset.Month)
                (views.amountOfTimesViewed, views.dateOfLastReset) = (0, Today);
        }
        SaveSignPostingData();
    }

    public bool HasOwnedAllPacksInList(List<string> packs) => GameService.FileManager.AreAllPacksInstalled(packs);

    public void CreateLocalBannersAndPopupList()
    {
        if (_data is null)
            return;
        TryFiles(() => Directory.CreateDirectory(PathOf(IMAGE_DIR)));
        CreateRotatingBannerQueue(_data);
        CreatePopupQueue(_data);
    }

    void CreateRotatingBannerQueue(ShopSignPostingData data)
    {
        BannerData = [];
        foreach (var banner in data.bannerData)
            if (HasOwnedAllPacksInList(banner.hideIfPurchasedPacks))
                World.Log.Info("[SIGNPOSTING] Removing store id because its already purchased " + banner.storeId);
            else
                BannerData.Add(banner with { imagePath = PathOfImage(banner.imagePath) });
        OnBannerDataUpdated.Raise();
    }

    void CreatePopupQueue(ShopSignPostingData data) =>
        PopupData = [
            .. data
                .popupData.Where(popup => popup.storeId == "" || !HasOwnedAllPacksInList(popup.hideIfPurchasedPacks))
                .Where(popup => DaysUntil(popup.endDate) >= 0)
                .Select(popup =>
                    popup with
                    {
                        imagePath = popup.imagePath == "" ? "" : PathOfImage(popup.imagePath),
                        popupID = unchecked(Hash(popup.startDate) + Hash(popup.endDate) + Hash(popup.storeId)),
                    }
                )
                .Where(popup => ViewsOf(popup) is not { } views || MayRepeat(popup, views)),
        ];

    ShopSignPostingPopupsViewed? ViewsOf(ShopInAppPopupData popup) =>
        _popupsViewed?.popupsViewed.Find(views => views.popupID == popup.popupID);

    bool MayRepeat(ShopInAppPopupData popup, ShopSignPostingPopupsViewed views) =>
        popup.daysBeforeRepeating > 0
        && (popup.totalAmountOfViewsPerMonth == -1 || views.amountOfTimesViewed < popup.totalAmountOfViewsPerMonth)
        && views.dateOfLastView != ""
        && (GetCurrentTime() - StoredDate(views.dateOfLastView)).Days >= popup.daysBeforeRepeating;

    /// <summary>The hash behind a popup's identity. Players' files store its results, so it must never change.</summary>
    public static int Hash(string text)
    {
        var (even, odd) = (5381, 5381);
        for (var i = 0; i < text.Length && text[i] != 0; i++)
            if (i % 2 == 0)
                even = unchecked(even * 33) ^ text[i];
            else
                odd = unchecked(odd * 33) ^ text[i];
        return unchecked(even + odd * 1566083941);
    }

    /// <summary>Returns the popup that may be shown now, or null. There is none at the very first start.</summary>
    public ShopInAppPopupData? GetNextPopupToShow() =>
        ENABLE_SIGNPOSTING && _popupsViewed is { appOpenCount: >= MAX_APP_OPENS_BEFORE_SHOWING_POPUPS }
            ? PopupData?.Find(popup =>
                DaysUntil(popup.startDate) < 1
                && DaysUntil(popup.endDate) >= 0
                && !HasOwnedAllPacksInList(popup.hideIfPurchasedPacks)
                && File.Exists(popup.imagePath)
            )
            : null;

    /// <summary>Records that a popup has opened, and takes it out of the queue.</summary>
    public void PopupViewed(ShopInAppPopupData popup)
    {
        if (IsAmazon || _popupsViewed is null)
            return;
        PopupData?.Remove(popup);
        if (ViewsOf(popup) is not { } views)
            _popupsViewed.popupsViewed.Add(views = new() { popupID = popup.popupID, dateOfLastReset = Today });
        views.dateOfLastView = Today;
        views.amountOfTimesViewed++;
        SaveSignPostingData();
    }
}
