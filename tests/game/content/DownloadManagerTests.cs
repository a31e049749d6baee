/*
 * Checks how DownloadManager decides which packs to examine, what it reports while they download
 * and how it recovers from errors. Each test lays out a PackShelf with shipped files, files in the
 * data folder and bundles for sale in the store, then starts a game on it. Starting another game
 * on the same shelf plays a restart, since the folders outlive the game. Which packs were examined
 * is read from the game's log, so tests clear or take the log before the step they measure.
 */
using System.Diagnostics;

namespace Zorvane.Tests;

public sealed class DownloadManagerTests
{
    /// <summary>
    /// A fixed clock, so that the age of the last check is an exact number of days.
    /// </summary>
    static readonly DateTimeOffset _today = new(2030, 2, 14, 12, 0, 0, TimeSpan.Zero);

    static DownloadManager Downloads => GameService.DownloadManager;

    /// <summary>Returns the ids of the packs checked since the last call.</summary>
    static string TakeExamined(GameWorld game)
    {
        // Must match the start of the logged line exactly; with other wording the filter finds
        // nothing and the result is an empty string.
        const string Line = "Processing download manifest packName: ";
        var examined = string.Join(
            " ",
            game.Log.Where(line => line.StartsWith(Line, StringComparison.Ordinal)).Select(line => line[Line.Length..])
        );
        // Clearing makes the next call return only what was checked after this one.
        game.Log.Clear();
        return examined;
    }

    [Fact]
    public void A_store_pack_reports_its_progress_and_is_playable_once_downloaded()
    {
        using var shelf = new PackShelf("TutorialPack", "Pond")
            .Ship(PackShelf.Pack("TutorialPack"))
            .Ship(PackShelf.Pack("Pond", "water", "frogs"))
            .Sell("water", kilobytes: 100)
            .Sell("frogs", kilobytes: 50);
        var slow = new Device { KilobytesASecond = 60 };
        using (var game = shelf.Start(slow))
        {
            // The tutorial pack lists no bundles, so its shipped manifest is enough, while Pond
            // still lacks both of its bundles.
            Assert.False(Downloads.IsDownloadingPack("TutorialPack"));
            Assert.True(Downloads.IsDownloadingPack("Pond"));
            Assert.Equal(0, Downloads.GetPackDownloadProgress("Pond"));
            Downloads.StartDownloadingPacks();
            // Starting again during a download must leave the progress as a single start would.
            // Each bundle gets the full 60 kilobytes a second, so both have 30 after half a
            // second.
            Downloads.StartDownloadingPacks();
            game.Seconds(0.5);
            // The mean of 30 of 100 kilobytes and 30 of 50.
            Assert.Equal(0.45f, Downloads.GetPackDownloadProgress("Pond"), 0.02f);
        }
        // The first game ended halfway, so the pack must still count as downloading after the
        // restart and then finish.
        using (var game = shelf.Start())
        {
            Assert.True(Downloads.IsDownloadingPack("Pond"));
            Downloads.StartDownloadingPacks();
            game.Until(() => !Downloads.IsDownloadingPack("Pond"));
            Assert.True(IsComplete(game, "Pond"));
            // Progress falls back to 0 once nothing is being downloaded, so callers must ask
            // IsDownloadingPack to tell a finished pack from one not yet begun.
            Assert.Equal(0, Downloads.GetPackDownloadProgress("Pond"));
        }
        // A third start finds the bundles already there, without any call to begin downloading.
        using (shelf.Start())
            Assert.False(Downloads.IsDownloadingPack("Pond"));
    }

    [Fact]
    public void The_progress_of_a_pack_never_goes_back()
    {
        using var shelf = new PackShelf("Pond")
            .Ship(PackShelf.Pack("Pond", "frogs", "water"))
            .Sell("frogs")
            .Sell("water", kilobytes: 1000);
        using var game = shelf.Start(new Device { KilobytesASecond = 60 });
        Downloads.StartDownloadingPacks();
        var before = 0f;
        game.Until(() =>
        {
            // This has to come before the range check, because a finished pack reports 0, which
            // would look like a step back.
            if (!Downloads.IsDownloadingPack("Pond"))
                return true;
            Assert.InRange(Downloads.GetPackDownloadProgress("Pond"), before, 1);
            before = Downloads.GetPackDownloadProgress("Pond");
            return false;
        });
    }

    /// <summary>
    /// Asks through the callback of HasDownloadedPack and allows it two frames. If no answer has
    /// come by then, reading Value throws and the test fails.
    /// </summary>
    static bool IsComplete(GameWorld game, string pack)
    {
        bool? isComplete = null;
        Downloads.HasDownloadedPack(pack, complete => isComplete = complete);
        game.Frames(2);
        return isComplete!.Value;
    }

