using System.Numerics;
using Zorvane.Core;

namespace Zorvane.Tests;

public class EngineTests(SmallBundles bundles)
{
    static Section Over(string row) => new("Forward", "..........", "..........", row, "##########");

    static ZVData Progress => GameService.Data.ZVData;

    [Fact]
    public void SectionsAddUpAndReplayingOneTakesItsStarsOff()
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H.*....@.E"), Over("H*..*....E"));
        level.Play();
        level.Until("StageComplete");
        Assert.Equal("Started@0 GameCelebrate@5 StageComplete@7", level.TakeTimes());
        level.Engine.StartNextSection();
        level.Until("StageLoaded");
        Assert.Equal("LevelLoaded Waits StageLoaded", level.TakeEvents());
        Assert.Equal((1, 1), (level.Engine.CurrentSection, level.Engine.TotalSections));

        for (var run = 0; run < 2; run++)
        {
            level.Play();
            level.Until("GameComplete");
            Assert.Equal((3, 1), (level.Engine.StarsCollected, level.Engine.EmblemsCollected));
            Assert.Equal("Started@0 GameCelebrate@5 GameComplete@7", level.TakeTimes());
            level.Engine.RewindWhenLevelComplete();
            level.Engine.RewindWhenLevelComplete();
            Assert.Equal(1, level.Engine.StarsCollected);
            level.Until("Reset");
            Assert.Equal("Replayed Rewinding Stopped Reset", level.TakeEvents());
        }
        var saved = Progress.GetCurrentSaveDataForLevel()!;
        Assert.Equal((true, 3, 1), (saved.Completed, saved.StarsCollected, saved.EmblemsCollected));
        Assert.True(Progress.GetLevelSaveDataForPack(PlayedLevel.Pack)[1].Unlocked);
    }

    [Fact]
    public void ASolvedLevelIsSavedBeforeTheHeroCheers()
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H.*......E"), Over("H.*......E"));
        level.Play();
        level.Until("StageComplete");
        Assert.Equal(0, SavedStars());
        level.Engine.StartNextSection();
        level.Until("StageLoaded");
        level.Play();
        level.Until("GameCelebrate");
        Assert.Equal(2, SavedStars());

        // What a power cut leaves.
        static int? SavedStars() =>
            Services
                .Save.LoadUserProfile(0)
                .DifficultySaveData![(int)Difficulty.Hard]
                .PackSaveData.Find(static pack => pack.PackName == PlayedLevel.Pack)
                ?.Levels[0]
                .StarsCollected;
    }

    [Fact]
    public void ALevelCanBeginAgain()
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H.*......E"), Over("H*..*....E"));
        level.Play();
        level.Until("StageComplete");
        level.Engine.StartNextSection();
        level.Until("StageLoaded");
        level.TakeEvents();
        level.Engine.Restart();
        level.Until("StageLoaded");
        Assert.Equal((0, 0), (level.Engine.CurrentSection, level.Engine.StarsCollected));
        level.Play();
        level.Until("StageComplete");
        Assert.Equal(1, level.Engine.StarsCollected);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheAutomaticModesPlayAWholeLevel(bool isFast)
    {
        using var level = new PlayedLevel(
            Difficulty.Easy,
            (progress, _) => (progress.AutoTestEnabled, progress.DebugBalancing) = (!isFast, isFast),
            Over("H........E"),
            Over("H........E")
        );
        level.Until("StageComplete");
        level.Engine.StartNextSection();
        level.Until("GameComplete");
        Assert.Equal(isFast ? 3 : 1, level.World.Time.Scale);
    }

    [Theory]
    [InlineData("no sections")]
    [InlineData("no start")]
    [InlineData("unknown hero")]
    public void AnUnplayableLevelLeadsBackToTheList(string problem)
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) =>
            {
                var hard = document.DifficultyLayout![(int)Difficulty.Hard];
                if (problem == "unknown hero")
                    document.SelectedCharacter = "Nobody";
                else if (problem == "no sections")
                    hard.Sections = [];
                else
                    hard.Sections![0].Data!.ForEach(static cell => cell.Type = ItemType.None);
            },
            Over("H........E")
        );
        level.Game.TakeError();
        Assert.True(level.Engine.CanExitLevel());
        Assert.False(level.Engine.CanRewind());
        level.Game.Until(() => level.World.Scenes.Active.Name == TWScene.LevelSelect);
    }

    [Theory]
    [InlineData(Difficulty.Easy, 0)]
    [InlineData(Difficulty.Hard, 0)]
    [InlineData(Difficulty.Easy, 1)]
    [InlineData(Difficulty.Hard, 1)]
    public void ColumnsWithoutASlotRecordGetAClosedForward(Difficulty difficulty, int shortSection)
    {
        using var level = new PlayedLevel(
            difficulty,
            (_, document) =>
                document.GetLayout((int)difficulty).Sections![shortSection].Instructions!.RemoveRange(4, 6),
            Over("H........E"),
            Over("H........E")
        );
        if (shortSection == 1)
        {
            level.Engine.StartNextSection();
            level.Until("StageLoaded");
        }
        Assert.All(
            level.Bar.GetAllInstructions().Skip(4),
            slot => Assert.Equal(("ForwardInstruction", false), (slot.Instruction, slot.Enabled))
        );
        level.Play();
        level.Until("GameCelebrate");
    }

    [Theory]
    [InlineData("")]
    [InlineData("Gone.json")]
    public void AMissingLevelLeadsBackToTheList(string selected)
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H........E"));
        Progress.SelectedLevel = selected;
        level.Engine.Load(() => Assert.Fail("It can't be loaded."));
        Assert.NotEmpty(level.Game.Errors);
        level.Game.Errors.Clear();
        level.Game.Until(() => level.World.Scenes.Active.Name == TWScene.LevelSelect);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    [InlineData(700, 1200)]
    public void EachColumnLinesUpWithItsSlot(int width, int height)
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H........E"));
        level.World.Display.Resize(width, height);
        level.Game.Frames(2);
        var camera = level.World.FindTagged("MainCamera")!.Require<Camera>();
        var slots = level.World.FindTagged("UICamera")!.Require<Camera>();
        foreach (var column in (int[])[0, 4, 9])
        {
            var cell = camera.WorldToScreen(level.Grid.GetCellPosition(column, 0));
            var slot = slots.WorldToScreen(level.Bar.GetSlot(column).Position);
            Assert.Equal(slot.X, cell.X, 1f);
            // At two points per UI unit, the lowest row's centre is 64 units above the slots' centres.
            Assert.Equal(64 * 2, cell.Y - slot.Y, 1f);
        }
    }

    /// <summary>Some heroes and machines put their camera target far behind the grid.</summary>
    [Fact]
    public void ADistantTargetShowsTheWholeLevelAndNothingBeyond()
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over("H........E"));
        level.Engine.Follow(level.World.Add(new SceneObject("Distant", at: new Vector3(0, 100, -700))));
        level.Engine.SwitchToCamera(level.Engine.PlayerCamera);
        level.Game.Seconds(2);
        var camera = level.World.FindTagged("MainCamera")!;
        TestWorld.AssertNear(level.Engine.LevelCamera.Object.Position, camera.Position);
    }

    [Theory]
    [InlineData("Grumpel", "grumpelTheme")]
    [InlineData("Nobody", Sounds.GameplayGeneric)]
    public void AVillainBringsHisMusic(string villain, string music)
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) =>
            {
                var world = World.Current;
                world.Files.Write("AssetBundles/Android/villains", File.ReadAllBytes(bundles["villains"]));
                world.Templates.Add("villains", "Vehicle", VehicleDisplay.Template);
                (document.SelectedPack, document.SelectedCharacter) = ("villains", "Vehicle");
                document.SelectedEnemy = villain;
            },
            Over("H........E")
        );
        Assert.NotNull(Services.Sound.BGChannel.GetAudioForClip(Sounds.musicSoft));
        level.Play();
        Assert.NotNull(Services.Sound.BGChannel.GetAudioForClip(music));
    }

    [Theory]
    [InlineData("from the side", RenderingPlatform.High, 1, 1)]
    [InlineData("as authored", RenderingPlatform.High, 1, 1)]
    [InlineData("from above", RenderingPlatform.High, 0.8f, 1)]
    [InlineData("from far above", RenderingPlatform.High, 0.8f, 0.5f)]
    [InlineData("from far above", RenderingPlatform.Low, 0.8f, 0)]
    public void LevelsSeenFromAboveHaveALightOfTheirOwn(string view, string platform, float intensity, float shadows)
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) =>
            {
                RenderingPlatform.Current = platform;
                document.IsSideOn = view == "from the side";
                document.IsTopDown = view == "from above";
                document.IsTopDownDistant = view == "from far above";
            },
            Over("H........E")
        );
        var light = level.World.Find<SceneLight>()!;
        Assert.Equal((intensity, shadows), (light.Intensity, light.HasShadows ? light.ShadowStrength : 0));
    }
}
