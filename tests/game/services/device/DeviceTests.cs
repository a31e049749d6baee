namespace Zorvane.Tests;

public sealed class DeviceTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly List<string> _told = [];

    public void Dispose() => _game.Dispose();

    static NativeUtils Device => Services.NativeUtils;

    string TakeTold()
    {
        var told = string.Join(" ", _told);
        _told.Clear();
        return told;
    }

    /// <summary>Writes down what it is asked, and says no.</summary>
    sealed class Recorder(List<string> asked) : IDevicePlugin
    {
        public object? Call(string className, string methodName, params object[] arguments)
        {
            asked.Add($"{className}.{methodName}({string.Join(", ", arguments)})");
            return methodName.StartsWith("Has") ? false : null;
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
        Device.Plugin = new Recorder(_told);
        Device.ShowLoadingSpinner();
        Device.SavePDF("/here", "book.pdf", null, null);
        Assert.Empty(_told);
        _game.Frames(1);
        Assert.Equal(
            [
                "com.tarnwick.nativeplugin.NativeUtils.ShowLoadingSpinner()",
                "com.tarnwick.nativeplugin.NativeUtils.CopyFileToDownloadsFolder(/here/book.pdf, book.pdf, NativeUtils, PDFSaved)",
            ],
            _told
        );
        _told.Clear();
        Device.HasCameraAccess(() => _told.Add("yes"), () => _told.Add("no"));
        Device.HasCameraRollAccessAndRequest(() => _told.Add("yes"), null);
        Assert.Equal(
            "com.tarnwick.nativeplugin.NativeUtils.HasCameraAccess() no android.permission.WRITE_EXTERNAL_STORAGE",
            TakeTold()
        );
        Assert.Throws<ArgumentNullException>(() => Device.HasCameraAccess(null!, null));
    }

    [Fact]
    public void What_the_device_does_not_know_costs_a_line_in_the_log()
    {
        Assert.Equal(
            (0, false),
            (TW_AndroidNative.CallStaticInt("No", "Such"), TW_AndroidNative.CallStaticBool("No", "Such"))
        );
        TW_AndroidNative.CallStatic("No", "Such");
        _game.Frames(1);
        Assert.Equal(3, _game.Log.Count(line => line.Contains("No.Such")));
    }

    [Fact]
    public void Answers_go_to_whoever_asked_last()
    {
        Device.Plugin = new Recorder([]);
        Device.ShowNativePopup("a", "b", "c", () => _told.Add("first"), () => _told.Add("first fails"));
        Device.ShowNativePopup("a", "b", () => _told.Add("second"));
        foreach (var answer in new[] { "true", "0", "false", "1", "", "maybe" })
            Device.HandlePopupCallback(answer);
        Assert.Equal("second second first fails first fails", TakeTold());
    }

    [Fact]
    public void A_file_is_kept_for_the_player_beside_those_that_are_there()
    {
        // Also on a computer where nobody has kept a picture yet.
        var usual = new DesktopPlugin();
        Assert.All([usual.Downloads, usual.Pictures, usual.Videos], folder => Assert.True(Path.IsPathRooted(folder)));

        var mine = Path.Combine(_game.Data, "mine");
        Device.Plugin = new DesktopPlugin { Downloads = mine };
        File.WriteAllText(Path.Combine(_game.Data, "book.pdf"), "new");
        Directory.CreateDirectory(mine);
        File.WriteAllText(Path.Combine(mine, "book.pdf"), "old");
        foreach (var file in new[] { "book.pdf", "none.pdf" })
            Device.SavePDF(_game.Data, file, () => _told.Add("saved"), () => _told.Add("failed"));
        // There is one pair of callbacks, and both answers come to it.
        _game.Frames(1);
        Assert.Equal("saved failed", TakeTold());
        Assert.Equal(
            ("old", "new"),
            (File.ReadAllText(Path.Combine(mine, "book.pdf")), File.ReadAllText(Path.Combine(mine, "book (2).pdf")))
        );
    }

    [Theory]
    [InlineData(true, 92, "yes")]
    [InlineData(true, -92, "no")]
    [InlineData(true, 0, "")]
    [InlineData(false, 0, "yes")]
    public void A_popup_of_the_games_own_asks_the_player(bool isQuestion, float x, string expected)
    {
        _game.AddCamera();
        void Yes() => _told.Add("yes");
        if (isQuestion)
            Device.ShowNativePopup(
                Strings.pre_notification_body,
                Strings.ok,
                Strings.cancel,
                Yes,
                () => _told.Add("no")
            );
        else
            Device.ShowNativePopup(Strings.offline_error, Strings.ok, Yes);
        _game.Seconds(0.7);
        _game.Tap(x, -78);
        _game.Seconds(0.5);
        Assert.Equal(expected, TakeTold());
        Assert.Equal(expected == "", _game.World.Find<DevicePopup>().Exists());
    }
}
