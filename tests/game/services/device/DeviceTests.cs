/*
 * Checks how the game talks to the device through NativeUtils: calls to a plugin, permission
 * requests, popups, saved files and web addresses. A test puts a recording or desktop plugin into
 * the service, or keeps the one that is there, makes calls and lets a frame or more pass where
 * calls are queued. Plugin calls and callbacks can go into the same list, so their relative order
 * can be compared as one string.
 */
namespace Zorvane.Tests;

public sealed class DeviceTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    static NativeUtils Device => Services.NativeUtils;

    /// <summary>
    /// Clearing the list lets one test check several phases; nothing recorded gives an empty
    /// string.
    /// </summary>
    string TakeCalls()
    {
        var calls = string.Join(" ", _calls);
        _calls.Clear();
        return calls;
    }

    /// <summary>A plugin that records every call and denies every permission.</summary>
    sealed class Recorder(List<string> asked) : IDevicePlugin
    {
        public object? Call(string className, string methodName, params object[] arguments)
        {
            asked.Add($"{className}.{methodName}({string.Join(", ", arguments)})");
            return methodName.StartsWith("Has", StringComparison.Ordinal) ? false : null;
        }

        public bool RequestPermission(string permission)
        {
            asked.Add(permission);
            return false;
        }
    }

    [Fact]
    public void The_device_is_called_by_name_in_the_order_of_the_calls()
    {
        Device.Plugin = new Recorder(_calls);
        Device.ShowLoadingSpinner();
        Device.SavePDF("/here", "book.pdf", null, null);
        // The two calls wait until the next frame and then run in the order in which they were
        // made.
        Assert.Empty(_calls);
        _game.Frames(1);
        Assert.Equal(
            [
                "com.tarnwick.nativeplugin.NativeUtils.ShowLoadingSpinner()",
                "com.tarnwick.nativeplugin.NativeUtils.CopyFileToDownloadsFolder(/here/book.pdf, book.pdf, NativeUtils, PDFSaved)",
            ],
            _calls
        );
        _calls.Clear();
        Device.HasCameraAccess(() => _calls.Add("yes"), () => _calls.Add("no"));
        // These two answer at once, without a frame. The refusal has no callback in the second
        // call, so it leaves just the permission name in the list.
        Device.HasCameraRollAccessAndRequest(() => _calls.Add("yes"), null);
        Assert.Equal(
            "com.tarnwick.nativeplugin.NativeUtils.HasCameraAccess() no android.permission.WRITE_EXTERNAL_STORAGE",
            TakeCalls()
        );
        Assert.Throws<ArgumentNullException>(() => Device.HasCameraAccess(null!, null));
    }

    [Fact]
    public void An_unknown_native_method_logs_a_warning()
    {
        Assert.Equal(
            (0, false),
            (TW_AndroidNative.CallStaticInt("No", "Such"), TW_AndroidNative.CallStaticBool("No", "Such"))
        );
        // The calls with a result return at once and fall back to 0 and false, while this one may
        // wait for the next frame. Each of the three must log its own warning.
        TW_AndroidNative.CallStatic("No", "Such");
        _game.Frames(1);
        Assert.Equal(3, _game.Log.Count(line => line.Contains("No.Such")));
    }

    [Fact]
    public void Answers_go_to_the_latest_callbacks()
    {
        Device.Plugin = new Recorder([]);
        Device.ShowNativePopup("a", "b", "c", () => _calls.Add("first"), () => _calls.Add("first fails"));
        Device.ShowNativePopup("a", "b", () => _calls.Add("second"));
        // In this order "true" and "0" run the confirming callback, "false" and "1" the refusing
        // one, and the last two answers run nothing. The second popup gives no refusing callback,
        // so that of the first stays in force.
        foreach (var answer in new[] { "true", "0", "false", "1", "", "maybe" })
            Device.HandlePopupCallback(answer);
        Assert.Equal("second second first fails first fails", TakeCalls());
    }

    [Fact]
    public void Saving_a_file_never_overwrites_an_existing_one()
    {
        // The default paths must be valid even if the folders don't exist yet.
        var usual = new DesktopPlugin();
        Assert.All([usual.Downloads, usual.Pictures, usual.Videos], folder => Assert.True(Path.IsPathRooted(folder)));

        var mine = Path.Combine(_game.Data, "mine");
        Device.Plugin = new DesktopPlugin { Downloads = mine };
        File.WriteAllText(Path.Combine(_game.Data, "book.pdf"), "new");
        Directory.CreateDirectory(mine);
        File.WriteAllText(Path.Combine(mine, "book.pdf"), "old");
        // The first file exists in both folders and is saved under a new name with "(2)"; the
        // second has no source and so fails.
        foreach (var file in new[] { "book.pdf", "none.pdf" })
            Device.SavePDF(_game.Data, file, () => _calls.Add("saved"), () => _calls.Add("failed"));
        // There is one pair of callbacks, and both answers come to it.
        _game.Frames(1);
        Assert.Equal("saved failed", TakeCalls());
        Assert.Equal(
            ("old", "new"),
            (File.ReadAllText(Path.Combine(mine, "book.pdf")), File.ReadAllText(Path.Combine(mine, "book (2).pdf")))
        );
    }

    /// <summary>
    /// The tap at 92 hits the button that confirms and the one at -92 the other, while 0 falls
    /// between them and leaves the popup open. With a single button, 0 hits it.
    /// </summary>
    [Theory]
    [InlineData(true, 92, "yes")]
    [InlineData(true, -92, "no")]
    [InlineData(true, 0, "")]
    [InlineData(false, 0, "yes")]
    public void On_a_desktop_a_native_dialog_is_shown_as_a_popup(bool isQuestion, float x, string expected)
    {
        _game.AddCamera();
        void Yes() => _calls.Add("yes");
        if (isQuestion)
            Device.ShowNativePopup(
                Strings.pre_notification_body,
                Strings.ok,
                Strings.cancel,
                Yes,
                () => _calls.Add("no")
            );
        else
            Device.ShowNativePopup(Strings.offline_error, Strings.ok, Yes);
        _game.Seconds(0.7);
        _game.Tap(x, -78);
        _game.Seconds(0.5);
        Assert.Equal(expected, TakeCalls());
        Assert.Equal(expected == "", _game.World.Find<DevicePopup>().Exists());
    }

    /// <summary>
    /// Closing a dialog without a choice counts as refusal if there is a second button, and as
    /// consent if there is just one. The list must hold exactly one answer.
    /// </summary>
    [Theory]
    [InlineData("back key", "No", false)]
    [InlineData("back key", null, true)]
    [InlineData("scene change", "No", false)]
    public void A_dialog_that_is_closed_without_a_choice_still_answers_once(string closedBy, string? no, bool expected)
    {
        _game.AddCamera();
        var answers = new List<bool>();
        Services.View.RequestOverlay<DevicePopup>().Ask("", "Message", "Yes", no, answers.Add);
        _game.Seconds(0.7);
        if (closedBy == "back key")
            _game.World.Input.Press(Key.Escape);
        else
            Services.View.RequestOverlayForceCloseAll([]);
        _game.Seconds(0.5);
        Assert.Equal([expected], answers);
    }

    [Theory]
    [InlineData("https://example.org/page", true)]
    [InlineData(Browser.PrivacyPage, true)]
    [InlineData("file:///etc/hosts", false)]
    [InlineData("../other.html", false)]
    [InlineData("", false)]
    public void The_browser_opens_only_web_addresses_and_the_privacy_page(string address, bool opens)
    {
        var opened = new List<Uri>();
        _game.World.BrowserRequested.Add(opened.Add);
        Browser.Open(address);
        // An accepted address may be completed to a full one, so its end is compared. A refused
        // one must open nothing and log an error.
        if (opens)
            Assert.EndsWith(address, Assert.Single(opened).AbsoluteUri);
        else
            Assert.Equal((0, true), (opened.Count, _game.TakeError().Contains("not opened")));
    }
}
