namespace Zorvane;

public enum PromotionalToolPlatform
{
    iOS = 0,
    Google = 1,
    Amazon = 2,
}

/// <summary>Opens the page of more games for the screens, and keeps the page's links behind a gate.</summary>
public sealed class CrossPromotionalToolManager : Component
{
    const string LOCAL_PATH_TO_ICON = "Brisco/CrossPromotionalTool/";
    const string ICON_NAME = "icon.png";
    const string PATH_TO_WEBVIEW = "html/index.html";

    /// <summary>The address of the site. Empty as shipped, so the packaged page shows and nothing is requested.</summary>
    public string BaseServerURL = "";

    /// <summary>If not empty, the page is sent this instead of the game's own identifier.</summary>
    public string OverrideBundleID = "";

    string _parentsGateBodyText = "";
    PromotionalToolPlatform _platform;

    /// <summary>The link that waits behind the gate, or "".</summary>
    string _cachedExternalURL = "";

    CrossPromotionalParentsGate? _parentsGate;

    sealed class Live
    {
        public CrossPromotionalToolManager? Manager;
    }

    /// <summary>The newest manager, made on first use; null once that has been destroyed.</summary>
    public static CrossPromotionalToolManager? Instance
    {
        get
        {
            var live = World.Current.Singleton<Live>();
            if (live.Manager is null)
                World.Current.Create(nameof(CrossPromotionalToolManager)).Add<CrossPromotionalToolManager>();
            return live.Manager.OrNull();
        }
    }

    public Signal ParentsGateCompleted { get; } = new();

    /// <summary>Raised when the gate is failed or dismissed.</summary>
    public Signal ParentsGateFailed { get; } = new();

    /// <summary>Raised when the page is asked for, before it shows.</summary>
    public Signal PromoToolOpened { get; } = new();

    public Signal PromoToolClosed { get; } = new();

    public string MoreAppsText { get; private set; } = "";

    public bool IsGateShowing => _parentsGate.Exists();

    protected override void OnCreated()
    {
        World.Singleton<Live>().Manager = this;
        Object.KeepAcrossScenes();
    }

    public void Setup(PromotionalToolPlatform platform, string moreAppsText, string parentsGateBodyText) =>
        (_platform, MoreAppsText, _parentsGateBodyText) = (platform, moreAppsText, parentsGateBodyText);

    /// <summary>Sets the tool up with this build's store and the texts of the current language.</summary>
    public void Setup() =>
        Setup(
            TW_Globals.PLATFORM_ID switch
            {
                TW_BuildPlatforms.Amazon => PromotionalToolPlatform.Amazon,
                TW_BuildPlatforms.GooglePlay => PromotionalToolPlatform.Google,
                _ => PromotionalToolPlatform.iOS,
            },
            Services.CMS.GetText(Strings.more_apps),
            Services.CMS.GetText(Strings.parents_gate_body)
        );

    /// <summary>
    /// Hands over a new texture of the icon in the data folder, which starts as a copy of the packaged one, or of that one
    /// if there is no usable copy. Without an icon it doesn't call back.
    /// </summary>
    public void GetPromotedIcon(Action<Texture> callback)
    {
        const string Icon = LOCAL_PATH_TO_ICON + ICON_NAME;
        if (!World.Files.Has(Icon))
            CopyToDataFolder(Icon);
        if ((ReadIcon(World.Files.DataFolder) ?? ReadIcon(World.Files.ShippedFolder)) is { } icon)
            callback(icon);

        static Texture? ReadIcon(string folder)
        {
            using var file = new WebRequest(Path.Combine(folder, Icon));
            return file.DecodeTexture();
        }
    }

    /// <summary>Copies a shipped file to the same path in the data folder. A failure is logged and returns false.</summary>
    internal static bool CopyToDataFolder(string path)
    {
        var world = World.Current;
        try
        {
            var source = Path.Combine(world.Files.ShippedFolder, path);
            world.Files.Write(path, world.Files.Read(source) ?? throw new IOException($"{source} is missing."));
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            world.Log.Warning(failure.Message);
            return false;
        }
    }

    /// <param name="opened">Called when the page is up; twice if the page also reports that itself.</param>
    public void OpenWebview(Action? opened)
    {
        PromoToolOpened.Raise();
        CrossPromotionalWebViewManager.Open(GetWebviewURL(), _platform, opened, PromoToolClosed.Raise);
    }

    public string GetWebviewURL() => BaseServerURL == "" ? "" : $"{BaseServerURL.TrimEnd('/')}/{PATH_TO_WEBVIEW}";

    public string GetMyBundleID(bool allowOverride) =>
        allowOverride && OverrideBundleID != "" ? OverrideBundleID : TW_Globals.BUNDLE_ID;

    public string GetMyLocale() => World.Device.Locale is "" ? "en_US" : World.Device.Locale;

    /// <summary>A routine that requests the page, and calls back with whether it is online and whether it is empty.</summary>
    public IEnumerator<Wait> CheckIfOffline(Action<bool, bool> callback)
    {
        using var request = new WebRequest(GetWebviewURL());
        yield return request.Done;
        var isEmpty = request is { Error: null, Bytes: [] };
        callback(isEmpty || request is { Error: null, Status: >= 200 and <= 399 }, isEmpty);
    }

    public bool Showing() => CrossPromotionalWebViewManager.Showing;

    /// <summary>Shows the gate, and opens the address if an adult passes it.</summary>
    public void OpenExternalLink(string address)
    {
        _cachedExternalURL = address;
        ShowParentsGate();
    }

    public void ShowParentsGate()
    {
        if (IsGateShowing)
            return;
        var gate = World.Templates.Find("resources", "CrossPromotionalTool/ParentsGate")!.Copy();
        _parentsGate = gate.Require<CrossPromotionalParentsGate>();
        _parentsGate.BodyText = _parentsGateBodyText;
    }

    /// <summary>Closes the gate, forgets its link and brings the page back.</summary>
    public void CloseParentsGate(bool failed)
    {
        _parentsGate.OrNull()?.Close();
        (_parentsGate, _cachedExternalURL) = (null, "");
        if (failed)
            ParentsGateFailed.Raise();
        CrossPromotionalWebViewManager.ParentsGateCompleted();
    }

    public void CompletedParentsGate()
    {
        var link = _cachedExternalURL;
        CloseParentsGate(failed: false);
        ParentsGateCompleted.Raise();
        if (link != "")
            Browser.OpenLink(link);
    }
}
