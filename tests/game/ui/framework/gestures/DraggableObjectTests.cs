/*
 * Checks how a toy with separate drag and drop areas reacts to a finger and to drag calls from
 * code. The constructor adds the toy and connects its callbacks to the shared _events list, so the
 * tests can compare which callbacks ran and in what order. Finger turns world units into display
 * points and reports them to the input, while StartDrag, UpdateDrag and StopDrag go to the toy
 * directly.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class DraggableObjectTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly List<string> _events = [];
    readonly DraggableObject _toy;

    /// <summary>Adds a toy at the centre, whose drop area lies in front of its drag area and reaches further right.</summary>
    public DraggableObjectTests()
    {
        _game.World.Add(GameScenes.Cameras());
        _toy = new DraggableObject
        {
            UILayer = 5,
            ObjectDragged = { () => _events.Add("dragged") },
            ObjectReleased = { () => _events.Add("released") },
            InputReleasedOverObject = { () => _events.Add("over") },
        };
        _game.World.Add(
            new SceneObject("Toy", at: new Vector3(0, 0, 3))
            {
                _toy,
                new SceneObject("DragArea") { new BoxCollider { Size = new Vector3(40, 40, 1) } },
                new SceneObject("DropArea", at: new Vector3(50, 0, -2))
                {
                    new BoxCollider { Size = new Vector3(100, 40, 1) },
                },
            }
        );
        _game.Seconds(0.2);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The finger goes from (10, 0) to (-50, 80). Without snapping the toy keeps its offset from
    /// the finger and moves by (-60, 80); with snapping it sits on the finger at (-50, 80). Without
    /// canDrag it stays in place.
    /// </summary>
    [Theory]
    [InlineData(false, false, false, 0, 0)]
    [InlineData(true, false, false, -60, 80)]
    [InlineData(true, true, false, -50, 80)]
    [InlineData(true, false, true, -60, 80)]
    [InlineData(true, true, true, -50, 80)]
    public void A_finger_carries_the_object(bool canDrag, bool snap, bool moveToUI, float x, float y)
    {
        _toy.ToggleCanDrag(canDrag);
        _toy.ToggleSnapToMouse(snap);
        _toy.MoveToUI = moveToUI;
        Finger(_game.World.Input.Press, 10, 0);
        Finger(_game.World.Input.Move, -50, 80);
        // PickedUp is true even when the toy cannot be dragged. The UI layer must also reach the
        // children, which hold the colliders.
        Assert.Equal((true, moveToUI ? 5 : 0), (_toy.PickedUp, _toy.Object.Children[0].Layer));
        // With MoveToUI the toy is carried 10,000 units higher while it is held, and the release
        // takes this away again. Its z of 3 stays.
        TestWorld.AssertNear(new Vector3(x, y + (moveToUI ? 10_000 : 0), 3), _toy.Object.Position, 0.1f);

        Finger(_game.World.Input.Release, -50, 80);
        TestWorld.AssertNear(new Vector3(x, y, 3), _toy.Object.Position, 0.1f);
        Assert.Equal((false, 0), (_toy.PickedUp, _toy.Object.Layer));
        // Both events are sent even if the toy did not move. Events after these two are not
        // checked.
        Assert.Equal(["dragged", "released"], _events.Take(2));
    }

    [Fact]
    public void A_release_over_the_drop_area_counts_without_a_drag()
    {
        // The drag area covers x from -20 to 20 and the drop area from 0 to 100. A press at 80
        // therefore hits only the drop area and picks nothing up, yet the release at 10 counts as
        // over it.
        Finger(_game.World.Input.Press, 80, 0);
        Finger(_game.World.Input.Release, 10, 0);
        Assert.Equal(("over", true, true), (Assert.Single(_events), _toy.ReleasedOver, _toy.CheckIfReleasedOver()));
        // At -10 there is only the drag area. The new press picks the toy up and clears the result
        // of the last release.
        Finger(_game.World.Input.Press, -10, 0);
        Assert.Equal((true, false, false), (_toy.PickedUp, _toy.ReleasedOver, _toy.CheckIfReleasedOver()));
    }

    [Fact]
    public void A_drag_by_code_ignores_fingers()
    {
        _toy.ToggleCanDrag(true);
        _toy.StartDrag(new Vector3(5, 5, 99));
        // The toy moves by the difference between the two points, 30 to the right, and ignores
        // their z of 99.
        _toy.UpdateDrag(new Vector3(35, 5, 99));
        // The tap lands on the toy while code is dragging it, and it must neither end the drag nor
        // send events a second time.
        _game.Tap(30, 0);
        Assert.Equal((new Vector3(30, 0, 3), "dragged"), (_toy.Object.Position, Assert.Single(_events)));
        _toy.StopDrag(new Vector3(-200, 0, 0));
        Assert.Equal(["dragged", "released"], _events);
    }

    void Finger(Action<int, Vector2> report, float x, float y)
    {
        // Offsets count from the centre of the display. All reports use finger 0, so press, move
        // and release form one gesture.
        report(0, _game.World.Display.Size / 2 + new Vector2(x, y) * Display.PointsPerUnit);
        _game.Frames(2);
    }
}
