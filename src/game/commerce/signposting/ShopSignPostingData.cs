namespace Tarnwick;

// Field names are the keys in the files.

/// <summary>The banners and popups in one language.</summary>
public sealed class ShopSignPostingData
{
    public int daysBeforeNextVersionCheck;
    public int secondsBetweenBannerChange;
    public bool bannerEnabled;

    /// <summary>In the order of rotation.</summary>
    public List<ShopBannerData> bannerData = [];

    /// <summary>In order of priority.</summary>
    public List<ShopInAppPopupData> popupData = [];
}

/// <summary>One picture of the title's banner.</summary>
[Serializable]
public sealed record ShopBannerData
{
    public string strapLineText = "";

    /// <summary>A name in the folder "images"; in the banner queue, a full path.</summary>
    public string imagePath = "";
    public string storeId = "";
    public List<string> hideIfPurchasedPacks = [];
}

/// <summary>A dated popup of the hub.</summary>
[Serializable]
public sealed record ShopInAppPopupData
{
    public string startDate = "";
    public string endDate = "";

    /// <summary>0 or less shows the popup only once.</summary>
    public int daysBeforeRepeating;

    /// <summary>-1 for no limit.</summary>
    public int totalAmountOfViewsPerMonth;
    public string titleText = "";
    public string bodyText = "";
    public string okText = "";

    /// <summary>A name in the folder "images"; in the popup queue, a full path.</summary>
    public string imagePath = "";
    public string storeId = "";
    public List<string> hideIfPurchasedPacks = [];

    /// <summary>Set in the popup queue. A value in the file is ignored.</summary>
    public int popupID;
}

public sealed class ShopSignPostingVersion
{
    public int dataVersion = -1;
}

/// <summary>What this device has shown.</summary>
public sealed class ShopSignPostingSavedData
{
    public List<ShopSignPostingPopupsViewed> popupsViewed = [];

    /// <summary>The number of starts, counted up to 2.</summary>
    public int appOpenCount;

    /// <summary>The language of the last data set that came from the server.</summary>
    public string localeUsed = ShopSignPostingManager.FALLBACK_LANGUAGE;

    /// <summary>The device language for which the active data file was chosen.</summary>
    public string languageLastUsed = ShopSignPostingManager.FALLBACK_LANGUAGE;
}

[Serializable]
public sealed class ShopSignPostingPopupsViewed
{
    public int popupID;
    public string dateOfLastView = "";

    /// <summary>The showings since <see cref="dateOfLastReset"/>.</summary>
    public int amountOfTimesViewed;
    public string dateOfLastReset = "";
}
