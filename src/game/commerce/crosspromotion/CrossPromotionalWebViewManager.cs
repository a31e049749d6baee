/*
 * Runs one opening as a chain of callbacks: Open starts the online check, HandleChecked creates
 * the web view and loads an address, and a load signal or a message from the page leads to
 * ShowPage. Links go through ShowExternalLink to the tool's gate, whose closing brings the page
 * back through ParentsGateCompleted. Close, called by the back key, the page or a timeout, slides
 * the page out, and End destroys the object and calls back. The static methods find the running
 * opening in the current world.
 */
namespace Zorvane;

/// <summary>
/// One opening of the page of more games: loads the online or the packaged page, slides it in and out, and answers its
/// messages. It blocks the screen and takes the back key from the request until the page has gone.
/// </summary>
public sealed class CrossPromotionalWebViewManager : Component
{
    const string BACK_PRESSED_MSG = "back-pressed";
    const string PAGE_LOADED_MSG = "page-loaded";
    const string HANDLE_LINK = "handle-link:";

    const string OfflineFolder = "Brisco/CrossPromotionalToolOffline/";
    const double LoadSeconds = 30;
    const double EmptyPageSeconds = 1;
    const float SlideSeconds = 0.3f;

    /// <summary>
    /// The first item is the page to open, so it has to stay first; the others are copied along
    /// with it.
    /// </summary>
    static readonly string[] _offlineItems =
    [
        "index.html",
        "style.css",
        "css/bootstrap.min.css",
        "images/back_arrow.png",
        "images/Brisco_logo.png",
        "images/Brisco_logo-high-res.png",
        "images/no-wifi.png",
    ];

    IWebView? _webView;
    Action? _onClosed;
    Action? _onOpened;
    Routine? _slide;
    bool _loaded;
    bool _isClosing;

    static CrossPromotionalWebViewManager? Current => World.Current.Find<CrossPromotionalWebViewManager>();

    static CrossPromotionalToolManager Tool => CrossPromotionalToolManager.Instance!;

    public static bool Showing => Current?._webView is not null;

    /// <summary>Begins an opening. If one is under way, it only takes the new callbacks.</summary>
    public static void Open(string url, PromotionalToolPlatform platform, Action? onOpened, Action? onClosed)
    {
        var running = Current;
        var manager = running ?? Create();
        (manager._onOpened, manager._onClosed) = (onOpened, onClosed);
        // A second call during an opening starts no new request, so its url and platform are
        // ignored.
        if (running is null)
            manager.Run(Tool.CheckIfOffline((online, empty) => manager.HandleChecked(url, platform, online, empty)));
    }

    static CrossPromotionalWebViewManager Create()
    {
        var manager = new CrossPromotionalWebViewManager();
        // The back key ends the opening even while the gate is up.
        var backKey = new BackKeyCatcher { Order = ViewLayers.Gate + 1 };
        var holder = Widgets.Canvas(nameof(CrossPromotionalWebViewManager), ViewLayers.WebPage);
        World.Current.Add(holder.With(new TouchArea()).With(backKey).With(manager));
        backKey.Pressed.Add(Close);
        return manager;
    }

    void HandleChecked(string url, PromotionalToolPlatform platform, bool isOnline, bool isEmpty)
    {
        CallLater(CloseUnlessLoaded, isEmpty ? EmptyPageSeconds : LoadSeconds);
        // An empty page gets no web view. The opening still lasts one second, then the timer
        // closes it and the closed callback runs as usual.
        if (isEmpty)
            return;
        _webView = PageView.Create(Object);
        _webView.MessageReceived.Add(HandleMessage);
        _webView.Failed.Add(error => World.Log.Warning($"CallOnError[{error}]"));
        _webView.Loaded.Add(HandleLoaded);
        _webView.SetMargins(0, 0, 0, 0);
        _webView.ClearCookies();
        var address = (isOnline ? OnlineAddress(url, platform) : PrepareOfflinePage()).Replace(
            " ",
            "%20",
            StringComparison.Ordinal
        );
        World.Log.Info((isOnline ? "Loading with url: " : "opening URL:") + address);
        _webView.LoadURL(address);
    }

    static string OnlineAddress(string url, PromotionalToolPlatform platform) =>
        $"{url}?bundle={Tool.GetMyBundleID(allowOverride: true)}&locale={Tool.GetMyLocale()}&platform={platform.ToString().ToLowerInvariant()}";

