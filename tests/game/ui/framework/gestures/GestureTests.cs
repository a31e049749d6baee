/*
 * Tests touch inputs on a small toy, and the placing of an item at the edges of the view. Add
 * gives the toy a collider 20 units wide, attaches the input and sets it up with the view; then
 * Press, Move and Release play the gesture at canvas positions. Callbacks write to the shared
 * event list, which TakeEvents joins into one string, while other tests read the toy's position,
 * scale or angle.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class GestureTests : IDisposable
{
    readonly CanvasWorld _world = new(new Device { Touch = true });

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// A locked axis is the one that the object may still move along: LockHorizontal leaves y at 0,
    /// and it wins when both are set. Directions are reported only with a lock.
    /// </summary>
    [Theory]
    [InlineData(false, false, 24, 26, "")]
    [InlineData(true, false, 24, 0, "Right")]
    [InlineData(false, true, 0, 26, "Up Up")]
    [InlineData(true, true, 24, 0, "Right")]
    public void A_drag_moves_its_object_along_the_locked_axis(
        bool lockX,
        bool lockY,
        float x,
        float y,
        string directions
    )
    {
        var drag = Add(new DragThisInput { LockHorizontal = lockX, LockVertical = lockY });
        drag.RegisterDirectionCallback(direction => _world.Test.Events.Add($"{direction}"));
        _world.Press();
        Assert.True(drag.MousePressed);
        // The first step is (20, 6) and the second (4, 20). Locked vertically, both report Up.
        // Locked horizontally, only the 20 reports Right, as a step of 4 is too small.
        Move(0, 20, 6);
        Move(0, 24, 26);
        _world.Release(24, 26);
        Assert.Equal(directions, _world.Test.TakeEvents());

        // This press misses the toy, so the move after it must leave the position as it was.
        _world.Press(200, 100);
        Move(0, 250, 150);
        TestWorld.AssertNear(new Vector3(x, y, 0), drag.Object.Position, 0.01f);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(-100, false)]
    public void Two_fingers_scale_and_turn_only_an_object_that_one_of_them_pressed(float firstX, bool acts)
    {
        var toy = Add(new PinchThisInput { largestScale = 1.5f }).Object;
        toy.Add<RotateThisInput>().Setup(_world.View);
        _world.Press(firstX, 0, pointer: 0);
        _world.Press(firstX + 40, 0, pointer: 1);
        Move(1, firstX + 59, 59);
        // The fingers start 40 apart and end about 83.4 apart. The scale grows by twice that
        // difference, measured against half the height of the display. The line between them turns
        // from level to diagonal, hence the 45 degrees.
        var grown = (new Vector2(59).Length() - 40) * 2 / (_world.World.Display.Size.Y / 2);
        Assert.Equal(acts ? 1 + grown : 1, toy.LocalScale.X, 0.001f);
        Assert.Equal(acts ? 45 : 0, toy.Angles.Z, 0.1f);

        // While a third finger is down, spreading the first two further must not change the scale.
        // With firstX at -100 no finger is on the toy at all, as it reaches only 10 units from its
        // centre.
        _world.Press(0, -100, pointer: 2);
        Move(1, firstX + 170, 170);
        _world.Release(0, -100, pointer: 2);
        Assert.Equal(acts ? 1 + grown : 1, toy.LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_pinch_ends_within_its_limits()
    {
        var toy = Add(new PinchThisInput { largestScale = 1.5f }).Object;
        _world.Press(pointer: 0);
        _world.Press(10, 0, pointer: 1);
        Move(1, 300, 0);
        // The scale stops exactly at largestScale, and z keeps its 1.
        Assert.Equal(new Vector3(1.5f, 1.5f, 1), toy.LocalScale);
    }

    /// <summary>
    /// Each press makes seven steps but gives one swipe, so two presses give two. Steps of 2 are
    /// too slow for the threshold, and an exact diagonal gives no swipe although it is faster than
    /// the first two rows.
    /// </summary>
    [Theory]
    [InlineData(-20, 5, "Left Left")]
    [InlineData(5, 20, "Up Up")]
    [InlineData(2, 0, "")]
    [InlineData(20, -20, "")]
    public void A_fast_drag_is_one_swipe_for_each_press(float dx, float dy, string swipes)
    {
        Add(new SwipeInput { velocityThreshold = 600 })
            .RegisterSwipeCallback(swipe => _world.Test.Events.Add($"{swipe}"));
        for (var press = 0; press < 2; press++)
        {
            _world.Press();
            for (var step = 1; step < 8; step++)
                Move(0, dx * step, dy * step);
            _world.Release(dx * 7, dy * 7);
        }
        Assert.Equal(swipes, _world.Test.TakeEvents());
    }

    /// <summary>
    /// The item sits half the edgeBuffer inside the edge, so (20, 40) gives 10 and 20. Middle is
    /// shifted like UpperLeft. With a null camera or None the item stays where it was.
    /// </summary>
    [Theory]
    [InlineData(PositionItem.ScreenPosition.UpperLeft, "", -1, 1, 10, -20)]
    [InlineData(PositionItem.ScreenPosition.Middle, "Camera", 0, 0, 10, -20)]
    [InlineData(PositionItem.ScreenPosition.LowerRight, "", 1, -1, -10, 20)]
    [InlineData(PositionItem.ScreenPosition.LowerRight, null, 0, 0, 0, 0)]
    [InlineData(PositionItem.ScreenPosition.None, "", 0, 0, 0, 0)]
    public void An_item_is_placed_inside_the_edge_of_the_view(
        PositionItem.ScreenPosition place,
        string? camera,
        int sideX,
        int sideY,
        float x,
        float y
    )
    {
        var item = new PositionItem
        {
            screenPosition = place,
            renderingCamera = camera,
            edgeBuffer = new Vector2(20, 40),
        };
        _world.World.Add(new SceneObject("Item", at: new Vector3(0, 0, 7)) { item });
        item.SetPosition();
        var edge = _world.World.Display.Size / Display.PointsPerUnit / 2 * new Vector2(sideX, sideY);
        TestWorld.AssertNear(new Vector3(edge.X + x, edge.Y + y, 7), item.Object.Position, 0.05f);
    }

    T Add<T>(T input)
        where T : AbstractInput
    {
        _world.World.Add(
            new SceneObject("Toy")
            {
                new BoxCollider { Size = new Vector3(20) },
                input,
            }
        );
        // Comes after the object has been added to the world. An input that a test adds later,
        // such as RotateThisInput, needs its own Setup call.
        input.Setup(_world.View);
        return input;
    }

    void Move(int finger, float x, float y)
    {
        // Each move gets a frame of its own, so that the input sees separate steps and not only
        // the last position.
        _world.World.Input.Move(finger, _world.Point(x, y));
        _world.Test.Frames(1);
    }
}