    [Fact]
    public void A_pack_with_a_manifest_in_the_data_folder_is_playable()
    {
        // The bundle is shipped with the game and the store sells nothing, so the pack can only be
        // playable without a download.
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond", "pond")).Ship("pond", "x");
        using var game = shelf.Put(PackShelf.Pack("Pond", "pond")).Start();
        Downloads.StartDownloadingPacks();
        Assert.False(Downloads.IsDownloadingPack("Pond"));
        Assert.True(IsComplete(game, "Pond"));
    }

    [Fact]
    public void A_pack_missing_from_the_store_stays_unplayable_and_is_requested_again()
    {
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond", "water"));
        using var game = shelf.Start();
        Downloads.StartDownloadingPacks();
        game.Seconds(0.2);
        Assert.True(Downloads.IsDownloadingPack("Pond"));
        // The bundle appears in the store while the game is running; the next start must ask for
        // it again and not remember the earlier failure.
        shelf.Sell("water");
        Downloads.StartDownloadingPacks();
        game.Until(() => !Downloads.IsDownloadingPack("Pond"));
    }

    [Theory]
    [InlineData(GameData.GameModes.Coding, "Pond Lost")]
    [InlineData(GameData.GameModes.Racing, "Racing/B A Racing/Ring Lost")]
    public void Only_packs_of_the_game_mode_are_checked_each_after_its_associated_packs(
        GameData.GameModes mode,
        string expected
    )
    {
        // The racing pack names A before Racing/B, but the expected text has them the other way
        // round: associated packs are examined from the last to the first, and then the pack
        // itself. "Lost" has no manifest that could tell its mode, so it is examined in both
        // modes. The tutorial pack is left out of this ordinary check.
        var ring = PackShelf.Pack("Ring");
        ring.IsRacingPack = true;
        ring.AssociatedPacks = [new() { packID = "A" }, new() { packID = "Racing/B" }];
        using var shelf = new PackShelf("TutorialPack", "Racing/Ring", "Pond", "Lost")
            .Ship(PackShelf.Pack("TutorialPack"))
            .Ship(PackShelf.Pack("Pond"))
            .Ship(ring);
        using var game = shelf.Start();
        GameService.Data.CurrentGameMode = mode;
        Downloads.StartDownloadingPacks();
        Assert.Equal(expected, TakeExamined(game));
        // The racing pack's associated packs have no manifests.
        Assert.True(Downloads.IsDownloadingPack("Racing/Ring"));
        Assert.True(Downloads.IsDownloadingPack("Lost"));
    }

    [Theory]
    [InlineData(6, false, "Pond")]
    [InlineData(8, false, "Pond TutorialPack Pond")]
    [InlineData(2, true, "Pond TutorialPack Pond")]
    public void After_a_week_all_packs_are_checked_again(int days, bool development, string expected)
    {
        using var shelf = new PackShelf("TutorialPack", "Pond")
            .Ship(PackShelf.Pack("TutorialPack"))
            .Ship(PackShelf.Pack("Pond"));
        using var game = shelf.Start(new Device { Development = development, Now = () => _today });
        // TakeExamined depends on the log, so verbose output is on for all rows, whatever
        // Development says.
        game.World.Log.Verbose = true;
        // The time is stored as text in UTC: six days back gives 2030-02-08 12:00:00Z. After eight
        // days the full check also takes in the tutorial pack, and a development device does so
        // after two.
        game.World.Preferences.Set("TimestampSinceLastDownload", $"{_today.AddDays(-days):u}");
        Downloads.StartDownloadingPacks();
        Assert.Equal(expected, TakeExamined(game));
        // The clock has not moved, and the first start has renewed the stored time, so only the
        // ordinary check of Pond is left.
        Downloads.StartDownloadingPacks();
        Assert.Equal("Pond", TakeExamined(game));
    }

