/*
 * Checks how a world creates, runs, copies and destroys scene objects, and how transforms behave
 * below a parent. Tree builds objects whose HookRecorder writes entries such as "a.created" to the
 * event list of the shared TestWorld; a test then runs frames and compares what TakeEvents
 * returns. TakeEvents also empties the list, so a comparison covers only what happened since the
 * previous one. xUnit makes a new instance for each test and disposes it afterwards, so worlds and
 * events do not carry over.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class LifecycleTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The result belongs to no world yet, so its hooks stay silent until World.Add or a copy
    /// brings it in. Children are added after the recorder, and nested calls give deeper trees.
    /// </summary>
    SceneObject Tree(string name, params SceneObject[] children)
    {
        var tree = new SceneObject(name) { new HookRecorder { Events = _test.Events } };
        foreach (var child in children)
            tree.Add(child);
        return tree;
    }

    [Fact]
    public void Hooks_run_in_their_order()
    {
        // Adding a whole tree runs one kind of hook over parent and child before the next kind
        // begins: both are created before either is enabled.
        World.Add(Tree("a", Tree("b")));
        Assert.Equal("a.created b.created a.enabled b.enabled", _test.TakeEvents());

        _test.Frames(1);
        Assert.Equal(
            "a.started b.started a.step b.step a.animate b.animate a.frame b.frame a.late b.late",
            _test.TakeEvents()
        );

        // At scale 0 the step hook drops out while animate, frame and late still run. Started is
        // missing too, because it already ran in the first frame.
        World.Time.Scale = 0;
        _test.Frames(1);
        Assert.Equal("a.animate b.animate a.frame b.frame a.late b.late", _test.TakeEvents());

        // Destroy only marks the tree, and the hooks follow at the end of the frame. EndsWith
        // leaves open which other hooks run earlier in that frame.
        World.Find("a")!.Destroy();
        _test.Frames(1);
        Assert.EndsWith("a.disabled b.disabled a.destroyed b.destroyed", _test.TakeEvents());
    }

    [Fact]
    public void A_component_disabled_on_creation_starts_when_it_is_first_enabled()
    {
        var recorder = new HookRecorder { Events = _test.Events };
        // The action runs inside the created hook, before the enabling stage, so two whole frames
        // add nothing after "a.created".
        recorder.During["created"] = () => recorder.Enabled = false;
        World.Add(new SceneObject("a") { recorder });
        _test.Frames(2);
        Assert.Equal("a.created", _test.TakeEvents());

        recorder.Enabled = true;
        _test.Frames(1);
        Assert.Equal("a.enabled a.started a.step a.animate a.frame a.late", _test.TakeEvents());
    }

    [Fact]
    public void A_template_runs_no_hook_and_its_copy_is_active_when_the_call_returns()
    {
        var template = Tree("hero", Tree("hat"));
        Assert.Empty(_test.Events);

        // The copy gets another name so that the later lookup of "hero" cannot find it by mistake.
        var copy = template.Copy(name: "first");
        Assert.True(copy.ActiveInTree);
        Assert.NotSame(template.Get<HookRecorder>(), copy.Get<HookRecorder>());
        Assert.False(template.Require<HookRecorder>().IsActive);

        // A copy takes over the inactive state. It is in the world but Find skips it until Active
        // is set, which is why the same lookup gives null first and the copy afterwards.
        template.Active = false;
        var hidden = template.Copy();
        Assert.Null(World.Find("hero"));
        hidden.Active = true;
        Assert.Same(hidden, World.Find("hero"));
    }

    /// <summary>
    /// Holds a reference in each shape that copying has to handle: a single field, an array, a list
    /// and a dictionary, next to a signal and plain numbers.
    /// </summary>
    sealed class Linked : Component
    {
        public SceneObject? Inside;
        public Component[] Several = [];
        public List<SceneObject> Outside = [];
        public Dictionary<string, Component> Named = [];
        public Signal Pressed = new();
        public int Number { get; set; }

        /// <summary>
        /// Excludes the property from copying: the original holds 7 and the copy ends up with 0,
        /// whereas Number keeps its 5.
        /// </summary>
        [NotAuthored]
        public int Count { get; set; }
    }

    [Fact]
    public void A_copy_has_the_authored_fields_and_points_into_its_own_tree()
    {
        var other = World.Create("other");
        var original = World.Create("original");
        var child = World.Create("child", original);
        var link = original.Add<Linked>();
        (link.Inside, link.Several, link.Number, link.Count) = (child, [link], 5, 7);
        // This object lies outside the copied tree, so the copy must keep pointing at the very
        // same one, though in a list of its own.
        link.Outside.Add(other);
        link.Named["self"] = link;
        // Subscribers are not carried over; the copy's signal has a count of 0.
        link.Pressed.Add(() => { });

        var copy = original.Copy().Require<Linked>();

        Assert.Same(copy.Object.Find("child"), copy.Inside);
        Assert.Same(copy, copy.Several[0]);
        Assert.Same(copy, copy.Named["self"]);
        // Redirecting the copy's references must not write into the original's dictionary.
        Assert.Same(link, link.Named["self"]);
        Assert.Same(other, copy.Outside[0]);
        Assert.NotSame(link.Outside, copy.Outside);
        Assert.Equal((5, 0, 0), (copy.Number, copy.Count, copy.Pressed.Count));
    }

    [Fact]
    public void A_destroyed_object_exists_until_the_end_of_the_frame_but_is_not_found()
    {
        var target = World.Add(Tree("a"));
        target.Destroy();
        // A repeated call has no further effect: the count below expects a single destroyed event.
        target.Destroy();
        Assert.True(target.Exists());
        Assert.Null(World.Find<HookRecorder>());

        _test.Frames(1);
        Assert.False(target.Exists());
        Assert.Equal(1, _test.Events.Count(text => text == "a.destroyed"));

        var second = World.Add(Tree("b"));
        // Destroying immediately skips the wait for the end of the frame, so object and component
        // are gone when the call returns.
        second.Destroy(immediately: true);
        Assert.False(second.Exists());
        Assert.False(second.Get<HookRecorder>().Exists());
    }

    [Fact]
    public void A_destroyed_component_is_not_found_while_it_still_exists()
    {
        var target = World.Add(Tree("a"));
        var last = target.Require<HookRecorder>();
        last.Destroy();
        Assert.True(last.Exists());
        Assert.Null(World.Find<HookRecorder>());
        // GetOrAdd passes over the dying recorder, although it still exists, and adds a new one.
        Assert.NotSame(last, target.GetOrAdd<HookRecorder>());
    }

    [Fact]
    public void A_destroy_hook_can_move_a_child_out_and_children_that_it_adds_are_destroyed()
    {
        var saved = Tree("saved");
        var dying = World.Add(Tree("dying", saved));
        var late = new HookRecorder();
        // Runs in the middle of the destruction. The child moved to the root escapes it, while the
        // object added to the dying parent is swept up in the same call.
        dying.Require<HookRecorder>().During["destroyed"] = () =>
        {
            saved.SetParent(null);
            dying.Add(new SceneObject("late") { late });
        };
        dying.Destroy(immediately: true);
        Assert.False(late.Exists());
        Assert.Same(saved.Get<HookRecorder>(), World.Find<HookRecorder>());
        // Discards the events of creation and destruction, so that the comparison shows a first
        // full frame of the survivor, starting with its started hook.
        _test.TakeEvents();
        _test.Frames(1);
        Assert.Equal("saved.started saved.step saved.animate saved.frame saved.late", _test.TakeEvents());
    }

    [Fact]
    public void An_object_or_component_cannot_be_added_twice()
    {
        var target = World.Add(Tree("a"));
        Assert.Throws<InvalidOperationException>(() => World.Add(target));
        // The collection initializer calls Add, which refuses a component that already has an
        // object.
        Assert.Throws<InvalidOperationException>(() => new SceneObject { target.Require<HookRecorder>() });
    }

    [Fact]
    public void An_exception_ends_only_the_hook_that_it_happened_in()
    {
        var broken = new HookRecorder { Events = _test.Events };
        broken.During["frame"] = () => throw new InvalidOperationException("oh");
        World.Add(new SceneObject("broken") { broken });
        World.Add(Tree("sound"));
        // The log's own listener throws as well, so reporting the first exception causes a second
        // one. Neither may keep "sound", which was added after "broken", from getting its frame
        // hook.
        World.Log.Written += (_, _) => throw new InvalidOperationException("unreadable");
        _test.Frames(1);
        Assert.Contains("sound.frame", _test.Events);
        Assert.Contains("oh", _test.TakeError());
    }

    [Fact]
    public void Objects_created_and_deactivated_while_hooks_run_join_and_leave_cleanly()
    {
        var maker = new HookRecorder { Events = _test.Events };
        var made = Tree("made");
        var victim = World.Add(Tree("victim"));
        maker.During["frame"] = () =>
        {
            victim.Active = false;
            // The hook runs in both frames, and adding the object again would throw.
            if (made.World is null)
                World.Add(made);
        };
        var first = new SceneObject("maker") { maker };
        World.Add(first);
        _test.Frames(1);
        // Drops the first frame, in which the victim could still run hooks before the maker
        // deactivated it.
        _test.TakeEvents();
        _test.Frames(1);
        var events = _test.TakeEvents();
        Assert.Contains("made.frame", events);
        Assert.DoesNotContain("victim", events);
    }

    [Fact]
    public void A_new_parent_keeps_the_world_transform_or_the_local_one()
    {
        var parent = World.Add(new SceneObject("parent", at: new(10, 0, 0), angle: 90, scale: 2));
        var child = World.Add(new SceneObject("child", at: new(1, 2, 0)));

        child.SetParent(parent);
        TestWorld.AssertNear(new(1, 2, 0), child.Position);
        // The parent has scale 2, so keeping a world scale of 1 means that the child's local scale
        // becomes a half.
        TestWorld.AssertNear(Vector3.One, child.WorldScale);

        child.SetParent(null);
        child.SetParent(parent, keepWorldTransform: false);
        // The local position (1, 2, 0) is doubled to (2, 4, 0), turned by 90 degrees to (-4, 2, 0)
        // and moved by 10 along x, which gives (6, 2, 0).
        TestWorld.AssertNear(new(6, 2, 0), child.Position);
    }

    [Fact]
    public void Whole_numbers_stay_whole_below_a_scaled_parent()
    {
        var cell = World.Add(new SceneObject("cell", at: new(216, 54, 0), scale: 54));
        for (var x = -20; x < 60; x++)
        {
            var target = World.Add(new SceneObject("target", at: new(x * 54, 0, 0)));
            target.SetParent(cell);
            // Compared exactly, without a tolerance: converting to the cell's local space and back
            // must not leave rounding errors. With x = 5, 270 becomes (270 - 216) / 54 = 1 and
            // must return as 270.
            Assert.Equal(new Vector3(x * 54, 0, 0), target.Position);
        }
    }

    [Fact]
    public void A_positive_angle_about_z_is_counter_clockwise_and_yaw_clockwise_from_above()
    {
        var target = new SceneObject { LocalAngles = new(0, 0, 90) };
        TestWorld.AssertNear(Vector3.UnitY, target.PointToWorld(Vector3.UnitX));
        target.LocalAngles = new(0, 90, 0);
        TestWorld.AssertNear(-Vector3.UnitZ, target.PointToWorld(Vector3.UnitX));

        // Reading LocalAngles has to undo Space.Rotation, also with three angles at once and a yaw
        // beyond 90 degrees.
        target.LocalRotation = Space.Rotation(new(20, -130, 40));
        TestWorld.AssertNear(new(20, -130, 40), target.LocalAngles, 0.01f);
    }
}
