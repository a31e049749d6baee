/*
 * Checks how the view configuration finds template folders and parent objects, and how a tree of
 * views is activated. The path tests register templates or scenes in a bare test world and then
 * ask a LattixConfig for the result. The activation test needs only a tree of objects.
 */
namespace Zorvane.Tests;

public sealed class ConfigurationTests : IDisposable
{
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Folders are separated by spaces. A missing final slash is added and everything up to
    /// "Resources/" is dropped. A folder without the template is passed over, so in the last case
    /// "Views" matches first but "Game/Views" replaces it; with no match at all the result is "/".
    /// </summary>
    [Theory]
    [InlineData("Views/", "Views/")]
    [InlineData("Views", "Views/")]
    [InlineData("Assets/Resources/Game/Views", "Game/Views/")]
    [InlineData("Nowhere", "/")]
    [InlineData("Views Nowhere Game/Views", "Game/Views/")]
    public void The_last_folder_that_has_the_template_wins(string folders, string expected)
    {
        _test.World.Templates.Add("Views/", "Menu", () => new SceneObject());
        _test.World.Templates.Add("Game/Views/", "Menu", () => new SceneObject());
        var config = new LattixConfig { LattixResourcesPath = [.. folders.Split(' ')] };
        Assert.Equal(expected, config.ViewTemplatePath("Menu"));
    }

    [Fact]
    public void A_scenes_views_object_is_merged_into_the_existing_one()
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
        // The existing object survives and takes over the children A and B, so references to it
        // stay valid after the scene load.
        Assert.Same(parent, config.DetermineParentObjectPath());
        Assert.Equal(["A", "B"], parent.Children.Select(child => child.Name));
        Assert.Single(_test.World.FindAll<LattixSingleObject>());
        Assert.Equal("Model", config.DetermineParentModelObjectPath().Name);
    }

    [Fact]
    public void Activating_a_view_activates_all_descendants_except_a_characters_parts()
    {
        // Starts inactive like Button, but sits beside a Character, and that alone must keep it
        // switched off.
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
