/*
 * Checks how a world loads, replaces and unloads scenes, runs background work and coexists with
 * other worlds. Scenes are registered as a name with a builder function; Load returns a handle
 * that is finished by a later frame, after which the tests look at its state, the objects that can
 * be found and the recorded events. RunsInRealTime decides whether slow work overlaps with frames
 * or is completed within them. TakeEvents and TakeError hand over what the shared TestWorld has
 * gathered so far.
 */
namespace Engine.Tests;

public sealed class SceneTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Called from inside the registered builders, so new objects are made at each load and not
    /// when the scene is registered.
    /// </summary>
    IEnumerable<SceneObject> Build(string name) =>
        [new SceneObject(name) { new HookRecorder { Events = _test.Events } }];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scene_replaces_the_previous_one(bool inBackground)
    {
        World.Scenes.Add("first", () => Build("first"));
        World.Scenes.Add("second", () => Build("second"));
        World.Scenes.Load("first");
        _test.Frames(1);
        var kept = World.Create("kept");
        // Exempts the object from the replacement, which would otherwise destroy it along with the
        // first scene.
        kept.KeepAcrossScenes();
        _test.TakeEvents();

        World.Scenes.SceneLoaded.Add(scene => _test.Events.Add($"notice:{scene.Name}"));
        var load = World.Scenes.Load("second", inBackground: inBackground);
        // Reads the active scene inside the callback, which proves that the switch has happened
        // before Done is raised.
        load.Done.Add(() => _test.Events.Add($"done:{World.Scenes.Active.Name}"));
        Assert.False(load.IsDone);
        _test.Frames(1);

        // The old scene is torn down before the new objects are created, and both notifications
        // come before the first started hook. The order is the same for both values of
        // inBackground.
        Assert.StartsWith(
            "first.disabled first.destroyed second.created second.enabled notice:second done:second second.started",
            _test.TakeEvents()
        );
        Assert.True(kept.Exists());
        Assert.Null(World.Find("first"));
    }

    [Fact]
    public void A_window_goes_on_while_a_scene_is_built_and_a_file_is_written()
    {
        World.RunsInRealTime = true;
        using var gate = new ManualResetEventSlim();
        // The wait ends after 20 seconds at the latest. A timeout gives an empty scene, so the
        // lookup at the end fails and the test does not hang.
        World.Scenes.Add("slow", () => gate.Wait(TimeSpan.FromSeconds(20)) ? Build("slow") : []);
        var load = World.Scenes.Load("slow", inBackground: true);
        var work = World.RunInBackground(() => gate.Wait(TimeSpan.FromSeconds(20)));
        // These frames return although both jobs are blocked at the gate; a world that waited for
        // them would get here only after the timeouts.
        _test.Frames(3);
        Assert.Equal((false, false), (load.IsDone, work.IsCompleted));
        gate.Set();
        // Finishing the load takes frames as well as time, so each poll runs one.
        Assert.True(SpinWait.SpinUntil(AreDone, TimeSpan.FromSeconds(20)));
        Assert.NotNull(World.Find("slow"));

        bool AreDone()
        {
            _test.Frames(1);
            return load.IsDone && work.IsCompleted;
        }
    }

    [Fact]
    public void Without_a_window_slow_work_takes_no_game_time()
    {
        // The spread enumerates the query at once, so the delay falls inside the builder.
        World.Scenes.Add("slow", () => [.. Build("slow").Select(Slowly)]);
        var load = World.Scenes.Load("slow", inBackground: true);
        // Outside real time the work is finished before the call returns, and an exception ends up
        // in the task and is not thrown at the caller.
        Assert.True(World.RunInBackground(() => Slowly(0)).IsCompletedSuccessfully);
        Assert.True(World.RunInBackground(() => throw new IOException()).IsFaulted);
        _test.Frames(1);
        Assert.True(load.IsDone);

        static T Slowly<T>(T result)
        {
            Thread.Sleep(50);
            return result;
        }
    }

    [Fact]
    public void Disposing_a_world_waits_until_background_work_has_finished_or_failed()
    {
        // A world of its own, because the test has to dispose it midway and then inspect the
        // tasks.
        var world = new World { RunsInRealTime = true };
        var slow = world.RunInBackground(() => Thread.Sleep(200));
        var failing = world.RunInBackground(() => throw new IOException());
        // Blocks until the sleeping job is over. The job that failed must neither stop the wait
        // nor make Dispose throw.
        world.Dispose();
        Assert.True(slow.IsCompleted && failing.IsFaulted);
    }

    [Fact]
    public void An_additive_scene_loads_and_unloads_without_affecting_others()
    {
        World.Scenes.Add("first", () => Build("first"));
        World.Scenes.Add("extra", () => Build("extra"));
        World.Scenes.Load("first");
        // Requested before the first load has finished; a single frame completes both, and the
        // additive one does not become the active scene.
        var load = World.Scenes.Load("extra", additive: true);
        _test.Frames(1);
        Assert.Equal("first", World.Scenes.Active.Name);
        Assert.NotNull(World.Find("extra"));

        World.Scenes.Unload(load.Scene!);
        _test.Frames(1);
        Assert.Null(World.Find("extra"));
        Assert.NotNull(World.Find("first"));
    }

    [Fact]
    public void A_scene_that_fails_leaves_the_old_one_loaded()
    {
        World.Scenes.Add("good", () => Build("good"));
        World.Scenes.Add("bad", () => throw new InvalidOperationException("no such hero"));
        World.Scenes.Load("good");
        _test.Frames(1);

        // The builder has to succeed before the old scene is given up. On failure the load still
        // counts as done, but its Scene is null.
        var load = World.Scenes.Load("bad");
        _test.Frames(1);
        Assert.Contains("no such hero", _test.TakeError());
        Assert.True(load.IsDone);
        Assert.Null(load.Scene);
        Assert.NotNull(World.Find("good"));

        // An unknown name fails within the call, with no frame needed.
        Assert.True(World.Scenes.Load("missing").IsDone);
        Assert.Contains("missing", _test.TakeError());

        // Returns an object that the world already holds. The load must be refused without
        // removing that object.
        World.Scenes.Add("taken", () => [World.Find("good")!]);
        World.Scenes.Load("taken");
        _test.Frames(1);
        Assert.Contains("already in a world", _test.TakeError());
        Assert.NotNull(World.Find("good"));
    }

    [Fact]
    public void A_scene_that_a_creation_hook_asks_for_waits_until_this_one_has_started()
    {
        var transit = new HookRecorder { Events = _test.Events };
        // Asks for another scene while this one is still being brought in. The request has to wait
        // for the next frame, or "transit" would be replaced before its started hook.
        transit.During["created"] = () => World.Scenes.Load("next");
        World.Scenes.Add("transit", () => [new SceneObject("transit") { transit }]);
        World.Scenes.Add("next", () => Build("next"));
        World.Scenes.Load("transit");
        _test.Frames(1);
        Assert.StartsWith("transit.created transit.enabled transit.started", _test.TakeEvents());
        _test.Frames(1);
        Assert.Equal("next", World.Scenes.Active.Name);
    }

    [Fact]
    public void A_world_can_run_another_inside_a_hook()
    {
        var maker = new HookRecorder { Events = _test.Events };
        World? inner = null;
        maker.During["frame"] = () =>
        {
            inner ??= new World();
            // Makes the outer world current again, so that the inner one can only become current
            // through its own Step.
            World.MakeCurrent();
            inner.Post(() => _test.Events.Add($"{World.Current == inner}"));
            inner.Step();
            _test.Events.Add($"{World.Current == World}");
            // The first frame leaves the inner world alive for reuse; the second disposes it and
            // checks that the outer world stays current.
            if (World.Time.Frame < 2)
                return;
            inner.Dispose();
            _test.Events.Add($"{World.Current == World}");
        };
        World.Add(new SceneObject("maker") { maker });
        _test.Frames(2);
        // The hook adds the results of its comparisons as text, so one failed check shows up as
        // "False".
        Assert.DoesNotContain("False", _test.TakeEvents());
    }

    [Fact]
    public async Task Worlds_run_side_by_side_on_threads_of_their_own()
    {
        var names = await Task.WhenAll(
            Enumerable
                .Range(0, 8)
                .Select(number =>
                    Task.Run(
                        () =>
                        {
                            using var world = new World();
                            // The builder names its object after the world that is current while
                            // it runs. Finding that name through the task's own world shows that
                            // the eight worlds did not mix.
                            world.Scenes.Add("scene", () => [new SceneObject($"{World.Current.GetHashCode()}")]);
                            world.Scenes.Load("scene", inBackground: true);
                            for (var i = 0; i < 50; i++)
                                world.Step();
                            return World.Current == world && world.Find($"{world.GetHashCode()}") is not null;
                        },
                        TestContext.Current.CancellationToken
                    )
                )
        );
        Assert.DoesNotContain(false, names);
    }
}
