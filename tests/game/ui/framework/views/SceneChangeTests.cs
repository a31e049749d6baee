using System.Numerics;
using static Lattix.AbstractView.ShowingTypes;

namespace Zorvane.Tests;

public sealed class SceneChangeTests
{
    static readonly Type _coverType = typeof(StateCompleteTransitionOverlay);

    /// <summary>Creates two scenes with one screen each, and opens the cover overlay and the first screen.</summary>
    static ViewsWorld Begin(byte[]? film = null)
    {
        var test = new ViewsWorld(film);
        test.AddScene("One", () => [new SceneObject { new ScreenA() }]);
        test.AddScene("Two", () => [new SceneObject { new ScreenB() }]);
        test.OpenCover();
        test.Manager.RequestView<ScreenA>();
        test.TakeEvents();
        return test;
    }

    static StateCompleteTransitionOverlay Cover(ViewsWorld test) =>
        test.Manager.GetOverlay<StateCompleteTransitionOverlay>()!;

    [Fact]
    public void One_wipe_covers_both_the_empty_scene_and_the_load_of_the_next()
    {
        using var test = Begin();
        test.Manager.RequestOverlay<PopupA>();
        test.Frames(2);
        test.Game.Log.Clear();

        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        var shown = test.World.Time.Now;
        test.Until(() => Cover(test).IsCovering is false);
        Assert.InRange(test.World.Time.Now - shown, 0.49, 0.53);
        test.Until(() => !Cover(test).Transitioning);

        string[] steps =
        [
            "RequestScene:: Trying to move to scene EmptyScene loadType:LoadAsync",
            $"SHOW LOADING {test.World.Files.ShippedFolder}/Video/ZVWIPE.mp4",
            "Transition Start!",
            "> ScreenA hiding",
            "> ScreenA closed",
            "Scene \"EmptyScene\"",
            "> PopupA closed",
            "RequestScene:: Trying to move to scene Two loadType:LoadAsync",
            "Already Loaded",
            "Scene \"Two\"",
            "> ScreenB showing",
            "> ScreenB shown",
            "> ScreenB opened",
            "Video transition completed",
        ];
        Assert.Equal(steps, test.Game.Log.Where(steps.Contains));
    }

    [Fact]
    public void A_scene_change_resumes_the_game_and_unloads_the_old_scenes_assets()
    {
        using var test = Begin();
        var hero = GameService.Resources.Load<Atlas>("heroes", "rennic");
        Assert.True(hero.Exists());
        Services.State.PauseGame(true);
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        Assert.False(hero.Exists() || Services.State.IsPaused());
    }

    public static TheoryData<string, byte[]> Films =>
        new()
        {
            { "of the usual length", TestVideo.Make(24, 60) },
            { "too short to cover anything", TestVideo.Make(5, 60) },
            { "over before it has opened", TestVideo.Make(14, 60) },
            { "broken", [1, 2, 3] },
            { "not there", [] },
        };

