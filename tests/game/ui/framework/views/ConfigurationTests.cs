namespace Zorvane.Tests;

public sealed class ConfigurationTests : IDisposable
{
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("Views/", "Views/")]
    [InlineData("Views", "Views/")]
    [InlineData("Assets/Resources/Game/Views", "Game/Views/")]
    [InlineData("Nowhere", "/")]
    [InlineData("Views Nowhere Game/Views", "Game/Views/")]
    public void The_last_folder_that_has_a_template_counts(string folders, string expected)
    {
        _test.World.Templates.Add("Views/", "Menu", () => new SceneObject());
        _test.World.Templates.Add("Game/Views/", "Menu", () => new SceneObject());
        var config = new LattixConfig { LattixResourcesPath = [.. folders.Split(' ')] };
        Assert.Equal(expected, config.ViewTemplatePath("Menu"));
    }

    [Fact]
    public void All_views_stand_below_one_object_whatever_scenes_bring()
    {
        var config = new LattixConfig { LattixInstantiatePath = "Game/Views/" };
        var parent = config.DetermineParentObjectPath();
        Assert.Equal("Game", parent.Parent!.Name);
        _test.World.Scenes.Add(
            "Menu",
            () => [new SceneObject("Views") { new LattixSingleObject(), new SceneObject("A"), new SceneObject("B") }]
        );
        _test.World.Scenes.Load("Menu");
        _test.Frames(1);
        Assert.Same(parent, config.DetermineParentObjectPath());
        Assert.Equal(["A", "B"], parent.Children.Select(child => child.Name));
        Assert.Single(_test.World.FindAll<LattixSingleObject>());
    }

    [Fact]
    public void A_view_is_switched_on_whole_but_for_the_parts_that_a_character_hides()
    {
        var hidden = new SceneObject("wink", active: false);
        var tree = new SceneObject(active: false)
        {
            new SceneObject("Panel", active: false) { new SceneObject("Button", active: false) },
            new SceneObject("Hero")
            {
                new Character { Data = null!, Atlas = null! },
                hidden,
            },
        };
        tree.EnableAllChildren();
        Assert.True(tree.Active && tree.Require("Panel").Active && tree.Require("Panel/Button").Active);
        Assert.False(hidden.Active);
    }
}
