namespace Zorvane.Tests;

/// <summary>The scene history that the back button uses.</summary>
public sealed class SceneHistoryTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    static void Move(params string[] scenes)
    {
        foreach (var scene in scenes)
            Services.Scene.MoveToScene(scene, immediateLoad: true, manuallyHideLoadingOverlay: false);
    }

    [Fact]
    public void A_move_during_another_one_changes_nothing()
    {
        GameService.Data.ZVData.SelectLevel("TutorialPack", "Level1.json");
        Services.Scene.MoveToScene("GameScene", false, false);
        Services.Scene.MoveToScene("LevelSelect", false, false);
        Services.Scene.GoBack(false);
        Assert.Equal((" > Test > GameScene", "GameScene"), ($"{Services.Scene}", Services.Scene.PreviousScene));
        _game.Seconds(1);
        Assert.Equal("GameScene", _game.World.Scenes.Active.Name);
        Move("LevelSelect");
        Assert.Equal("LevelSelect", Services.Scene.PreviousScene);
    }

    [Fact]
    public void Every_scene_change_is_tracked_even_to_the_same_scene()
    {
        _game.Seconds(1);
        Move("MainApp", "GameScene", "GameScene");
        Assert.Equal(
            ["MainApp", "GameScene", "GameScene"],
            _game
                .Log.Where(line => line.StartsWith("ScreenChange", StringComparison.Ordinal))
                .Select(line => line.Split(": ")[1])
        );
    }

    [Fact]
    public void Going_back_removes_the_later_scenes_from_the_history()
    {
        Move("MainApp", "GameMenu", "LevelSelect");
        Assert.Equal(" > Test > MainApp > GameMenu > LevelSelect", $"{Services.Scene}");
        Services.Scene.GoBack(immediate: true);
        Assert.Equal((" > Test > MainApp > GameMenu", "GameMenu"), ($"{Services.Scene}", Services.Scene.PreviousScene));
        Move("GameScene", "GameScene", "MainApp");
        Assert.Equal(" > Test > MainApp", $"{Services.Scene}");
        Services.Scene.GoBack(immediate: true);
        Assert.Equal("MainApp", Services.Scene.PreviousScene);

        Services.Scene.Reset();
        Move("ParentsArea");
        Assert.Equal(0, Services.Scene.HistoryLength);
    }

    [Fact]
    public void Going_back_never_returns_to_the_splash_scene()
    {
        Services.Scene.Reset();
        Move("SplashScene", "GameMenu");
        Services.Scene.GoBack(immediate: true);
        Assert.Equal("MainApp", Services.Scene.PreviousScene);
    }

    [Theory]
    [InlineData(SceneManager.CustomBackActionType.NULLIFY_ON_CALLBACK, 1)]
    [InlineData(SceneManager.CustomBackActionType.NULLIFY_ON_SCENE_LOAD, 2)]
    public void A_screen_can_have_its_own_back_action(SceneManager.CustomBackActionType type, int expected)
    {
        var calls = 0;
        Move("MainApp", "GameMenu");
        Services.Scene.OverrideBackButton(true, () => calls++, type);
        Services.Scene.GoBack(immediate: true);
        Services.Scene.GoBack(immediate: true);
        Assert.Equal(expected, calls);
        Move("GameMenu");
        Services.Scene.GoBack(immediate: true);
        Assert.Equal(expected, calls);
    }
}
