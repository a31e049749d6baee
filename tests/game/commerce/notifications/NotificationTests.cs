/*
 * Checks the pull-notification feature: the addresses of the schedule, the handling of the
 * device's permission answer, the arguments handed to the Android plugin and the result that the
 * prompt logs. Tests that go through PullNotificationManager.Instance start a GameWorld first,
 * because they need the device's store and locale. The prompt is tested in a running menu, driven
 * by a MenuPlayer.
 */
using static Zorvane.PullNotificationManager;

namespace Zorvane.Tests;

public sealed class NotificationTests
{
    /// <summary>
    /// The list goes from the full locale to its language and ends with en: pt_BR gives pt_BR, pt,
    /// en, while en_GB gives en_GB, en without a second en. The store names the subfolder, and
    /// Linux shares that of iOS.
    /// </summary>
    [Theory]
    [InlineData("pt_BR", TW_BuildPlatforms.GooglePlay, "pt_BR/Google pt/Google en/Google")]
    [InlineData("en_GB", TW_BuildPlatforms.Amazon, "en_GB/Amazon en/Amazon")]
    [InlineData("de", TW_BuildPlatforms.Linux, "de/iOS en/iOS")]
    public void The_schedule_is_sought_in_ever_more_general_languages(
        string locale,
        TW_BuildPlatforms store,
        string folders
    )
    {
        using var game = new GameWorld(device: new Device { Locale = locale, Store = (int)store });
        Assert.Equal(
            folders.Split(' ').Select(folder => $"{GetBaseURL()}{folder}/notification.json"),
            PullNotificationManager.Instance!.GetURLs()
        );
    }

    /// <summary>
    /// An answer of "true" is stored as 1 on Google Play but as 0 on Amazon. "denied" is stored as
    /// 0 and must also clear what is queued.
    /// </summary>
    [Theory]
    [InlineData(TW_BuildPlatforms.GooglePlay, "true", 1, false)]
    [InlineData(TW_BuildPlatforms.GooglePlay, "denied", 0, true)]
    [InlineData(TW_BuildPlatforms.Amazon, "true", 0, false)]
    public void The_devices_answer_is_stored_but_never_switches_the_feature_on(
        TW_BuildPlatforms store,
        string answer,
        int stored,
        bool clears
    )
    {
        using var game = new GameWorld(device: new Device { Store = (int)store });
        var manager = PullNotificationManager.Instance!;
        manager.ClearNotifications();
        var plugin = manager.Object.Add<AndroidPullNotification>();
        manager.Plugin = plugin;
        plugin.ShowPermissionsPopup(manager.OnPermissionResult);
        plugin.NotificationAuthorisationCallback(answer);
        // A new Preferences object reads the world's files, so the answer must have been written
        // there and not just kept by the manager.
        Assert.Equal(stored, new Preferences(game.World.Files).GetNumber(PERMISSIONS_KEY));
        // Just the last native call is examined, so a ClearAll followed by another call would not
        // count.
        Assert.Equal(clears, ((RecordingPlugin)plugin.Native).Calls[^1].Contains("ClearAll", StringComparison.Ordinal));
        Assert.False(manager.GetNativePermissionStatus() || manager.CanShowPreNotificationPopup());
    }

    [Fact]
    public void Android_gets_the_date_day_first()
    {
        var native = new RecordingPlugin();
        // The plugin works without a game here. The date 24 December 2030, 18:05 must arrive as
        // 24, 12, 2030, 18, 5, without leading zeros.
        new AndroidPullNotification { Native = native }.QueueNotification(
            new DateTime(2030, 12, 24, 18, 5, 0),
            "Hi",
            "Snow"
        );
        Assert.EndsWith(
            $".AndroidCreateNotification(Hi, Snow, 24, 12, 2030, 18, 5, {TW_Globals.BUNDLE_ID})",
            Assert.Single(native.Calls)
        );
    }

    [Theory]
    [InlineData("YesButton", 1)]
    [InlineData("NoButton", 0)]
    [InlineData("back key", 0)]
    public void The_prompt_reports_one_result_however_it_closes(string how, int result)
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        Services.View.RequestOverlay<PullNotificationWarningPopup>();
        player.Game.Seconds(0.4);
        if (how == "back key")
            player.BackKey();
        else
            player.Press(how);
        // Assert.Single also fails on a second result line, for example if both the button and the
        // closing of the popup reported one.
        Assert.Equal(nameof(TitleView), MenuPlayer.Showing);
        Assert.EndsWith(
            $"NotificationResult: {result}",
            Assert.Single(
                player.Game.Log,
                static line => line.StartsWith("NotificationPrePromptResult", StringComparison.Ordinal)
            )
        );
    }
}