    string PrepareOfflinePage()
    {
        // One failed copy sends the whole page to the shipped folder, so that its files are not
        // taken from two places.
        var isCopied = Array.TrueForAll(
            _offlineItems,
            static item => CrossPromotionalToolManager.CopyToDataFolder(OfflineFolder + item)
        );
        var folder = isCopied ? World.Files.DataFolder : World.Files.ShippedFolder;
        return $"file://{folder}/{OfflineFolder}{_offlineItems[0]}";
    }

    void CloseUnlessLoaded()
    {
        if (!_loaded)
            Close();
    }

    void HandleLoaded(string address)
    {
        World.Log.Info($"CallOnLoaded[{address}]");
        ShowPage();
        _webView?.EvaluateJS("load()");
    }

    void HandleMessage(string message)
    {
        World.Log.Info($"CallFromJS[{message}]");
        if (message.Contains(HANDLE_LINK, StringComparison.Ordinal))
            ShowExternalLink(message.Replace(HANDLE_LINK, "", StringComparison.Ordinal));
        else if (message == BACK_PRESSED_MSG)
            Close();
        else if (message == PAGE_LOADED_MSG)
            ShowPage();
    }

    void ShowPage()
    {
        _loaded = true;
        // While the gate is up the page stays out; ParentsGateCompleted slides it in later.
        if (!Tool.IsGateShowing)
            Slide(isComingIn: true);
        _onOpened?.Invoke();
    }

    /// <summary>Slides the page out and puts its link behind the gate. A link that can't be opened is only logged.</summary>
    public static void ShowExternalLink(string link)
    {
        // The page must not swap the link while an adult is answering.
        if (Tool.IsGateShowing)
            return;
        if (!Browser.LinkSchemes.Any(scheme => link.Contains(scheme + "://", StringComparison.Ordinal)))
            link = "http://" + link;
        // Unescaping comes before the check, so the text that is checked is the text that opens
        // later.
        link = Uri.UnescapeDataString(link);
        if (!Browser.IsLink(link))
        {
            World.Current.Log.Warning($"The page's link \"{link}\" is not opened: it leads to no site or store.");
            return;
        }
        Current?.Slide(isComingIn: false);
        Tool.OpenExternalLink(link);
    }

    /// <summary>Called when the gate has closed, passed or not.</summary>
    public static void ParentsGateCompleted() => Current?.Slide(isComingIn: true);

    public static void Close()
    {
        if (Current is not { _isClosing: false } manager)
            return;
        // The flag is set after this call, because Slide refuses to start once it is set. From
        // then on no other slide can replace this one and lose its call to End.
        manager.Slide(isComingIn: false, manager.End);
        manager._isClosing = true;
    }

    void End()
    {
        // The object goes before the callback, so a listener that opens the page again starts a
        // new opening.
        Object.Destroy(immediately: true);
        _onClosed?.Invoke();
    }

    void Slide(bool isComingIn, Action? done = null)
    {
        if (_isClosing)
            return;
        _slide?.Stop();
        // Without a web view there is nothing to move, for example when back is pressed during the
        // online check, so the callback runs at once.
        if (_webView is null)
            done?.Invoke();
        else
            _slide = Run(Slide(_webView, isComingIn, done));
    }

    IEnumerator<Wait> Slide(IWebView view, bool isComingIn, Action? done)
    {
        if (isComingIn)
            view.SetVisibility(true);
        for (var left = SlideSeconds; left > 0; left -= World.Time.FrameTime)
        {
            // The part falls from 1 to 0. With 0.075 of 0.3 seconds left it is 0.25, and eased is
            // 0.156: on a screen 1000 pixels high, a page coming in sits 156 pixels down, and one
            // going out 844.
            var part = left / SlideSeconds;
            var eased = part * part * (3 - 2 * part);
            Lower(isComingIn ? eased : 1 - eased);
            yield return Wait.Frame;
        }
        // The loop ends without drawing the final position, so it is set here.
        Lower(isComingIn ? 0 : 1);
        view.SetVisibility(isComingIn);
        done?.Invoke();

        void Lower(float screenHeights)
        {
            var top = (int)MathF.Round(screenHeights * World.Display.Pixels.Y);
            // The negative bottom margin keeps the page's height, so it moves instead of
            // shrinking.
            view.SetMargins(0, top, 0, -top);
        }
    }
}
