namespace Zorvane.Tests;

/// <summary>Runs when nothing else does, since all tests of a program share its memory.</summary>
[CollectionDefinition(nameof(ManySceneChangesTests), DisableParallelization = true)]
[Collection(nameof(ManySceneChangesTests))]
public sealed class ManySceneChangesTests
{
    [Fact]
    public void Two_hundred_changes_leave_nothing_behind()
    {
        using var test = new ViewsWorld();
        test.AddScene("One", () => [new SceneObject { new ScreenA() }]);
        (GameService.Data.ZVData.SelectedPack, GameService.Data.ZVData.SelectedLevel) = ("TutorialPack", "Level2.json");
        test.AddScene("Two", () => [new SceneObject { new ScreenB() }]);
        test.Add<PopupA>(() =>
            new SceneObject
            {
                new PopupA { inTransition = ViewsWorld.HalfASecond },
                new Knob(),
            }
        );
        string[] scenes = ["One", "Two", TWScene.GameScene];
        var cover = test.OpenCover();
        Change(12);
        var (things, bytes) = Count();
        Change(201);
        var (thingsAfter, bytesAfter) = Count();
        Assert.Equal(things, thingsAfter);
        // It may be less: shared buffers that earlier tests have used are given back in their own time.
        Assert.InRange(bytesAfter, 0, bytes + 50_000);

        void Change(int times)
        {
            for (var i = 0; i < times; i++)
            {
                Services.Scene.MoveToScene(scenes[i % scenes.Length], false, false);
                test.Until(() => !cover.Transitioning);
                // It is still on its way when the next change ends it.
                test.Manager.RequestOverlay<PopupA>(null, disableInputs: true);
            }
            test.Game.Log.Clear();
            test.Game.Log.TrimExcess();
        }

        ((int Components, int Tweens, int Handlers) Things, long Bytes) Count()
        {
            // What earlier tests have left goes now, not in the middle.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            return (
                (
                    test.World.FindAll<Component>(inactiveToo: true).Count,
                    test.World.Tweens.Count,
                    test.World.Display.Resized.Count + Services.State.GamePaused.Count
                ),
                GC.GetTotalMemory(forceFullCollection: true)
            );
        }
    }
}
