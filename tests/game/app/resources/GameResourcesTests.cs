/*
 * Checks how the game finds, opens, shares and unloads bundles, and what callers get when a bundle
 * or asset is missing. Each test builds a BundleWorld, puts bundles where it needs them and asks
 * GameResources for their content. The text asset "place" tells which copy of a bundle was opened,
 * while Exists on an atlas or its texture tells whether unloading has destroyed it.
 */
namespace Zorvane.Tests;

public sealed class GameResourcesTests(SmallBundles bundles)
{
    /// <summary>A bundle name under which the game registers no templates.</summary>
    const string PlainBundle = "cellar";

    [Fact]
    public void An_asset_pack_overrides_a_downloaded_bundle_which_overrides_a_shipped_one()
    {
        using var game = new BundleWorld(bundles).Sell("packed", "meadow");
        // The pack is in its folder already, but it doesn't count as a bundle before Retrieve has
        // finished.
        Assert.False(game.Resources.AssetBundleExists("meadow"));
        Assert.Equal("shipped", LoadedText(game.Ship("meadow")));
        Assert.Equal("newer", LoadedText(game.Download("newer", "meadow")));
        game.Finish(game.Packs.Retrieve("meadow"));
        Assert.Equal("packed", LoadedText(game));

        static string? LoadedText(BundleWorld game)
        {
            Assert.True(game.Resources.AssetBundleExists("meadow"));
            // An open bundle would go on answering with its old text, so it is closed before each
            // load to make the game search the places again.
            game.Resources.Unload();
            return game.Resources.Load<string>("meadow", "place");
        }
    }

    [Theory]
    [InlineData("nowhere", "")]
    [InlineData("", "")]
    [InlineData("meadow", ".fr")]
    [InlineData("../secret", "")]
    [InlineData("sub/../meadow", "")]
    [InlineData("..", "/meadow")]
    public void A_missing_or_invalid_bundle_gives_null_and_still_calls_back(string bundle, string variant)
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        // This puts a real bundle just above the shipped folder, so "../secret" leads to an
        // existing file and null can only mean that the name was refused.
        File.Copy(bundles["meadow"], Path.Combine(game.World.Files.ShippedFolder, "..", "secret"));
        var answers = new List<string?>();
        game.Resources.LoadAsync<string>(bundle, "place", variant, answers.Add);
        // Without a variant, this bundle does open and only the asset is missing; with ".fr" the
        // bundle is missing too.
        game.Resources.LoadAsync<string>("meadow", "nothing", variant, answers.Add);
        // The callback must get null here and not an empty list, on which the index would throw.
        game.Resources.GetAllAssetsInBundleAsync<string>(bundle + variant, all => answers.Add(all?[0]));
        game.Resources.PreloadAssetBundle(bundle + variant, () => answers.Add(null));
        // No frame has run since the calls, so all four callbacks must have come before the calls
        // returned.
        Assert.Equal([null, null, null, null], answers);
        Assert.False(game.Resources.AssetExists(bundle + variant, "place"));
        Assert.Null(game.Resources.GetFirstAsset<string>(bundle + variant));
        Assert.Equal("COULDNT LOAD IN ASSET FROM BUNDLE " + bundle + variant, game.Game.TakeError());
    }

    [Fact]
    public void A_bundle_stays_open_until_it_is_unloaded_with_or_without_its_assets()
    {
        using var game = new BundleWorld(bundles).Ship("meadow", PlainBundle);
        var first = LoadAtlas(game);
        Assert.Same(first, LoadAtlas(game));

        // GetFirstAsset closes the bundle when it is done but leaves its loaded assets alive. The
        // next load therefore opens the bundle again and makes a second atlas, while the first
        // still exists.
        Assert.Equal("shipped", game.Resources.GetFirstAsset<string>(PlainBundle));
        var second = LoadAtlas(game);
        Assert.NotSame(first, second);
        Assert.True(first.Exists());

        // Unload, with or without a bundle name, also destroys the assets that were loaded since
        // the bundle was last opened.
        game.Resources.Unload(PlainBundle);
        Assert.False(second.Exists());
        var third = LoadAtlas(game);
        game.Resources.Unload();
        Assert.False(third.Exists());

        static Atlas LoadAtlas(BundleWorld game) => game.Resources.Load<Atlas>(PlainBundle, "things_2x")!;
    }

    [Theory]
    [InlineData("1x")]
    [InlineData("2x")]
    public void An_atlas_is_loaded_in_the_current_resolution(string platform)
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        RenderingPlatform.Current = platform;
        // The caller asks for "things" and gets "things_1x" or "things_2x", depending on the
        // current platform. AssetExists accepts the short name as well.
        Assert.Equal("things_" + platform, game.Resources.Load<Atlas>("meadow", "things")!.Name);
        Assert.True(game.Resources.AssetExists("meadow", "things"));
    }

    [Fact]
    public void Templates_belong_to_their_bundle_and_are_rebuilt_after_it_is_unloaded()
    {
        using var game = new BundleWorld(bundles).Ship("meadow", PlainBundle);
        // Both templates load their sprite from the bundle's own atlas, so a built object is only
        // usable as long as that atlas exists.
        foreach (var name in new[] { "box", "plank" })
            game.World.Templates.Add(
                PlainBundle,
                name,
                () =>
                    new SceneObject(name)
                    {
                        new SpriteRenderer { Sprite = game.Resources.Load<Atlas>(PlainBundle, "things")!.Find(name) },
                    }
            );
        game.World.Templates.Add(PlainBundle, "Empty", () => new SceneObject("Empty"));
        game.World.Templates.Add("undelivered", "box", () => new SceneObject("box"));

        // A registered template isn't enough: its bundle must be present too, and "undelivered"
        // was never shipped.
        Assert.Null(game.Resources.Load<SceneObject>("undelivered", "box"));
        // The single result is "plank", although "box" comes first in the full list below. "Empty"
        // is in neither, since it has no SpriteRenderer.
        Assert.Equal("plank", game.Resources.GetFirstAsset<SpriteRenderer>(PlainBundle)!.Name);
        Assert.Equal(
            ["box", "plank"],
            game.Resources.GetAllAssetsInBundle<SpriteRenderer>(PlainBundle)!.Select(found => found.Name)
        );
        // Unloading destroys the atlas under the first box. The second round passes only if the
        // template is built anew with a fresh texture, and not kept from the first round.
        for (var scene = 0; scene < 2; scene++)
        {
            var box = game.Resources.Load<SceneObject>(PlainBundle, "box")!;
            Assert.True(box.Require<SpriteRenderer>().Sprite!.Texture.Exists());
            game.Resources.Unload();
        }
    }

    [Fact]
    public void Loads_from_a_downloading_bundle_call_back_when_the_download_ends()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        var answers = new List<string?>();
        var request = game.Packs.Retrieve("packed");
        for (var i = 0; i < 2; i++)
            game.Resources.LoadAsync<string>("packed", "place", "", answers.Add);
        // Unloading a bundle that is still being downloaded must not drop the two waiting loads;
        // both are answered after the request has finished.
        game.Resources.Unload("packed");
        Assert.Empty(answers);
        game.Finish(request);
        game.Game.Frames(2);
        Assert.Equal(["packed", "packed"], answers);
    }
}
