/*
 * Checks that the Require methods find objects and components by path or type, inactive ones
 * included, and otherwise throw a message that names the object searched and what it lacks.
 */
namespace Engine.Tests;

public sealed class RequireTests
{
    readonly BoxCollider _collider = new();
    readonly SceneObject _panel;

    public RequireTests()
    {
        _panel = new SceneObject("Panel")
        {
            new SceneObject("Buttons") { new SceneObject("Play", active: false) { _collider } },
        };
        // Gives the panel a parent, so that the messages must show the full path from the root and
        // not only the panel's name.
        _panel.SetParent(new SceneObject("Menu"));
    }

    [Fact]
    public void Require_finds_inactive_children_and_their_components()
    {
        Assert.Same(_collider.Object, _panel.Require("Buttons/Play"));
        Assert.Same(_collider, _collider.Object.Require<Collider>());
        Assert.Same(_collider, _panel.Require<Collider>("Buttons/Play"));
    }

    [Fact]
    public void The_exception_names_the_object_and_what_is_missing()
    {
        (Action Call, string Object, string Missing)[] cases =
        [
            (() => _panel.Require("Buttons/Stop"), "Menu/Panel", "Buttons/Stop"),
            (() => _panel.Require<Collider>(), "Menu/Panel", "Collider"),
            (() => _panel.Require<Collider>("Knobs/Play"), "Menu/Panel", "Knobs/Play"),
            (() => _panel.Require<Timeline>("Buttons/Play"), "Menu/Panel/Buttons/Play", "Timeline"),
            (() => _panel.RequireInParents<Collider>(), "Menu/Panel", "Collider"),
        ];
        // The search without a path looks at the panel alone, and the one in parents only upwards,
        // so both miss the collider further down.
        foreach (var (call, path, missing) in cases)
        {
            var message = Assert.Throws<InvalidOperationException>(call).Message;
            // The quotes make the match exact: "Menu/Panel" does not fit inside
            // "Menu/Panel/Buttons/Play".
            Assert.Contains($"\"{path}\"", message);
            Assert.Contains(missing, message);
        }
    }
}
