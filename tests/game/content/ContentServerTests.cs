/*
 * Runs the game's DownloadManager and FileManager against a real local web server, so that
 * requests, status codes and saved files are checked together. The constructor starts a game on a
 * shelf with one pack, and the static properties reach its services through GameService. A test
 * gives the server its answers, queues files, starts the queue and then runs the game until a
 * callback has set a local variable.
 */
using System.IO.Compression;

namespace Zorvane.Tests;

public sealed class ContentServerTests : IDisposable
{
    readonly LocalServer _server = new();
    readonly PackShelf _shelf = new("Pond");
    readonly GameWorld _game;

    public ContentServerTests() => _game = _shelf.Start();

    static DownloadManager Downloads => GameService.DownloadManager;

    static FileManager Files => GameService.FileManager;

    public void Dispose()
    {
        // The game goes first, as it uses both the shelf's folders and the server.
        _game.Dispose();
        _shelf.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Queued_files_arrive_in_order_and_make_a_pack()
    {
        var pack = PackShelf.Pack("Pond", "water");
        using var levels = new MemoryStream();
        // Disposing the archive writes the zip's directory, so this block must end before the
        // bytes are taken. ToArray still works on the stream the archive has closed.
        using (var archive = new ZipArchive(levels, ZipArchiveMode.Create))
        using (var level = new StreamWriter(archive.CreateEntry("Level1.json").Open()))
            level.Write("{}");
        _server.Answer("/Pond.json", Json.Write(pack));
        _server.Answer("/Pond.zip", levels.ToArray());
        _server.Answer("/water", "123456789");
        Queue(DownloadType.ZIP, "/Pond.zip");
        Queue(DownloadType.AssetBundle, "/water");
        // Queued last but placed at the front, so the manifest is requested before the archive and
        // the bundle.
        Queue(DownloadType.JSON, "/Pond.json", toFront: true);
        Assert.True(Downloads.CanDownloadPack("Pond"));

        var isComplete = false;
        Downloads.OnPackDownloadCompleted.Add(() => isComplete = true);
        Downloads.ProcessPackQueue();
        // A second call while the queue is running must not request a file twice; the list of
        // requests below would show it.
        Downloads.ProcessPackQueue();
        _game.Until(() => isComplete);
        Assert.Equal(["/Pond.json", "/Pond.zip", "/water"], _server.Requests);
        Assert.False(Downloads.IsDownloadingPack("Pond"));
        Assert.False(Downloads.CanDownloadPack("Pond"));
        Assert.True(Files.DoesAssetBundleExist("water", "Pond"));
        Assert.True(Files.DoesRemotePackExistButNotAssetBundle("Pond", "frogs"));

        // The first is the standard check value of CRC-32.
        foreach (var (checksum, isValid) in new[] { ("3421780262", true), ("3421780263", false), ("", false) })
        {
            // The bundle was saved with the body "123456789", and its checksum is compared with
            // the CRC line of the manifest beside it. One digit more, or no number at all, makes
            // the bundle invalid.
            _shelf.Put(Files.GetSavePathToAssetBundle("water") + ".manifest", $"Version: 0\nCRC: {checksum}\n");
            Assert.Equal(isValid, Files.ValidateAssetBundle("water"));
        }
    }

    [Theory]
    [InlineData(DownloadType.JSON, 200, 1)]
    [InlineData(DownloadType.Image, 200, 1)]
    [InlineData(DownloadType.AssetBundle, 500, 500)]
    public void A_failed_or_unusable_file_is_reported_and_stays_queued(DownloadType type, int status, long code)
    {
        // With status 200 the body arrives but is neither JSON nor an image, which is reported as
        // code 1. A failed request reports its HTTP status instead, here 500.
        _server.Answer("/file", "{ nonsense", status);
        long? reported = null;
        Downloads.OnPackDownloadError.Add(error => reported = error);
        Queue(type, "/file");
        Downloads.ProcessPackQueue();
        _game.Until(() => reported is not null);
        Assert.Equal(code, reported);
        Assert.True(Downloads.DoesPackDownloadQueueContainItem(_server.Address + "/file"));
    }

    [Theory]
    [InlineData("nobody")]
    [InlineData("retry")]
    [InlineData("cancel")]
    public void The_queue_starts_after_a_check_and_goes_on_after_a_failed_pack(string answer)
    {
        _server.Answer("/clouds", "a bundle");
        Queue(DownloadType.AssetBundle, "/missing");
        // This file belongs to another pack because an error without a listener drops the queued
        // files of the failed pack.
        Queue(DownloadType.AssetBundle, "/clouds", pack: "Sky");
        Action? choice = answer switch
        {
            "retry" => Downloads.RetryCurrentItemDownload,
            "cancel" => Downloads.SkipToNextItemInDownloadList,
            _ => null,
        };
        if (choice is not null)
            Downloads.OnPackDownloadError.Add(_ => choice());
        var isComplete = false;
        Downloads.OnPackDownloadCompleted.Add(() => isComplete = true);
        Downloads.StartDownloadingPacks();
        _game.Until(() => isComplete);
        // The same list holds for all three answers: one entry for the missing file, even after a
        // retry, and then the next pack's file.
        Assert.Equal(["/missing", "/clouds"], _server.Requests);
    }

    [Theory]
    [InlineData(204, true)]
    [InlineData(404, false)]
    public void The_online_check_goes_by_the_status(int status, bool isOnline)
    {
        _server.Answer("/ping", "", status);
        bool? answer = null;
        // The callback receives true when online, despite the method's name. The answer is
        // nullable so that the wait can tell "offline" from "not answered yet".
        Downloads.Run(Downloads.CheckIfOffline(_server.Address + "/ping", online => answer = online));
        _game.Until(() => answer is not null);
        Assert.Equal(isOnline, answer);
    }

    [Fact]
    public void Single_files_stay_inside_their_pack_and_the_data_folder_wins()
    {
        Assert.StartsWith(_shelf.Shipped, Files.GetFilePath("Packs/Pond", "Level1.json"));
        Files.SaveLevelJSON("Pond", "Level1.json", "{}"u8);
        // Both the pack and the file name try to climb out of the data folder.
        Files.SaveLevelJSON("..", "../outside.txt", "{}"u8);
        Assert.Equal(
            (true, false),
            (Files.DoesLevelExist("Pond", "Level1.json"), Files.DoesLevelExist("Pond", "Level2.json"))
        );
        Assert.StartsWith(_shelf.Data, Files.GetFilePath("Packs/Pond", "Level1.json"));
        Assert.False(File.Exists(_shelf.Outside) && File.ReadAllText(_shelf.Outside) == "{}");
    }

    void Queue(DownloadType type, string path, bool toFront = false, string pack = "Pond") =>
        Downloads.AddItemToPackDownloadQueue(new DownloadItem(type, _server.Address + path, pack), toFront);
}