    [Fact]
    public void A_pack_whose_files_fail_is_retried_until_its_fourth_failure()
    {
        // The half-written level lies in the folder the archive unpacks to, which an error must
        // delete.
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond")).Put("Packs/Pond/Pond/Level1.json", "half");
        using var game = shelf.Start();
        for (var failure = 1; failure <= 4; failure++)
        {
            Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.ZIP, "pond.zip", "Pond"));
            Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.Image, "pond.png", "Pond"));
            Assert.True(Downloads.IsDownloadingPack("Pond"));
            // Removes earlier lines, so that what is taken below comes from the error alone.
            game.Log.Clear();
            // Without a listener, the manager handles the error itself: it drops the pack's queued
            // files, deletes the unpacked folder and examines the pack again. Failures 1 to 3 log
            // "Pond"; the fourth logs nothing, which ends the retries.
            Downloads.HandleErrorWhileDownloadingPack(404);
            Assert.Equal(failure < 4 ? "Pond" : "", TakeExamined(game));
            Assert.False(Downloads.DoesPackDownloadQueueContainItem("pond.png"));
            Assert.False(Directory.Exists(Path.Combine(shelf.Data, "Packs/Pond/Pond")));
        }
        // With a listener, the error is raised and the file stays queued.
        var results = new List<long>();
        Downloads.OnPackDownloadError.Add(results.Add);
        Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.Image, "pond.png", "Pond"));
        Downloads.HandleErrorWhileDownloadingPack(404);
        Assert.Equal([404], results);
        Assert.True(Downloads.DoesPackDownloadQueueContainItem("pond.png"));
    }

    /// <summary>
    /// Stands for a screen that subscribed to errors and was then destroyed; any call to it fails
    /// the test.
    /// </summary>
    sealed class ErrorListener : Component
    {
        public void OnError(long code) => Assert.Fail($"{this} was destroyed, but received error {code}.");
    }

    [Fact]
    public void A_destroyed_screen_does_not_count_as_a_listener_for_errors()
    {
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond"));
        using var game = shelf.Start();
        var listener = new ErrorListener();
        game.World.Add(new SceneObject { listener });
        Downloads.OnPackDownloadError.Add(listener.OnError);
        listener.Object.Destroy();
        // Gives the destruction a frame to take effect before the error is raised.
        game.Frames(1);
        Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.Image, "pond.png", "Pond"));
        Downloads.HandleErrorWhileDownloadingPack(404);
        // The file has been dropped, which is how an error without a listener is handled; a live
        // listener would have kept it queued.
        Assert.False(Downloads.DoesPackDownloadQueueContainItem("pond.png"));
    }

    [Fact]
    public void Files_still_queued_on_quitting_are_deleted_at_the_next_start()
    {
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond"));
        using (var game = shelf.Start())
        {
            Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.Image, "pond.png", "Pond"));
            Downloads.AddItemToPackDownloadQueue(new DownloadItem(DownloadType.ZIP, "pond.zip", "Pond"));
            // Marks the first of the two queued files as done, giving a progress of 1/2 and
            // leaving only the archive in the queue when the game quits.
            Downloads.HandlePackAssetDownloaded();
            Assert.Equal(0.5f, Downloads.GetPackDownloadProgress("Pond"));
            game.World.Quit();
        }
        // Written after quitting, so the next start finds a finished icon and a half-unpacked
        // archive. Only the archive was still queued, so only its folder may go.
        shelf.Put("Packs/Pond/icon.png", "whole").Put("Packs/Pond/Pond/Level1.json", "half");
        using (shelf.Start())
            Downloads.StartDownloadingPacks();
        Assert.Equal(
            ["icon.png"],
            Directory
                .GetFiles(Path.Combine(shelf.Data, "Packs/Pond"), "*", SearchOption.AllDirectories)
                .Select(Path.GetFileName)
        );
    }

    [Fact]
    public void Menus_can_ask_for_twenty_packs_in_every_frame()
    {
        // Every pack shares one shipped bundle and lacks one of its own, so each question has to
        // look past a bundle that exists. "Lost" adds an installed pack without a manifest.
        string[] names = [.. Enumerable.Range(1, 20).Select(i => $"Pack{i}")];
        using var shelf = new PackShelf([.. names, "Lost"]).Ship("shared", "x");
        foreach (var name in names)
            shelf.Ship(PackShelf.Pack(name, "shared", "missing" + name));
        using var game = shelf.Start();
        game.World.Log.Verbose = false;
        // The fastest of 20 rounds counts, as other work on the machine can only make a round
        // slower. A round is 100 frames, and its time is divided by 100 to give milliseconds a
        // frame for all twenty packs.
        var best = double.MaxValue;
        for (var round = 0; round < 20; round++)
        {
            var clock = Stopwatch.StartNew();
            for (var frame = 0; frame < 100; frame++)
                foreach (var name in names)
                {
                    Assert.True(Downloads.IsDownloadingPack(name));
                    Downloads.GetPackDownloadProgress(name);
                }
            best = Math.Min(best, clock.Elapsed.TotalMilliseconds / 100);
        }
        Assert.True(best < 0.2, $"{best:0.000} ms a frame");
    }

    [Fact]
    public void A_bundle_that_has_changed_in_the_store_is_downloaded_again()
    {
        using var shelf = new PackShelf("Pond").Ship(PackShelf.Pack("Pond", "water"));
        // The data folder is kept between the two games. In the second, the 1-kilobyte download is
        // still there but the store has 2 kilobytes, so the pack must count as downloading again.
        foreach (var kilobytes in (int[])[1, 2])
        {
            using var game = shelf.Sell("water", kilobytes).Start();
            Assert.True(Downloads.IsDownloadingPack("Pond"));
            Downloads.StartDownloadingPacks();
            game.Until(() => !Downloads.IsDownloadingPack("Pond"));
        }
    }
}
