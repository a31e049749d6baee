namespace Zorvane.Tests;

public sealed class GameResourcesTests(SmallBundles bundles)
{
    /// <summary>A bundle for which the game itself has no templates.</summary>
    const string Own = "cellar";

    [Fact]
    public void The_copy_that_came_last_is_the_one_that_counts()
    {
        using var game = new BundleWorld(bundles).Sell("packed", "meadow");
        Assert.False(game.Resources.AssetBundleExists("meadow"));
        Assert.Equal("shipped", Place(game.Ship("meadow")));
        Assert.Equal("newer", Place(game.Download("newer", "meadow")));
        game.Finish(game.Packs.Retrieve("meadow"));
        Assert.Equal("packed", Place(game));

        static string? Place(BundleWorld game)
        {
            Assert.True(game.Resources.AssetBundleExists("meadow"));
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
    public void What_cannot_be_had_is_none_and_is_still_answered(string bundle, string variant)
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        File.Copy(bundles["meadow"], Path.Combine(game.World.Files.Shipped, "..", "secret"));
        var answers = new List<string?>();
        game.Resources.LoadAsync<string>(bundle, "place", variant, answers.Add);
        game.Resources.LoadAsync<string>("meadow", "nothing", variant, answers.Add);
        game.Resources.GetAllAssetsInBundleAsync<string>(bundle + variant, all => answers.Add(all?[0]));
        game.Resources.PreloadAssetBundle(bundle + variant, () => answers.Add(null));
        Assert.Equal([null, null, null, null], answers);
        Assert.False(game.Resources.AssetExists(bundle + variant, "place"));
        Assert.Null(game.Resources.GetFirstAsset<string>(bundle + variant));
        Assert.Equal("COULDNT LOAD IN ASSET FROM BUNDLE " + bundle + variant, game.Game.TakeError());
    }

    [Fact]
    public void A_bundle_stays_open_until_it_is_unloaded_with_or_without_what_came_out_of_it()
    {
        using var game = new BundleWorld(bundles).Ship("meadow", Own);
        var first = Things(game);
        Assert.Same(first, Things(game));

        Assert.Equal("shipped", game.Resources.GetFirstAsset<string>(Own));
        var second = Things(game);
        Assert.NotSame(first, second);
        Assert.True(first.Exists());

        game.Resources.Unload(Own);
        Assert.False(second.Exists());
        var third = Things(game);
        game.Resources.Unload();
        Assert.False(third.Exists());

        static Atlas Things(BundleWorld game) => game.Resources.Load<Atlas>(Own, "things_2x")!;
    }

    [Theory]
    [InlineData("1x")]
    [InlineData("2x")]
    public void A_drawing_comes_in_the_size_of_this_run(string platform)
    {
        using var game = new BundleWorld(bundles).Ship("meadow");
        RenderingPlatform.Current = platform;
        Assert.Equal("things_" + platform, game.Resources.Load<Atlas>("meadow", "things")!.Name);
        Assert.True(game.Resources.AssetExists("meadow", "things"));
    }

    [Fact]
    public void Templates_belong_to_their_bundle_and_are_built_anew_with_it()
    {
        using var game = new BundleWorld(bundles).Ship("meadow", Own);
        foreach (var name in new[] { "box", "plank" })
            game.World.Templates.Add(
                Own,
                name,
                () =>
                    new SceneObject(name)
                    {
                        new SpriteRenderer { Sprite = game.Resources.Load<Atlas>(Own, "things")!.Find(name) },
                    }
            );
        game.World.Templates.Add(Own, "Empty", () => new SceneObject("Empty"));
        game.World.Templates.Add("undelivered", "box", () => new SceneObject("box"));

        Assert.Null(game.Resources.Load<SceneObject>("undelivered", "box"));
        Assert.Equal("plank", game.Resources.GetFirstAsset<SpriteRenderer>(Own)!.Name);
        Assert.Equal(
            ["box", "plank"],
            game.Resources.GetAllAssetsInBundle<SpriteRenderer>(Own)!.Select(found => found.Name)
        );
        for (var scene = 0; scene < 2; scene++)
        {
            var box = game.Resources.Load<SceneObject>(Own, "box")!;
            Assert.True(box.Get<SpriteRenderer>()!.Sprite!.Texture.Exists());
            game.Resources.Unload();
        }
    }

    [Fact]
    public void Whoever_asks_for_a_bundle_that_is_on_its_way_is_answered_when_it_has_come()
    {
        using var game = new BundleWorld(bundles).Sell("packed");
        var answers = new List<string?>();
        var request = game.Packs.Retrieve("packed");
        for (var i = 0; i < 2; i++)
            game.Resources.LoadAsync<string>("packed", "place", "", answers.Add);
        game.Resources.Unload("packed");
        Assert.Empty(answers);
        game.Finish(request);
        game.Game.Frames(2);
        Assert.Equal(["packed", "packed"], answers);
    }
}