    [Theory]
    [MemberData(nameof(Films))]
    public void The_cover_hides_the_screen_and_opens_again_whatever_its_video_is_like(string what, byte[] film)
    {
        _ = what;
        using var test = Begin(film);
        test.Game.Errors.Clear();
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => Cover(test).IsCovering);
        var image = Cover(test).Object.Require<RawImage>("UICanvas/Image");
        Assert.True(image.Texture is null ? image.Color.A == 1 : film.Length > 0);
        test.Until(() => !Cover(test).Transitioning);
        Assert.True(test.Manager.IsViewShowing<ScreenB>());
        Assert.Equal("Two", test.World.Scenes.Active.Name);
    }

    [Fact]
    public void A_stalled_video_times_out()
    {
        using var test = Begin();
        Cover(test).Object.Require<VideoPlayer>("Video Player").Enabled = false;
        Services.Scene.MoveToScene("Two", false, false);
        test.Seconds(1.9);
        Assert.False(Cover(test).IsCovering);
        test.Seconds(0.2);
        Assert.True(Cover(test).IsCovering);
        test.Until(() => !Cover(test).Transitioning);
        Assert.True(test.Manager.IsViewShowing<ScreenB>());
    }

    [Fact]
    public void The_cover_blocks_all_pointers_during_a_wipe()
    {
        using var test = Begin();
        var middle = test.World.Display.Size / 2;
        Assert.Null(test.World.Ui.HitTest(middle));
        Cover(test).ShowLoading(false);
        foreach (var point in (Vector2[])[Vector2.One, middle, test.World.Display.Size - Vector2.One])
        {
            test.Frames(1);
            Assert.True(test.World.Ui.HitTest(point)?.Object.IsSelfOrDescendantOf(Cover(test).Object));
        }
        test.Until(() => Cover(test).IsCovering);
        Cover(test).HideLoading();
        test.Until(() => !Cover(test).Transitioning);
        Assert.Null(test.World.Ui.HitTest(middle));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(0.4)]
    public void A_scene_change_cancels_a_screen_change(double later)
    {
        using var test = Begin();
        test.Add<ScreenC>(() => new SceneObject { new ScreenC { outTransition = ViewsWorld.HalfASecond } });
        test.Manager.RequestView<ScreenC>();
        test.Manager.RequestView<ScreenA>();
        test.Seconds(later);
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        test.Until(() => !Cover(test).Transitioning);
        Assert.Equal(
            ["ScreenB", "StateCompleteTransitionOverlay"],
            test.World.Find("Views")!.Children.Select(view => view.Name).Order()
        );
        Services.Scene.MoveToScene("One", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenA>());
    }

    [Fact]
    public void A_screen_that_shows_immediately_does_not_open_once_a_scene_change_has_started()
    {
        using var test = Begin();
        test.Add<ScreenB>(() => new SceneObject { new ScreenB { outTransition = ViewsWorld.HalfASecond } });
        test.Add<ScreenC>(() => new SceneObject { new ScreenC { showingType = ShowImmediately } });
        test.Manager.RequestView<ScreenB>();
        test.Manager.ViewClosed.Add(_ => test.Manager.RequestScene(LoadSceneType.LoadAsync, "One", null));
        test.Manager.RequestView<ScreenC>();
        Assert.Null(test.Manager.RequestView<ScreenA>());
        test.Until(() => test.Manager.IsViewShowing<ScreenA>());
        Assert.DoesNotContain("ScreenC", test.TakeEvents());
    }

    [Theory]
    [InlineData(0.05, "on its way")]
    [InlineData(0.4, "closed")]
    [InlineData(0.9, "released")]
    [InlineData(1.1, "opening")]
    public void A_scene_change_takes_over_a_wipe_between_sections(double after, string when)
    {
        using var test = Begin();
        var cover = Cover(test);
        cover.ShowLoading(false);
        // Released after 0.8 s, it opens after 1 s.
        test.Seconds(Math.Min(after, 0.8));
        if (after > 0.8)
        {
            cover.HideLoading();
            test.Seconds(after - 0.8);
        }
        Assert.Equal((when is "closed" or "released", true), (cover.IsCovering, cover.Transitioning));
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        Assert.True(cover.IsCovering);
        test.Until(() => !cover.Transitioning);
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.6)]
    [InlineData(5)]
    public void A_scene_change_may_start_before_the_last_wipe_has_ended(double after)
    {
        using var test = Begin();
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        test.Seconds(after);
        Services.Scene.MoveToScene("One", false, false);
        test.Until(() => !test.Manager.IsViewShowing<ScreenB>());
        Assert.True(Cover(test).IsCovering);
        test.Until(() => test.Manager.IsViewShowing<ScreenA>());
        test.Until(() => !Cover(test).Transitioning);
    }

    [Fact]
    public void A_wipe_between_sections_covers_raises_its_event_and_opens()
    {
        using var test = Begin();
        var cover = Cover(test);
        cover.OnTransitionShown.Add(() => ViewsWorld.Record(cover, "covers"));
        cover.ShowLoading(false);
        cover.ShowLoading(false);
        cover.HideLoading();
        test.Seconds(3);
        Assert.True(cover.IsCovering);
        cover.HideLoading();
        test.Seconds(0.15);
        Assert.True(cover.IsCovering);
        test.Seconds(0.3);
        Assert.False(cover.Transitioning);
        Assert.Equal("StateCompleteTransitionOverlay covers", test.TakeEvents());
        Assert.True(test.Manager.IsViewShowing<ScreenA>());
    }

    [Fact]
    public void A_screen_that_lifts_the_cover_itself_is_waited_for()
    {
        using var test = Begin();
        Services.Scene.MoveToScene("Two", false, true);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        test.Seconds(3);
        Assert.True(Cover(test).IsCovering);
        Cover(test).HideLoading();
        test.Until(() => !Cover(test).Transitioning);
    }

    [Theory]
    [InlineData("setup", false)]
    [InlineData("start", false)]
    [InlineData("end", false)]
    [InlineData("end", true)]
    [InlineData("hide", false)]
    public void A_screen_that_throws_does_not_leave_the_cover_closed(string step, bool hasClip)
    {
        using var test = Begin();
        test.AddScene(
            "Failing",
            () =>
                [
                    new SceneObject
                    {
                        new FailingScreen { FailsIn = step, inTransition = hasClip ? ViewsWorld.HalfASecond : null },
                    },
                ]
        );
        Services.Scene.MoveToScene("Failing", false, manuallyHideLoadingOverlay: true);
        test.Until(() => test.World.Scenes.Active.Name == "Failing");
        if (step == "hide")
            Cover(test).HideLoading();
        test.Until(() => !Cover(test).Transitioning);
        Services.Scene.MoveToScene("Two", false, false);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        Assert.Contains(step, test.Game.TakeError());
    }

    [Fact]
    public void A_scene_that_fails_to_load_does_not_block_the_next()
    {
        using var test = Begin();
        test.AddScene("Broken", () => throw new InvalidDataException("broken"));
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Broken", _coverType);
        test.Until(() => test.Game.Errors.Count > 0);
        Assert.Contains("Broken", test.Game.TakeError());
        test.Until(() => !Cover(test).Transitioning);
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Nowhere", _coverType);
        test.Until(() => test.Game.Errors.Count > 0);
        Assert.Contains("Nowhere", test.Game.TakeError());
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Two", _coverType);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
    }

    [Fact]
    public void Of_two_requests_the_second_is_dropped()
    {
        using var test = Begin();
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Two", _coverType);
        test.Manager.RequestSceneWithView<ScreenC>(LoadSceneType.LoadAsync, "One");
        Assert.Contains("REQUESTED SCENE One BUT CANT MOVE FORWARD", test.Game.Log);
        test.Until(() => test.Manager.IsViewShowing<ScreenB>());
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "One", _coverType);
        test.Until(() => test.Manager.CurrentScreen is ScreenA or ScreenC);
        Assert.True(test.Manager.IsViewShowing<ScreenA>());
    }

    [Fact]
    public void No_screen_opens_in_a_scene_that_is_being_left()
    {
        using var test = Begin();
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Two", null);
        Assert.Null(test.Manager.RequestView<ScreenC>());
        test.Frames(2);
        Assert.True(test.Manager.IsViewShowing<ScreenB>());
    }

    [Fact]
    public void A_scene_opens_the_requested_view_else_its_own_views_else_its_starting_view()
    {
        using var test = Begin();
        var data = new SObject();
        test.Manager.SetDataForView<ScreenB>(data);
        test.Manager.RequestSceneWithView<ScreenC>(LoadSceneType.LoadAsync, "Two");
        test.Frames(3);
        Assert.True(test.Manager.IsViewShowing<ScreenC>());

        test.Manager.RequestSceneWithOverlay<PopupA>(LoadSceneType.LoadAdditive, "One");
        test.Frames(5);
        Assert.True(test.Manager.GetOverlay<PopupA>()!.IsShowing);
        Assert.Equal(2, test.World.Scenes.Loaded.Count);

        test.Manager.RequestScene(LoadSceneType.Load, "Two", null);
        test.Frames(3);
        Assert.Same(data, ((ScreenB)test.Manager.CurrentScreen!).Data);

        test.AddScene(TWScene.SplashScene);
        test.Manager.RequestScene(LoadSceneType.Load, TWScene.SplashScene, null);
        test.Frames(3);
        Assert.True(test.Manager.IsOverlayShowing<SplashScreenView>());
    }

    [Fact]
    public void An_immediate_scene_load_cancels_a_pending_scene_change()
    {
        using var test = Begin();
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "One", _coverType);
        test.Manager.RequestSceneImmediately("Two");
        test.Frames(2);
        Assert.True(test.Manager.IsViewShowing<ScreenB>());
        test.Until(() => !Cover(test).Transitioning);
        Assert.Equal("Two", test.World.Scenes.Active.Name);
    }

    [Fact]
    public void Of_many_changes_at_any_moment_the_last_one_wins()
    {
        using var test = Begin();
        test.Add<ScreenA>(() => new SceneObject { new ScreenA { outTransition = ViewsWorld.HalfASecond } });
        test.AddScene("One", () => [new SceneObject { new ScreenA { outTransition = ViewsWorld.HalfASecond } }]);
        var random = new Random(1);
        for (var round = 0; round < 200; round++)
        {
            var asked = new List<string>();
            for (var change = random.Next(2, 5); change > 0; change--)
            {
                var (scene, isImmediate) = (random.Next(2) == 0 ? "One" : "Two", random.Next(2) == 0);
                // Only an immediate change interrupts another.
                if (isImmediate || !test.Manager.IsChangingScene)
                    asked.Add($"{scene}{(isImmediate ? " at once" : "")}");
                Services.Scene.MoveToScene(scene, isImmediate, manuallyHideLoadingOverlay: false);
                test.Frames(random.Next(2) == 0 ? random.Next(5) : random.Next(120));
            }
            test.Seconds(4);
            var last = asked[^1][..3];
            Assert.Equal(
                (round, last, last == "One" ? nameof(ScreenA) : nameof(ScreenB), false),
                (round, test.World.Scenes.Active.Name, test.Manager.CurrentScreen?.Name, Cover(test).Transitioning)
            );
        }
    }

    [Fact]
    public void A_cover_that_opens_or_closes_during_the_change_neither_shortens_nor_stops_it()
    {
        using var test = Begin();
        test.Manager.RequestOverlayClose(_coverType);
        var cover = test.Manager.RequestOverlay<StateCompleteTransitionOverlay>();
        test.Manager.RequestScene(LoadSceneType.LoadAsync, "Two", _coverType);
        test.Frames(5);
        Assert.True(test.Manager.IsViewShowing<ScreenA>());
        Assert.False(cover.IsCovering);
        test.Manager.RequestOverlayClose(_coverType);
        test.Frames(3);
        Assert.True(test.Manager.IsViewShowing<ScreenB>());
    }
}
