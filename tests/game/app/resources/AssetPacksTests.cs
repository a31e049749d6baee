using System.Text;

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

    [Theory]
    [InlineData("empty")]
    [InlineData("truncated")]
    [InlineData("spoilt index")]
    [InlineData("other version")]
    public void A_pack_that_is_outdated_or_cannot_be_opened_is_fetched_again(string fault)
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        game.Finish(game.Packs.Retrieve("packed"));
        var file = Path.Combine(game.Game.Data, "delivered", "packed");
        var bytes = File.ReadAllBytes(file);
        if (fault == "empty")
            bytes = [];
        else if (fault == "truncated")
            bytes = bytes[..^40];
        else if (fault == "spoilt index")
            Spoil(bytes, BundleIndex.File);
        else
            // The end of the fingerprint.
            bytes[^1] ^= 1;
        File.WriteAllBytes(file, bytes);

        Assert.Null(game.Resources.Load<string>("packed", "place"));
        if (fault == "spoilt index")
            Assert.Contains("packed can't be opened", game.Game.TakeError());
        Assert.False(game.Packs.IsDownloaded("packed"));
        game.Finish(game.Packs.Retrieve("packed"));
        Assert.Equal("packed", game.Resources.Load<string>("packed", "place"));
    }

    [Fact]
    public void A_damaged_pack_in_the_store_replaces_none_that_works()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        game.Finish(game.Packs.Retrieve("packed"));
        File.WriteAllText(Path.Combine(game.World.Files.ShippedFolder, "AssetPacks", "packed"), "damaged");
        Assert.Equal("packed", game.Resources.Load<string>("packed", "place"));
        File.Delete(Path.Combine(game.Game.Data, "delivered", "packed"));
        Assert.Equal("PackUnavailable", game.Finish(game.Packs.Retrieve("packed")).Error);
    }

    [Fact]
    public void A_pack_with_a_damaged_picture_is_replaced_once()
    {
        using var game = new BundleWorld(bundles).Sell("meadow");
        game.Finish(game.Packs.Retrieve("meadow"));
        var file = Path.Combine(game.Game.Data, "delivered", "meadow");
        var whole = File.ReadAllBytes(file);
        var damaged = whole.ToArray();
        Spoil(damaged, "atlas/things_1x-0.pixels");
        File.WriteAllBytes(file, damaged);
        Load();
        Assert.Contains("is damaged", game.Game.TakeError());
        game.Game.Until(() => File.ReadAllBytes(file).SequenceEqual(whole));
        Load();
        Assert.Empty(game.Game.Errors);

        File.WriteAllBytes(file, damaged);
        Load();
        game.Game.TakeError();
        game.Game.Seconds(1);
        Assert.NotEqual(whole, File.ReadAllBytes(file));

        void Load()
        {
            game.Resources.Unload();
            game.Resources.Load<Atlas>("meadow", "things_1x");
        }
    }

    /// <summary>Changes a byte in the content of an archive's entry.</summary>
    static void Spoil(byte[] archive, string entry) =>
        archive[archive.AsSpan().IndexOf(Encoding.UTF8.GetBytes(entry)) + entry.Length + 10] ^= 1;
}
