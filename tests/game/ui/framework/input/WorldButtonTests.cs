using System.Numerics;

namespace Zorvane.Tests;

public sealed class WorldButtonTests
{
    /// <summary>Its two looks have colliders of their own; pressed, it is lower and smaller.</summary>
    static LattixButton Add(Screen screen)
    {
        var thing = new SceneObject("Bell")
        {
            new LattixButton(),
            new SceneObject("_up") { new BoxCollider { Size = new Vector3(60, 60, 1) } },
            new SceneObject("_down", at: new Vector3(0, -4, 0))
            {
                new SceneObject("Shape") { new BoxCollider { Size = new Vector3(50, 50, 1) } },
            },
        };
        screen.World.Add(thing);
        var button = thing.Require<LattixButton>();
        button.Setup(screen.View);
        button.AddButtonPressedHandlerNoButton(() => screen.Test.Events.Add("pressed"));
        button.ToggleEnabledInput(true);
        return button;
    }

    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(10, 0, true)]
    [InlineData(10, 9.5f, true)]
    [InlineData(10, 10, false)]
    [InlineData(10, 100, false)]
    [InlineData(40, 0, false)]
    public void It_is_pressed_when_the_finger_leaves_it_soon_and_near_to_where_it_came(
        int frames,
        float moved,
        bool expected
    )
    {
        using var screen = new Screen();
        var button = Add(screen);
        screen.Press();
        Assert.True(button.Object.Require("_down").Active);
        Assert.False(button.Object.Require("_up").Active);
        screen.World.Input.Move(0, screen.Point(moved, 0));
        screen.Test.Frames(frames);
        screen.Release(moved);
        Assert.Equal(expected ? "pressed" : "", screen.Test.TakeEvents());
        Assert.True(button.Object.Require("_up").Active);
    }

    [Fact]
    public void Inactive_it_answers_nobody_and_another_finger_elsewhere_does_not_matter()
    {
        using var screen = new Screen(new Device { Touch = true });
        var button = Add(screen);
        screen.Press();
        screen.Press(150, 0, pointer: 1);
        screen.Release(150, 0, pointer: 1);
        screen.Release();
        Assert.Equal("pressed", screen.Test.TakeEvents());

        button.ToggleButtonInactive(false);
        screen.Press();
        screen.Release();
        Assert.Equal("", screen.Test.TakeEvents());
        Assert.False(button.Object.Require("_up").Active);
    }
}
