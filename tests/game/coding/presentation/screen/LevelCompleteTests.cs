using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Tests the level's result overlay, the difficulty popup, and the scenes that follow them.</summary>
public sealed class LevelCompleteTests(SmallBundles bundles)
{
    static ZVData Progress => GameScreen.Progress;

    /// <summary>Opens the overlay as after a run that collected these stars and emblems.</summary>
    static SceneObject Show(GameScreen screen, int stars, int emblems, string enemy = "", string bundle = "meadow")
    {
        Progress.SaveLevelCompleted(Progress.SelectedPack!, Progress.SelectedLevel!, stars, emblems, 0);
        var data = new SObject();
        data.AddString("Character", "Tavish");
        data.AddString("Enemy", enemy);
        data.AddString("AssetBundle", bundle);
        var overlay = Services.View.RequestOverlay<LevelCompleteOverlay>(data);
        screen.Until(() => overlay.IsShowing);
        return overlay.Object;
    }

    [Theory]
    [InlineData(3, 1, "0.5 0.75 1 1.25", 1.5)]
    [InlineData(1, 1, "0.5 0.75", 1)]
    [InlineData(1, 0, "0.5", 0.3)]
    [InlineData(0, 0, "", 0.3)]
    public void The_awards_of_this_run_appear_one_by_one(int stars, int emblems, string times, double buttonsEnabledAt)
    {
        using var screen = new GameScreen(2);
        Progress.SaveLevelCompleted("TutorialPack", "Level2.json", 3, 1, 0);
        var panel = Show(screen, stars, emblems).Require("Canvas/SafeArea/Panel");
        var awards = panel.Require("Awards/Stars").Append(panel.Require("Awards/Emblem").Children[0]).ToList();
        var start = screen.World.Time.Now;
        var appeared = new List<double>();
        double? enabledAt = null;
        for (var frame = 0; frame < 330; frame++)
        {
            screen.Game.Frames(1);
            // Rounded down to a twentieth of a second.
            var time = Math.Floor((screen.World.Time.Now - start) * 20 + 0.01) / 20;
            if (awards.RemoveAll(static award => award.LocalScale.X > 0) > 0)
                appeared.Add(time);
            enabledAt ??= screen.Button("ContinueButton")!._enabled ? time : null;
        }
        Assert.Equal((times, buttonsEnabledAt), (string.Join(" ", appeared), enabledAt));
        Assert.Equal("tavish_emblem_holder", panel.Require<Image>("Awards/Emblem").Sprite!.Name);
        Assert.Null(panel.Find("Confetti"));
        screen.Until(() => Services.Sound.BGChannel.IsPlaying(Sounds.mainMusicLoop));
        Assert.False(Services.Sound.BGChannel.IsPlaying(Sounds.zv_sting2));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void The_guide_gives_no_hints_behind_a_popup(double after)
    {
        using var screen = new GameScreen(2);
        var guide = ZVRobotController.InScene().ZVRobot;
        Show(screen, 1, 0);
        screen.Game.Seconds(after);
        Services.View.RequestOverlay<DevicePopup>();
        screen.Game.Seconds(1);
        for (var second = 0; second < 40; second++)
        {
            screen.Game.Seconds(1);
            Assert.False(guide.Active);
        }
        Services.View.RequestOverlayClose<DevicePopup>();
        screen.Until(() => guide.Active);
    }

    [Theory]
    [InlineData("meadow", "Grumpel", "^level_complete_tavish_[ab]_2x $")]
    [InlineData("villains", "Grumpel", "^own_2x grumpel_[ab]_2x$")]
    [InlineData("villains", "Plain", "^own_2x own_2x$")]
    [InlineData("villains", "Lost", "^own_2x $")]
    public void A_pack_can_supply_its_own_character_textures(string bundle, string enemy, string expected)
    {
        using var screen = new GameScreen(2);
        screen.World.Files.Write("AssetBundles/Android/villains", File.ReadAllBytes(bundles["villains"]));
        var figures = Show(screen, 0, 0, enemy, bundle)
            .Require("Canvas")
            .Where(static part => part.Name.EndsWith("Character", StringComparison.Ordinal));
        Assert.Matches(
            expected,
            string.Join(" ", figures.Select(static it => it.Active ? it.Require<Image>("Picture").Sprite!.Name : ""))
        );
    }

    [Theory]
    [InlineData("TutorialPack")]
    [InlineData("HarbourPack")]
    [InlineData("SnowPack")]
    [InlineData("ClockworkPack")]
    public void A_bonus_level_has_a_picture_of_its_own_in_place_of_awards(string pack)
    {
        using var screen = new GameScreen($"{pack}/EasterEgg1.json");
        var said = new List<string>();
        Services.Sound.VOChannel.OnAudioStarted.Add(clip => said.Add(VoiceLines.ListOf(clip)));
        screen.SolveLevel();
        Assert.DoesNotContain(screen.World.FindAll<Image>(), static image => image.Name is "Star" or "Emblem");
        var picture = Services.View.GetOverlay<LevelCompleteOverlay>()!.Object.Require("Canvas/RightCharacter/Picture");
        Assert.StartsWith("level_complete_finale", picture.Require<Image>().Sprite!.Name, StringComparison.Ordinal);
        screen.Game.Until(() => said.Contains("LevelCompleteContinue"));
        Assert.DoesNotContain(
            said,
            static list => list.EndsWith("Star", StringComparison.Ordinal) || list == "LevelCompleteEmblem"
        );
        screen.Tap("ContinueButton");
        Assert.Equal("CodingLevelContinue:EasterEgg", screen.Monetisation.Asked[^1]);
    }

    [Theory]
    [InlineData("ClockworkPack/Level8.json", typeof(StageCompleteOverlay))]
    [InlineData("ClockworkPack/Level8.json", typeof(LevelCompleteOverlay))]
    [InlineData("ClockworkPack/EasterEgg1.json", typeof(LevelCompleteOverlay))]
    public void What_the_hero_has_built_stays_in_sight(string level, Type result)
    {
        using var screen = new GameScreen(level, Difficulty.Easy);
        if (result == typeof(StageCompleteOverlay))
            screen.SolveSection();
        else
            screen.SolveLevel();
        screen.Game.Seconds(1);
        SoftwareRenderer.SaveIfRequested(screen.World, $"product-{level.Replace('/', '-')}-{result.Name}");
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        var product = camera.WorldToScreen(screen.Engine.Actors[0].Object.Position).AsVector2();
        var canvas = Services.View.TopPopup!.Object.Require("Canvas");
        foreach (var part in (string[])["SafeArea/Panel", "LeftCharacter", "RightCharacter"])
        {
            if (canvas.Find(part)?.Require<UiRect>() is not { } rect)
                continue;
            var (left, right) = (EdgeOf(rect, rect.Rect.Min.X), EdgeOf(rect, rect.Rect.Max.X));
            // It is about 190 points wide.
            Assert.True(right < product.X - 95 || left > product.X + 95, $"{part}: {left} to {right}, {product}");
        }

        float EdgeOf(UiRect rect, float x) =>
            screen
                .World.FindTagged("UICamera")!
                .Require<Camera>()
                .WorldToScreen(rect.Object.PointToWorld(new Vector3(x, 0, 0)))
                .X;
    }

    [Theory]
    [InlineData("TutorialPack/Level2.json", "ContinueButton", "TutorialPack/Level3.json")]
    [InlineData("TutorialPack/Level2.json", "key", "TutorialPack/Level3.json")]
    [InlineData("OrchardPack/Level1.json", "ContinueButton", "OrchardPack/Level2.json")]
    public void The_list_offers_the_next_level(string level, string how, string next)
    {
        using var screen = new GameScreen(level, prepare: UnlockUpToSelected);
        screen.SolveLevel();
        if (how == "key")
            screen.BackKey();
        else
            screen.Tap(how);
        screen.PlayOnFromTheList();
        Assert.Equal(next, GameScreen.Level);
        Assert.Single(screen.Engine.Actors);
    }

    static void UnlockUpToSelected(GameScreen screen)
    {
        GameService.FileManager.LoadSaveData();
        foreach (
            var level in Progress.GetLevelSaveDataForPack(Progress.SelectedPack!).Take(Progress.SelectedLevelIndex + 1)
        )
            level.Unlocked = true;
    }

    [Fact]
    public void A_damaged_level_leads_back_to_the_list()
    {
        using var screen = new GameScreen(2, prepare: UnlockUpToSelected);
        screen.World.Files.Write("Packs/TutorialPack/TutorialPack/Level3.json", "{ \"DifficultyLayout\": [] }"u8);
        screen.SolveLevel();
        screen.Tap("ContinueButton");
        screen.PlayOnFromTheList();
        Assert.Contains("can't be played", screen.Game.TakeError());
        Assert.IsType<LevelSelectView>(Services.View.CurrentScreen);
    }

    [Theory]
    [InlineData(true, "Medium", Difficulty.Medium, "DifficultyChanged")]
    [InlineData(true, "CloseButton", Difficulty.Hard, "")]
    [InlineData(false, "Easy", Difficulty.Easy, "DifficultyManuallyChanged")]
    [InlineData(false, "Hard", Difficulty.Hard, "")]
    [InlineData(false, "key", Difficulty.Hard, "")]
    [InlineData(false, "refused", Difficulty.Hard, "")]
    public void The_difficulty_popup_moves_on_however_it_is_closed(
        bool isProposed,
        string how,
        Difficulty chosen,
        string tracked
    )
    {
        using var screen = new GameScreen(2);
        screen.SolveLevel();
        (Progress.RequestChangeDifficulty, Progress.DifficultyToChangeTo) = (isProposed, Difficulty.Medium);
        screen.Tap(isProposed ? "ContinueButton" : "ChangeDifficultyButton");
        screen.Game.Seconds(0.7);
        screen.TakeEvents();
        screen.Monetisation.Asked.Clear();
        var shown = screen.World.FindAll<Image>();
        Assert.Equal(
            isProposed ? ["DownArrow"] : [],
            shown.Select(static it => it.Name).Where(static name => name.EndsWith("Arrow", StringComparison.Ordinal))
        );
        Assert.Equal("Hard", shown.Single(static it => it.Sprite?.Name == "rounded_box_highlight").Object.Parent!.Name);

        screen.Monetisation.Refuses = how == "refused";
        if (how != "key")
            screen.Tap(how == "refused" ? "Hard" : how);
        if (how is "key" or "refused")
            screen.BackKey();
        Assert.Equal(
            !isProposed && how != "key" ? ["CodingLevelContinueChangeDifficulty:10"] : [],
            screen.Monetisation.Asked
        );
        Assert.Equal(tracked, screen.TakeEvents());
        screen.UntilUncovered();
        Assert.Equal((TWScene.LevelSelect, chosen), (screen.World.Scenes.Active.Name, Progress.SelectedDifficulty));
        Assert.False(Progress.RequestChangeDifficulty);
    }

    [Fact]
    public void An_answer_to_the_difficulty_popup_ends_its_line()
    {
        using var screen = new GameScreen(2);
        VoiceOver.StopAll();
        Services.View.RequestOverlay<DifficultyChangePopup>();
        screen.Game.Seconds(1.2);
        Assert.True(Services.Sound.VoiceIsPlaying);
        screen.Tap("Easy");
        screen.Game.Seconds(0.3);
        Assert.False(VoiceOver.IsBusy);
    }

    [Theory]
    [InlineData("settings", "Easy", "GameScene")]
    [InlineData("settings", "key", "GameScene")]
    [InlineData("settings in the list", "Easy", "LevelSelect")]
    [InlineData("tutorial done", "CloseButton", "GameMenu")]
    [InlineData("sandbox", "Easy", "SandboxMenu")]
    [InlineData("race", "Easy", "TrackDesigner")]
    public void The_scene_after_the_difficulty_popup_depends_on_its_opener(string opener, string how, string scene)
    {
        using var screen = new GameScreen(2);
        if (!screen.World.Scenes.Has(scene))
            screen.World.Scenes.Add(scene, () => [GameScenes.Cameras()]);
        var data = new SObject();
        if (opener == "settings in the list")
        {
            Services.Scene.MoveToScene(TWScene.LevelSelect, false, false);
            screen.UntilUncovered();
        }
        if (opener.StartsWith("settings", StringComparison.Ordinal))
            data.AddBool(DifficultyChangePopup.OpenedFromSettings, true);
        if (opener == "race")
            data.AddString(DifficultyChangePopup.SceneToMoveTo, "TrackDesigner");
        if (opener is "race" or "sandbox")
            GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        Progress.HasTutorialLevelBeenFullyCompleted = opener == "tutorial done";
        Services.View.RequestOverlay<DifficultyChangePopup>(data);
        screen.Game.Seconds(0.7);
        if (how == "key")
            screen.BackKey();
        else
            screen.Tap(how);
        Assert.Equal((scene, scene != "GameScene"), (Services.Scene.PreviousScene, Services.View.IsChangingScene));
        Assert.Equal(scene == "GameMenu", Progress.LoadPackSelect);
        screen.Until(() => !GameScreen.IsShowing<DifficultyChangePopup>());
    }
}
