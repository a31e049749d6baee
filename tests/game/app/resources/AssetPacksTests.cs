using System.Text;
using static System.StringComparison;

namespace Zorvane.Tests;

public sealed class AssetPacksTests(SmallBundles bundles)
{
    [Fact]
    public void A_pack_downloads_in_steps_and_counts_only_when_complete()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        var size = new FileInfo(bundles["packed"]).Length;
        game.Packs.KilobytesASecond = (int)(size * 60 / 1000 / 4) + 1;
        var request = game.Packs.Retrieve("packed");
        Assert.Same(request, game.Packs.Retrieve("packed"));

        game.Game.Frames(2);
        Assert.InRange(request.Progress, 0.4f, 0.7f);
        Assert.False(game.Packs.IsDownloaded("packed"));
        Assert.Null(request.Bundle);
        using (var restarted = new GameWorld(game.Game.Data))
            Assert.False(restarted.World.Singleton<AssetPacks>().IsDownloaded("packed"));

        game.Finish(request);
        Assert.Equal((1, null), (request.Progress, request.Error));
        Assert.True(game.Packs.IsDownloaded("packed"));
        Assert.Equal("packed", request.Bundle!.Load<string>("place"));
        Assert.True(game.Packs.Retrieve("packed").IsDone);
    }

    /// <summary>Callers may poll in any frame, including between the write and the end of the request.</summary>
    [Fact]
    public void A_pack_that_is_written_counts_only_when_its_request_is_done()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        game.Packs.KilobytesASecond = int.MaxValue;
        var request = game.Packs.Retrieve("packed");
        var file = Path.Combine(game.Game.Data, "delivered", "packed");
        game.Game.Until(() => File.Exists(file));
        Assert.Equal((false, false), (request.IsDone, game.Packs.IsDownloaded("packed")));
        game.Finish(request);
        Assert.True(game.Packs.IsDownloaded("packed"));
    }

    [Theory]
    [InlineData("unknown", 4000, "PackUnavailable")]
    [InlineData("../meadow", 4000, "PackUnavailable")]
    [InlineData("packed", 0, "NetworkError")]
    [InlineData("packed", 4000, "InsufficientStorage")]
    public void A_failed_download_reports_its_error_and_can_be_retried(string bundle, int speed, string error)
    {
        using var game = new BundleWorld(bundles).Sell("packed").Ship("meadow");
        var blocked = Path.Combine(game.Game.Data, "delivered");
        if (error == "InsufficientStorage")
            File.WriteAllText(blocked, "no folder");
        game.Packs.KilobytesASecond = speed;
        var request = game.Finish(game.Packs.Retrieve(bundle));
        Assert.Equal((error, null), (request.Error, request.Bundle));
        Assert.False(game.Packs.IsDownloaded(bundle));

        File.Delete(blocked);
        game.Packs.KilobytesASecond = 4000;
        Assert.Null(game.Finish(game.Packs.Retrieve("packed")).Error);
    }

    [Fact]
    public void A_damaged_pack_is_fetched_again()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        Directory.CreateDirectory(Path.Combine(game.Game.Data, "delivered"));
        var size = new FileInfo(Path.Combine(game.Game.World.Files.ShippedFolder, "AssetPacks", "packed")).Length;
        File.WriteAllBytes(Path.Combine(game.Game.Data, "delivered", "packed"), new byte[size]);
        Assert.Null(game.Resources.Load<string>("packed", "place"));
        Assert.Contains("packed can't be opened", game.Game.TakeError());
        game.Finish(game.Packs.Retrieve("packed"));
        Assert.Equal("packed", game.Resources.Load<string>("packed", "place"));
    }

    [Fact]
    public void A_pack_that_is_damaged_inside_is_replaced_once()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        game.Finish(game.Packs.Retrieve("packed"));
        var file = Path.Combine(game.Game.Data, "delivered", "packed");
        var whole = File.ReadAllBytes(file);
        Damage();
        Assert.NotEqual("packed", game.Resources.Load<string>("packed", "place"));
        Assert.Contains("is damaged", game.Game.TakeError());
        game.Game.Until(() => File.ReadAllBytes(file).SequenceEqual(whole));
        game.Resources.Unload();
        Assert.Equal("packed", game.Resources.Load<string>("packed", "place"));

        Damage();
        game.Resources.Unload();
        game.Resources.Load<string>("packed", "place");
        game.Game.TakeError();
        game.Game.Seconds(1);
        Assert.NotEqual(whole, File.ReadAllBytes(file));

        // Spoils the header of every entry but the index. The table at the end of the file stays whole.
        void Damage()
        {
            const string Header = "PK\x3\x4";
            var damaged = whole.ToArray();
            var text = Encoding.Latin1.GetString(whole);
            foreach (var at in Enumerable.Range(0, text.Length).Where(at => text[at..].StartsWith(Header, Ordinal)))
                if (!text[(at + 30)..].StartsWith(BundleIndex.File, Ordinal))
                    damaged[at] = 0;
            File.WriteAllBytes(file, damaged);
        }
    }
}
