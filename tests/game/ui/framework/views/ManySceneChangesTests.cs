namespace Zorvane.Tests;

/// <summary>Runs alone, because it measures the memory that all tests in the process share.</summary>
[CollectionDefinition(nameof(ManySceneChangesTests), DisableParallelization = true)]
[Collection(nameof(ManySceneChangesTests))]
public sealed class ManySceneChangesTests
{
    [Fact]
    public void Two_hundred_scene_changes_leak_nothing()
    {
        using var test = new ViewsWorld();
        test.AddScene("One", () => [new SceneObject { new ScreenA() }]);
        GameService.Data.ZVData.SelectLevel("TutorialPack", "Level2.json");
        test.AddScene("Two", () => [new SceneObject { new ScreenB() }]);
        test.Add<PopupA>(() =>
            new SceneObject
            {
                new PopupA { inTransition = ViewsWorld.HalfASecond },
                new TestInput(),
            }
        );
        string[] scenes = ["One", "Two", TWScene.GameScene];
        var cover = test.OpenCover();
        Change(12);
        var (counts, bytes) = Count();
        Change(201);
        var (countsAfter, bytesAfter) = Count();
        Assert.Equal(counts, countsAfter);
        // It may be less: shared buffers that earlier tests used are released at some later time.
        Assert.InRange(bytesAfter, 0, bytes + 50_000);

        void Change(int times)
        {
            for (var i = 0; i < times; i++)
            {
                Services.Scene.MoveToScene(scenes[i % scenes.Length], false, false);
                test.Until(() => !cover.Transitioning);
                // This popup is still showing when the next scene change closes it.
                test.Manager.RequestOverlay<PopupA>(null, disableInputs: true);
            }
            test.Game.Log.Clear();
            test.Game.Log.TrimExcess();
        }

        ((int Components, int Tweens, int Handlers) Counts, long Bytes) Count()
        {
            // Collect what earlier tests left now, not during the measurement.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            return (
                (
                    test.World.FindAll<Component>(includeInactive: true).Count,
                    test.World.Tweens.Count,
                    test.World.Display.Resized.Count + Services.State.GamePaused.Count
                ),
                GC.GetTotalMemory(forceFullCollection: true)
            );
        }
    }
}
