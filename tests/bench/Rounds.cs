using System.Diagnostics;
using Desktop;
using Engine;
using Tarnwick;
using Zorvane;
using Zorvane.Racing;

namespace Bench;

/// <summary>
/// Plays round after round in the real window, each through a coding level, the track designer and a race, and compares
/// what the game holds in the end with what it held after the second round.
/// </summary>
sealed class Rounds(World world, Window window, Graphics graphics)
{
    const int Count = 20;

    /// <summary>The rounds in which everything is loaded that the game then keeps.</summary>
    const int WarmUpRounds = 2;

    /// <summary>Enough frames to free every unused resource, since each one frees a few.</summary>
    const int SweepFrames = 100;

    /// <summary>The amounts that the game holds; or how much they have grown, where 1 is not at all.</summary>
    public readonly record struct Amounts(
        double Heap,
        double Components,
        double Textures,
        double Meshes,
        double Shaders,
        double Resident
    )
    {
        public static Amounts operator /(Amounts a, Amounts b) =>
            new(
                a.Heap / b.Heap,
                a.Components / b.Components,
                a.Textures / b.Textures,
                a.Meshes / b.Meshes,
                a.Shaders / b.Shaders,
                a.Resident / b.Resident
            );
    }

    int _frame;

    /// <summary>
    /// Rendering in software takes most of the time, so only some frames are rendered: more of them in the first rounds,
    /// which show each model in every level of detail.
    /// </summary>
    int _framesPerRender = 5;

    public static Amounts Measure() =>
        FreshGame.Measure(static world =>
        {
            using var window = new Window(world, "Bench", 640, 360);
            return new Rounds(world, window, (Graphics)world.RenderBackend!).Run();
        });

    Amounts Run()
    {
        Game.Begin(world);
        Until(() => world.Find<TitleView>() is not null);
        GameService.FileManager.LoadSaveData();
        GameService.DownloadManager.StartDownloadingPacks();
        Play(WarmUpRounds);
        var before = Weigh();
        _framesPerRender = 60;
        Play(Count - WarmUpRounds);
        return Weigh() / before;
    }

    void Play(int rounds)
    {
        for (var round = 0; round < rounds; round++)
        {
            PlayLevel();
            DesignTrack();
            Race();
            Open(TWScene.MainApp);
        }
    }

    /// <summary>Lets a level play itself, up to the list of levels that follows it.</summary>
    void PlayLevel()
    {
        var progress = GameService.Data.ZVData;
        progress.SelectLevel(ZVData.TUTORIAL_PACK_NAME, "Level1.json");
        progress.AutoTestEnabled = true;
        Open(TWScene.GameScene);
        Until(() => world.Scenes.Active.Name == TWScene.LevelSelect);
        progress.AutoTestEnabled = false;
        UntilSettled();
    }

    /// <summary>Fills a track's gaps and test-drives it, which leads to the show room.</summary>
    void DesignTrack()
    {
        new DesignerChoice("RacingTutorialPack/Level1").Select();
        Open(TWScene.TrackDesigner);
        var designer = world.Find<TrackDesignerEngine>()!;
        Until(() => designer.IsEditing);
        designer.Grid.UsableTiles.ForEach(designer.Grid.PlaceAUsableTileOnGrid);
        designer.PlayButtonPressed();
        Until(() => world.Scenes.Active.Name == TWScene.VehicleSelector);
        UntilSettled();
    }

    /// <summary>Races on the track from the designer, up to the result.</summary>
    void Race()
    {
        Open(TWScene.RacingScene);
        var race = world.Find<RacingGameEngine>()!;
        Until(() => race.State == RacingGameEngine.RacingState.Racing);
        var driver = new ScriptedDriver(race.Vehicle!, race.TrackBuilder);
        Until(() =>
        {
            if (race.State == RacingGameEngine.RacingState.Racing)
                race.Vehicle!.ControlSteer(driver.Steer() ?? 0);
            return Services.View.GetOverlay<RacingCompleteOverlay>() is { IsSettingUp: false };
        });
    }

    /// <summary>Counts what is left once everything unused has been freed.</summary>
    Amounts Weigh()
    {
        // What finalizers release needs a second pass.
        for (var pass = 0; pass < 2; pass++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            for (var frame = 0; frame < SweepFrames; frame++)
                Step(draw: true);
        }
        return new Amounts(
            GC.GetTotalMemory(forceFullCollection: true),
            world.FindAll<Component>(includeInactive: true).Count,
            graphics.TextureCount,
            graphics.MeshCount,
            graphics.ShaderCount,
            Environment.WorkingSet
        );
    }

    void Open(string scene)
    {
        Services.Scene.MoveToScene(
            scene,
            immediateLoad: false,
            manuallyHideLoadingOverlay: scene is TWScene.GameScene or TWScene.RacingScene
        );
        Until(() => world.Scenes.Active.Name == scene);
        UntilSettled();
    }

    void UntilSettled() =>
        Until(() =>
            Services.View is { IsChangingScene: false, CurrentScreen: { IsSettingUp: false, IsHiding: false } }
        );

    void Until(Func<bool> condition)
    {
        for (var clock = Stopwatch.StartNew(); !condition(); Step(draw: _frame++ % _framesPerRender == 0))
            if (clock.Elapsed.TotalMinutes > 2)
                throw new TimeoutException($"The game is stuck in {world.Scenes.Active.Name}.");
    }

    void Step(bool draw)
    {
        world.Step(draw);
        if (draw)
            window.Present();
    }
}
